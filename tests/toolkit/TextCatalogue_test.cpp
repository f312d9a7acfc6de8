/*
 * Runs the application's own check of its texts and expects no word on standard error, then looks
 * one text up in the catalogue.
 */
#include <gtest/gtest.h>

#include "GameApplication.h"
#include "LocalizedString.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

TEST(TextCatalogue, EveryTextHasItsEntryInTheTextFile) {
  const WritableFolder folder;
  const PackedResources resources;
  testing::internal::CaptureStderr();
  GameApplication::stringTest();
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
  EXPECT_STREQ(LocalizedString("升级时间"), "升级时间：%s") << "the file was read";
}

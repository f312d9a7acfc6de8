/*
 * Packs a file, overwrites it through `files::write` and packs it again, and expects a reader to
 * get whichever came last.
 */
#include "tools/pack/Workshop.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "tests/support/WritableFolder.h"

using namespace eng;

TEST(Workshop, WhatIsPackedAnewComesAfterTheUpdatePackagesOfBefore) {
  const WritableFolder folder;
  const std::string source = folder.put("sources/a.txt", "packed");
  const auto pack = [&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // file times have steps
    pack::Workshop workshop(folder.path() + "packed");
    workshop.copy(source, "a.txt");
    workshop.finish();
  };
  const auto read = [] {
    std::string content;
    files::read("a.txt", content);
    return content;
  };
  files::setSearchPaths({folder.path() + "packed"});
  pack();
  EXPECT_EQ(read(), "packed");
  files::write("a.txt", "update");
  EXPECT_EQ(read(), "update");
  pack();
  EXPECT_EQ(read(), "packed");
  // The search paths aren't tied to this test's objects, so they are emptied before the folder
  // goes.
  files::setSearchPaths({});
}

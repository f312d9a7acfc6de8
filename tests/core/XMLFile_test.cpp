/*
 * Checks settings files that are copied from a packed template, edited in memory by
 * slash-separated paths and written back on closing. The tests work in a temporary folder:
 * "packed/" holds the templates, and the working copy lies beside it under its bare file name.
 * Damaged, unreadable and existing files are covered too, since player data must not be lost
 * through them.
 */
#include "PublicFrame/PlistFramework/XMLFile.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/base/Files.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

constexpr char kName[] = "LocalPlists_General/Test.xml";

class XMLFileTest : public testing::Test {
 protected:
  XMLFileTest() { files::setSearchPaths({folder_.path() + "packed"}); }

  // Declared before file_, so it is destroyed after it and the folder outlives the open file.
  WritableFolder folder_;
  XMLFile file_;
};

TEST_F(XMLFileTest, BeginsAsItsTemplate) {
  // The comment ahead of the root must survive, as the copy is compared byte for byte with the
  // template.
  const std::string content = "<!-- first -->\n<Settings><Music>1</Music></Settings>";
  folder_.put("packed/LocalPlists_General/Test.xml", content);
  ASSERT_TRUE(file_.openXMLFile(kName));
  EXPECT_EQ(folder_.content("Test.xml"), content);
  EXPECT_EQ(file_.getIntegerForKey("Music", -1), 1);
}

TEST_F(XMLFileTest, KeepsValuesByPath) {
  ASSERT_TRUE(file_.openXMLFile(kName));
  file_.setIntegerForKey("a/b", 5);
  file_.setIntegerForKey("a/b", 6);
  file_.setIntegerForKey("a", 7);  // holds elements and stays
  // Markup characters must come back as written, while the two blanks after the ampersand come
  // back as one.
  file_.setStringForKey("text", "<城> &  x");
  file_.setStringForKey("", "nowhere");
  file_.setDoubleForKey("double", -1.5);
  file_.setBoolForKey("yes", true);
  file_.setStringForKey("loud", "TRUE");

  XMLFile again;
  ASSERT_TRUE(again.openXMLFile(kName));
  // The edits live in file_ until it is closed, so a second reader still gets its default of -1.
  EXPECT_EQ(again.getIntegerForKey("a/b", -1), -1) << "not saved yet";
  file_.closeXmlFile();
  ASSERT_TRUE(again.openXMLFile(kName));
  EXPECT_EQ(again.getIntegerForKey("a/b", -1), 6);
  EXPECT_EQ(again.getIntegerForKey("a/x", -1), -1);
  EXPECT_EQ(again.getStringForKey("text", ""), "<城> & x");
  // A double is stored as text with six decimals, which is also what a reader of strings gets.
  EXPECT_EQ(again.getStringForKey("double", ""), "-1.500000");
  EXPECT_EQ(again.getDoubleForKey("double", 0), -1.5);
  EXPECT_TRUE(again.getBoolForKey("yes", false));
  // "TRUE" in capitals counts as false, and the default of true does not step in because the key
  // exists.
  EXPECT_FALSE(again.getBoolForKey("loud", true));
  EXPECT_TRUE(again.getBoolForKey("missing", true));
}

TEST_F(XMLFileTest, KeepsWhatADamagedFileStillHolds) {
  folder_.put("packed/LocalPlists_General/Test.xml", "<Root><from>template</from></Root>");
  struct Case {
    const char* content;
    const char *user, *id;
  };
  // Elements closed before the damage are kept. In the second case the text ends inside the
  // closing tag of Id, so the 7 is given up and the default comes back, while User is still read.
  for (const auto& [content, user, id] : {
           Case{"<Root><S_1><User>Ann</User><Id>7</Id></S_1><S_2><User>Bo", "Ann", "7"},
           Case{"<?xml version=\"1.0\"?><Root><S_1><User>Ann</User><Id>7</I", "Ann", ""},
           Case{"<Root><S_1><User>Ann</User><Id>7</Id></S_1></Roo\1\2", "Ann", "7"},
       }) {
    folder_.put("Test.xml", content);
    ASSERT_TRUE(file_.openXMLFile(kName));
    EXPECT_EQ(file_.getStringForKey("S_1/User", ""), user) << content;
    EXPECT_EQ(file_.getStringForKey("S_1/Id", ""), id) << content;
    // What was rescued must also accept new values, not just be readable.
    file_.setStringForKey("S_3/User", "Cy");
    EXPECT_EQ(file_.getStringForKey("S_3/User", ""), "Cy") << content;
    file_.closeXmlFile();
    // The damaged text is kept unchanged beside the file, even after the rescued document has been
    // saved.
    EXPECT_EQ(folder_.content("Test.xml.bad"), content);
  }

  // Nothing can be rescued here, so the template is used again. The empty file comes last and must
  // not replace the "<Ro" kept from the case before it.
  for (const char* content : {"no document", "<Ro", ""}) {
    folder_.put("Test.xml", content);
    ASSERT_TRUE(file_.openXMLFile(kName));
    EXPECT_EQ(file_.getStringForKey("from", ""), "template") << content;
    EXPECT_EQ(folder_.content("Test.xml.bad"), *content ? content : "<Ro") << "an empty file tells nothing";
  }
}

TEST_F(XMLFileTest, WhatCannotBeReadStaysAsItIs) {
  folder_.put("packed/LocalPlists_General/Test.xml", "<Root><from>template</from></Root>");
  const std::string path = folder_.path() + "Test.xml";
  ASSERT_EQ(mknod(path.c_str(), S_IFSOCK | 0600, 0), 0);  // even root can't open it
  EXPECT_FALSE(file_.openXMLFile(kName));
  // Closing after a failed opening must not write, or it would replace the file that could not be
  // read.
  file_.closeXmlFile();
  EXPECT_TRUE(std::filesystem::is_socket(path));
}

TEST_F(XMLFileTest, ClearsAndCreates) {
  folder_.put("Test.xml", "<Root><old>1</old></Root>");
  EXPECT_TRUE(file_.createXMLFile(kName, "New"));
  // Creating succeeds when the file is already there, but neither replaces nor opens it. Clearing,
  // below, does discard the old content.
  EXPECT_EQ(file_.getCurrentDocument(), nullptr) << "an existing file stays";
  file_.clearXMLFile(kName, "Root");
  ASSERT_TRUE(file_.openXMLFile(kName));
  EXPECT_EQ(file_.getIntegerForKey("old", -1), -1);
}

}  // namespace

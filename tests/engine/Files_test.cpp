/*
 * Checks where files are found, how they are written and what archives may unpack. Each test works
 * in a temporary folder that serves as the writable one, with installed files imitated in a folder
 * below it. A name is looked up among the written and the installed files, and the one that
 * arrived last is taken. Search paths belong to the whole process, so the test that sets them
 * clears them at its end.
 */
#include "engine/base/Files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <chrono>
#include <thread>

#include "tests/support/MakeArchive.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

// "(none)" tells a file that can't be read from an empty one.
std::string contentOf(const std::string& name) {
  std::string content;
  return files::read(name, content) ? content : "(none)";
}

}  // namespace

TEST(Files, WhatCameLastCounts) {
  const WritableFolder folder;
  // Dates the content nine days back, so a newer installation can't be told by that time.
  const auto install = [&](const std::string& name, const std::string& content) {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // file times have steps
    using Time = std::filesystem::file_time_type;                // of the content, which installers keep
    std::filesystem::last_write_time(folder.put("packed/" + name, content),
                                     Time::clock::now() - std::chrono::days(9));
  };
  install("first/a.txt", "first");
  install("a.txt", "root");
  install("first/folder/b.txt", "b");
  files::setSearchPaths({folder.path() + "packed/first", folder.path() + "packed/"});
  // Both search paths have an "a.txt", and the earlier path wins. The second also finds the file
  // by its longer name.
  EXPECT_EQ(contentOf("a.txt"), "first");
  EXPECT_EQ(contentOf("first/a.txt"), "first");
  EXPECT_TRUE(files::write("a.txt", "update"));
  EXPECT_EQ(contentOf("a.txt"), "update");
  install("first/a.txt", "next version");
  EXPECT_EQ(contentOf("a.txt"), "next version");
  // Renaming there and back leaves the content's time alone, though many file systems note the
  // change. The old update must not win by that.
  std::filesystem::rename(folder.path() + "a.txt", folder.path() + "moved");
  std::filesystem::rename(folder.path() + "moved", folder.path() + "a.txt");
  EXPECT_EQ(contentOf("a.txt"), "next version")
      << "a folder brought from another computer is as old as it was";
  // "folder" does exist in a search path, but as a folder, which doesn't count as a file.
  for (const char* name : {"", "/", "folder", "nothing.txt"}) {
    EXPECT_FALSE(files::exists(name)) << name;
    EXPECT_EQ(contentOf(name), "(none)") << name;
  }

  // The copy keeps what is there, and an overwriting one isn't made from the old copy.
  EXPECT_EQ(files::copyFileToWriteablePath("folder/b.txt", false), folder.path() + "b.txt");
  EXPECT_EQ(contentOf("b.txt"), "b");
  folder.put("b.txt", "old");
  files::copyFileToWriteablePath("folder/b.txt", false);
  EXPECT_EQ(contentOf("b.txt"), "old");
  files::copyFileToWriteablePath("folder/b.txt", true);
  EXPECT_EQ(contentOf("b.txt"), "b");
  install("first/folder/b.txt", "next version");
  // Even without overwriting, an installed file that came later replaces the older copy.
  files::copyFileToWriteablePath("folder/b.txt", false);
  EXPECT_EQ(contentOf("b.txt"), "next version");
  EXPECT_TRUE(files::write("a.txt", "update"));
  // Source and copy share a name here, and a plain lookup would find the written "update". The
  // copy must be made from the installed file.
  files::copyFileToWriteablePath("a.txt", true);
  EXPECT_EQ(contentOf("a.txt"), "next version");
  // The path is returned although there was nothing to copy, so it is no sign of success.
  EXPECT_EQ(files::copyFileToWriteablePath("x/missing.txt", true), folder.path() + "missing.txt");
  EXPECT_FALSE(files::exists("missing.txt"));
  files::setSearchPaths({});
}

TEST(Files, WritesWholeFilesOnly) {
  const WritableFolder folder;
  // The length is given because the text would otherwise end at its first byte, a zero.
  const std::string bytes("\0\r\n\xff", 4);
  EXPECT_TRUE(files::write(folder.path() + "new/secret", bytes, true));
  EXPECT_EQ(contentOf("new/secret"), bytes);
  struct stat info;
  ASSERT_EQ(stat((folder.path() + "new/secret").c_str(), &info), 0);
  // Written with the last argument true, the file can be read and written by its owner alone.
  EXPECT_EQ(info.st_mode & 0777, 0600u);

  testing::internal::CaptureStderr();
  EXPECT_FALSE(files::write(folder.path() + "new", "over a folder"));
  EXPECT_FALSE(files::write(folder.path() + "new/secret/below", "below a file"));
  EXPECT_NE(testing::internal::GetCapturedStderr().find("new/secret/below"), std::string::npos);
  // The folder "new" is the one entry left, so failed writes leave no temporary file beside it.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 1) << "no leftovers";
}

TEST(Files, ExtractsWithFoldersAndPassword) {
  const WritableFolder folder;
  const std::string large(300000, 'x');
  for (const char* password : {(const char*)nullptr, "a password"}) {
    makeArchive(folder.path() + "a.zip",
                {{"csv/", "", AE_IFDIR}, {"csv/a.csv", large}, {"new/\u57ce.txt", "city"}, {"empty", ""}},
                password);
    // The last argument names entries to skip. "new/" has no entry of its own in the archive, so
    // its folder must be made on the way.
    EXPECT_TRUE(files::extract("a.zip", password ? password : "", {"empty"}));
    EXPECT_EQ(contentOf("csv/a.csv"), large);
    EXPECT_EQ(contentOf("new/\u57ce.txt"), "city");
    EXPECT_FALSE(files::exists("empty"));
    // Makes the second round unpack the file again, and lets the checks below see that a failed
    // attempt writes nothing.
    std::filesystem::remove_all(folder.path() + "csv");
  }
  EXPECT_FALSE(files::extract("a.zip", "another"));
  EXPECT_FALSE(files::extract("a.zip"));
  EXPECT_FALSE(files::exists("csv/a.csv"));
}

TEST(Files, RefusesArchivesThatLeadOutsideOrAreBroken) {
  const WritableFolder folder;
  const std::string inside = folder.path() + "inside/";
  // The writable folder is one level below the archive, so an entry that climbs out would land in
  // `folder`, where the test can look for it.
  folder.put("inside/start", "");
  const std::string archive = folder.path() + "a.zip";
  files::setWritablePath(inside);
  const std::vector<ArchiveEntry> cases[] = {
      {{"ok", "1"}, {"../x", "2"}},
      {{"ok", "1"}, {"a/../../x", "2"}},
      {{"ok", "1"}, {folder.path() + "x", "2"}},
      {{"ok", "1"}, {"link", "..", AE_IFLNK}, {"link/x", "2"}},
  };
  for (const auto& entries : cases) {
    makeArchive(archive, entries);
    testing::internal::CaptureStderr();
    EXPECT_FALSE(files::extract(archive)) << entries[1].name;
    // The second entry is the one refused, and in the last case that is already the link, not the
    // file behind it. What came before it stays unpacked.
    EXPECT_NE(testing::internal::GetCapturedStderr().find(archive + ": " + entries[1].name),
              std::string::npos);
    EXPECT_EQ(contentOf("ok"), "1");
    EXPECT_FALSE(std::filesystem::exists(folder.path() + "x")) << entries[1].name;
  }

  makeArchive(archive, {{"whole", std::string(5000, 'w')}});
  std::string bytes = contentOf(archive);
  // The order matters, as `replace` changes `bytes` itself after the first half was copied. The
  // name "whole" has a single w, so "ww" is found in the content, which no longer fits its
  // checksum.
  const std::string broken[] = {bytes.substr(0, bytes.size() / 2), "no archive", "",
                                std::string("PK\x03\x04 hello this is no zip PK\x05\x06"),
                                bytes.replace(bytes.find("ww"), 2, "!?")};
  for (const std::string& content : broken) {
    folder.put("a.zip", content);
    EXPECT_FALSE(files::extract(archive)) << content.size();
    EXPECT_FALSE(files::exists("whole"));
  }
  EXPECT_FALSE(files::extract("missing.zip"));
}

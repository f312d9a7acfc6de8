#include "engine/base/Files.h"

#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

std::string contentOf(const std::string& name) {
  std::string content;
  return files::read(name, content) ? content : "(none)";
}

struct Entry {
  std::string name, content;
  unsigned type = AE_IFREG;
};

void makeArchive(const std::string& path, const std::vector<Entry>& entries, const char* password = nullptr) {
  archive* out = archive_write_new();
  archive_write_set_format_zip(out);
  archive_write_set_options(out, "zip:compression=store");
  if (password) {
    archive_write_set_options(out, "zip:encryption=traditional");
    archive_write_set_passphrase(out, password);
  }
  ASSERT_EQ(archive_write_open_filename(out, path.c_str()), ARCHIVE_OK);
  for (const Entry& it : entries) {
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname_utf8(entry, it.name.c_str());
    archive_entry_set_filetype(entry, it.type);
    archive_entry_set_perm(entry, 0644);
    if (it.type == AE_IFLNK)
      archive_entry_set_symlink(entry, it.content.c_str());
    else if (it.type == AE_IFREG)
      archive_entry_set_size(entry, it.content.size());
    EXPECT_EQ(archive_write_header(out, entry), ARCHIVE_OK) << archive_error_string(out);
    if (it.type == AE_IFREG) archive_write_data(out, it.content.data(), it.content.size());
    archive_entry_free(entry);
  }
  archive_write_close(out);
  archive_write_free(out);
}

}  // namespace

TEST(Files, TheWritableFolderCoversTheSearchFolders) {
  const WritableFolder folder;
  folder.put("packed/first/a.txt", "first");
  folder.put("packed/a.txt", "root");
  folder.put("packed/first/folder/b.txt", "b");
  files::setSearchPaths({folder.path() + "packed/first", folder.path() + "packed/"});
  EXPECT_EQ(contentOf("a.txt"), "first");
  EXPECT_EQ(contentOf("first/a.txt"), "first");
  EXPECT_TRUE(files::write("a.txt", "own"));
  EXPECT_EQ(contentOf("a.txt"), "own");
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
  files::copyFileToWriteablePath("a.txt", true);
  EXPECT_EQ(contentOf("a.txt"), "first");
  EXPECT_EQ(files::copyFileToWriteablePath("x/missing.txt", true), folder.path() + "missing.txt");
  EXPECT_FALSE(files::exists("missing.txt"));
  files::setSearchPaths({});
}

TEST(Files, WritesWholeFilesOnly) {
  const WritableFolder folder;
  const std::string bytes("\0\r\n\xff", 4);
  EXPECT_TRUE(files::write(folder.path() + "new/secret", bytes, true));
  EXPECT_EQ(contentOf("new/secret"), bytes);
  struct stat info;
  ASSERT_EQ(stat((folder.path() + "new/secret").c_str(), &info), 0);
  EXPECT_EQ(info.st_mode & 0777, 0600u);

  testing::internal::CaptureStderr();
  EXPECT_FALSE(files::write(folder.path() + "new", "over a folder"));
  EXPECT_FALSE(files::write(folder.path() + "new/secret/below", "below a file"));
  EXPECT_NE(testing::internal::GetCapturedStderr().find("new/secret/below"), std::string::npos);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 1) << "no leftovers";
}

TEST(Files, ExtractsWithFoldersAndPassword) {
  const WritableFolder folder;
  const std::string large(300000, 'x');
  for (const char* password : {(const char*)nullptr, "a password"}) {
    makeArchive(folder.path() + "a.zip",
                {{"csv/", "", AE_IFDIR}, {"csv/a.csv", large}, {"new/\u57ce.txt", "city"}, {"empty", ""}},
                password);
    EXPECT_TRUE(files::extract("a.zip", password ? password : "", {"empty"}));
    EXPECT_EQ(contentOf("csv/a.csv"), large);
    EXPECT_EQ(contentOf("new/\u57ce.txt"), "city");
    EXPECT_FALSE(files::exists("empty"));
    std::filesystem::remove_all(folder.path() + "csv");
  }
  EXPECT_FALSE(files::extract("a.zip", "another"));
  EXPECT_FALSE(files::extract("a.zip"));
  EXPECT_FALSE(files::exists("csv/a.csv"));
}

TEST(Files, RefusesArchivesThatLeadOutsideOrAreBroken) {
  const WritableFolder folder;
  const std::string inside = folder.path() + "inside/";
  folder.put("inside/start", "");
  const std::string archive = folder.path() + "a.zip";
  files::setWritablePath(inside);
  const std::vector<Entry> cases[] = {
      {{"ok", "1"}, {"../x", "2"}},
      {{"ok", "1"}, {"a/../../x", "2"}},
      {{"ok", "1"}, {folder.path() + "x", "2"}},
      {{"ok", "1"}, {"link", "..", AE_IFLNK}, {"link/x", "2"}},
  };
  for (const auto& entries : cases) {
    makeArchive(archive, entries);
    testing::internal::CaptureStderr();
    EXPECT_FALSE(files::extract(archive)) << entries[1].name;
    EXPECT_NE(testing::internal::GetCapturedStderr().find(archive + ": " + entries[1].name),
              std::string::npos);
    EXPECT_EQ(contentOf("ok"), "1");
    EXPECT_FALSE(std::filesystem::exists(folder.path() + "x")) << entries[1].name;
  }

  makeArchive(archive, {{"whole", std::string(5000, 'w')}});
  std::string bytes = contentOf(archive);
  const std::string broken[] = {bytes.substr(0, bytes.size() / 2), "no archive", "",
                                bytes.replace(bytes.find("ww"), 2, "!?")};
  for (const std::string& content : broken) {
    folder.put("a.zip", content);
    EXPECT_FALSE(files::extract(archive)) << content.size();
    EXPECT_FALSE(files::exists("whole"));
  }
  EXPECT_FALSE(files::extract("missing.zip"));
}

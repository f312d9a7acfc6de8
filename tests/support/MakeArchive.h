#pragma once

#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

/// A file, folder or link of an archive.
struct ArchiveEntry {
  std::string name, content;
  unsigned type = AE_IFREG;
};

/// Writes a ZIP archive, encrypted when there is a password.
inline void makeArchive(const std::string& path, const std::vector<ArchiveEntry>& entries,
                        const char* password = nullptr) {
  archive* out = archive_write_new();
  archive_write_set_format_zip(out);
  archive_write_set_options(out, "zip:compression=store");
  if (password) {
    archive_write_set_options(out, "zip:encryption=traditional");
    archive_write_set_passphrase(out, password);
  }
  ASSERT_EQ(archive_write_open_filename(out, path.c_str()), ARCHIVE_OK);
  for (const ArchiveEntry& it : entries) {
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

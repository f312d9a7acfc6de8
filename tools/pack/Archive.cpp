/*
 * Packs files into one encrypted ZIP, reading each whole into memory and storing it under a single
 * folder by its bare file name. The options and passphrase are set before the archive is opened
 * for writing, and each entry's size before its header goes out.
 */
#include "tools/pack/Archive.h"

#include <archive.h>
#include <archive_entry.h>

#include <stdexcept>

#include "tools/pack/Workshop.h"

namespace pack {

void writeArchive(const std::string& path, const std::string& folder,
                  const std::vector<std::filesystem::path>& files, const std::string& password) {
  archive* zip = archive_write_new();
  // libarchive reports warnings as well as errors by negative numbers, so either ends the packing;
  // the byte count from archive_write_data passes.
  auto check = [&](la_ssize_t result) {
    if (result < 0) throw std::runtime_error("can't write " + path + ": " + archive_error_string(zip));
  };
  check(archive_write_set_format_zip(zip));
  check(archive_write_set_options(zip, "zip:encryption=traditional"));
  check(archive_write_set_passphrase(zip, password.c_str()));
  check(archive_write_open_filename(zip, path.c_str()));
  for (const auto& file : files) {
    std::string content = readFile(file);
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname(entry, (folder + "/" + file.filename().string()).c_str());
    archive_entry_set_filetype(entry, AE_IFREG);
    archive_entry_set_perm(entry, 0644);
    archive_entry_set_size(entry, la_int64_t(content.size()));
    check(archive_write_header(zip, entry));
    check(archive_write_data(zip, content.data(), content.size()));
    archive_entry_free(entry);
  }
  check(archive_write_close(zip));
  archive_write_free(zip);
}

}  // namespace pack

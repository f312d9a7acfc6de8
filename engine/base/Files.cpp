#include "engine/base/Files.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <optional>

#include "engine/base/Log.h"

namespace eng::files {

namespace fs = std::filesystem;

namespace {

struct Folders {
  std::string writable;
  std::vector<std::string> search;
};
Folders& folders() {
  static auto* it = new Folders();  // workers may still read while the process ends
  return *it;
}

std::string asFolder(std::string path) {
  if (!path.empty() && path.back() != '/') path += '/';
  return path;
}

using Moment = std::optional<std::pair<time_t, long>>;

/// Nothing, which is earlier than any, where there is no file.
Moment momentOf(const std::string& path, timespec stat::*kind) {
  struct stat info;
  if (stat(path.c_str(), &info) != 0 || S_ISDIR(info.st_mode)) return {};
  return std::pair((info.*kind).tv_sec, (info.*kind).tv_nsec);
}

// An installed file came when it got its place, however old its content is; what the game has written came
// with its content, also when its folder has been moved to another computer since.
Moment installed(const std::string& path) {
  return momentOf(path, &stat::st_ctim);
}
Moment written(const std::string& path) {
  return momentOf(path, &stat::st_mtim);
}

/// The file of this name that came last and isn't `except`.
std::string find(const std::string& name, const std::string& except) {
  if (name.empty()) return {};
  if (name[0] == '/') return name != except && installed(name) ? name : "";
  const std::string own = writablePath() + name;
  const Moment came = own == except ? Moment() : written(own);
  for (const std::string& folder : folders().search)
    if (const Moment packed = installed(folder + name)) return came < packed ? folder + name : own;
  return came ? own : "";
}

std::string systemError() {
  return errno ? std::strerror(errno) : "unknown error";
}

/// What went wrong, or "".
using Problem = std::string;

Problem writeAll(int file, const std::string& content) {
  for (size_t done = 0; done < content.size();) {
    const ssize_t written = ::write(file, content.data() + done, content.size() - done);
    if (written < 0 && errno != EINTR) return systemError();
    if (written > 0) done += written;
  }
  return fsync(file) == 0 ? "" : systemError();
}

void force(const std::string& folder, int (*toDisk)(int descriptor)) {
  const int descriptor = open(folder.c_str(), O_RDONLY);
  if (descriptor < 0) return;
  toDisk(descriptor);
  close(descriptor);
}

/// Fills a temporary file beside the target and renames it.
Problem replaceFile(const std::string& target, const std::function<Problem(int file)>& fill,
                    bool onlyForOwner = false) {
  std::error_code ignored;
  fs::create_directories(fs::path(target).parent_path(), ignored);
  std::string temporary = target + ".XXXXXX";
  const int file = mkstemp(temporary.data());
  if (file < 0) return systemError();
  Problem problem = fill(file);
  if (problem.empty() && !onlyForOwner && fchmod(file, 0644) != 0) problem = systemError();
  if (close(file) != 0 && problem.empty()) problem = systemError();
  if (problem.empty() && rename(temporary.c_str(), target.c_str()) != 0) problem = systemError();
  if (!problem.empty()) unlink(temporary.c_str());
  return problem;
}

/// Below the folder it is unpacked into, whatever the name says.
bool staysInside(const fs::path& name) {
  return !name.empty() && name.is_relative() && std::find(name.begin(), name.end(), "..") == name.end();
}

Problem archiveError(archive* from) {
  const char* text = archive_error_string(from);
  return text ? text : "broken";
}

Problem unpackEntry(archive* from, archive_entry* entry, const std::string& name) {
  if (!staysInside(name)) return "the name leads outside";
  const auto type = archive_entry_filetype(entry);
  if (type == AE_IFDIR) {
    std::error_code error;
    fs::create_directories(writablePath() + name, error);
    return error ? error.message() : "";
  }
  if (type != AE_IFREG || archive_entry_hardlink(entry)) return "neither a file nor a folder";
  return replaceFile(writablePath() + name, [&](int file) -> Problem {
    return archive_read_data_into_fd(from, file) == ARCHIVE_OK ? "" : archiveError(from);
  });
}

}  // namespace

const std::string& writablePath() {
  if (folders().writable.empty()) {
    char* path = SDL_GetPrefPath(nullptr, "castle");
    folders().writable = path ? asFolder(path) : "./";
    SDL_free(path);
  }
  return folders().writable;
}

void setWritablePath(const std::string& folder) {
  folders().writable = asFolder(folder);
}

void setSearchPaths(std::vector<std::string> paths) {
  for (std::string& path : paths) path = asFolder(std::move(path));
  folders().search = std::move(paths);
}

std::string fullPath(const std::string& name) {
  return find(name, {});
}

bool exists(const std::string& name) {
  return !fullPath(name).empty();
}

bool read(const std::string& name, std::string& content) {
  content.clear();
  const std::string path = fullPath(name);
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (path.empty() || !file) return false;
  content.resize(file.tellg());
  file.seekg(0);
  if (file.read(content.data(), content.size())) return true;
  content.clear();
  return false;
}

bool write(const std::string& path, const std::string& content, bool onlyForOwner) {
  const std::string target = path.starts_with('/') ? path : writablePath() + path;
  // Some file systems rename at once and write half a minute later: a power cut would leave an empty file, or
  // the former one. So first the content is forced to the disk, then the name.
  const Problem problem = replaceFile(
      target, [&](int file) { return writeAll(file, content); }, onlyForOwner);
  force(fs::path(target).parent_path(), fsync);
  if (!problem.empty()) log("Can't write %s: %s", target.c_str(), problem.c_str());
  return problem.empty();
}

void settle() {
  force(writablePath(), syncfs);
}

std::string copyFileToWriteablePath(const std::string& name, bool overwrite) {
  const std::string destination = writablePath() + name.substr(name.rfind('/') + 1);
  const std::string source = find(name, destination);
  std::string content;
  if ((overwrite || written(destination) < installed(source)) && read(source, content))
    write(destination, content);
  return destination;
}

bool extract(const std::string& archive, const std::string& password,
             const std::vector<std::string>& skipped) {
  const std::unique_ptr<struct archive, decltype(&archive_read_free)> from(archive_read_new(),
                                                                           archive_read_free);
  archive_read_support_format_zip(from.get());
  if (!password.empty()) archive_read_add_passphrase(from.get(), password.c_str());
  const auto fail = [&](const std::string& why) {
    log("Can't unpack %s: %s", archive.c_str(), why.c_str());
    return false;
  };
  const std::string path = fullPath(archive);
  if (path.empty()) return fail("no such file");
  if (archive_read_open_filename(from.get(), path.c_str(), 65536) != ARCHIVE_OK)
    return fail(archiveError(from.get()));

  for (;;) {
    archive_entry* entry = nullptr;
    const int result = archive_read_next_header(from.get(), &entry);
    if (result == ARCHIVE_EOF) return true;
    if (result < ARCHIVE_WARN) return fail(archiveError(from.get()));
    const char* stored = archive_entry_pathname_utf8(entry);
    if (!stored) stored = archive_entry_pathname(entry);
    const std::string name = stored ? stored : "";
    if (std::count(skipped.begin(), skipped.end(), name.substr(name.rfind('/') + 1))) {
      log("Left %s of %s out", name.c_str(), archive.c_str());
      continue;
    }
    if (const Problem problem = unpackEntry(from.get(), entry, name); !problem.empty())
      return fail(name + ": " + problem);
  }
}

}  // namespace eng::files

/*
 * Keeps an output folder up to date from run to run by a list of hashes, one for each thing made.
 * The constructor reads the list of the last run, and due() compares against it and names the path
 * to write to, while copy() goes by time and size. Both note the files they stand for. finish()
 * deletes all other files in the folder and stores the new list, so it has to come last, once
 * everything is written.
 */
#include "tools/pack/Workshop.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace pack {

namespace fs = std::filesystem;

std::string readFile(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw std::runtime_error("can't read " + path.string());
  return {std::istreambuf_iterator<char>(in), {}};
}

std::vector<fs::path> filesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  if (fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (entry.is_regular_file()) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

// For a folder "out" the list is "out.made" beside it, where finish() doesn't clean up.
Workshop::Workshop(const fs::path& folder) : folder_(folder), listFile_(folder.string() + ".made") {
  tool_ = readFile("/proc/self/exe");  // another packer makes everything anew
  fs::create_directories(folder_);
  std::ifstream in(listFile_);
  // The mark comes first so that the name can take the rest of the line, blanks included.
  for (std::string mark, name; in >> mark && std::getline(in >> std::ws, name);) before_[name] = mark;
}

std::string Workshop::due(const std::string& name, const std::string& source,
                          const std::vector<std::string>& files) {
  std::string mark = std::to_string(std::hash<std::string>{}(tool_ + source));
  bool there = before_[name] == mark;
  now_[name] = mark;
  // All files are noted even if nothing is due, or finish() would delete them. One missing file is
  // enough to make the whole thing again.
  for (const std::string& file : files) {
    files_.insert(folder_ / file);
    there = there && fs::exists(folder_ / file);
  }
  if (there) return "";
  fs::create_directories((folder_ / name).parent_path());
  return (folder_ / name).string();
}

void Workshop::copy(const fs::path& from, const std::string& name) {
  fs::path to = folder_ / name;
  files_.insert(to);
  fs::create_directories(to.parent_path());
  if (!fs::exists(to) || fs::last_write_time(to) < fs::last_write_time(from) ||
      fs::file_size(to) != fs::file_size(from))
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

void Workshop::finish() {
  for (const fs::path& file : filesBelow(folder_)) {
    if (files_.contains(file)) {
      // It counts as installed now, also where it is the same as before: this renews the time of its last
      // change, by which the game tells whether an update package is newer.
      fs::last_write_time(file, fs::last_write_time(file));
    } else {
      fs::remove(file);
    }
  }
  // Written at the very end: a run that fails earlier leaves the old list, so what had changed is
  // due again.
  std::ofstream out(listFile_);
  for (const auto& [name, mark] : now_) out << mark << ' ' << name << '\n';
  if (!out.flush()) throw std::runtime_error("can't write " + listFile_.string());
}

}  // namespace pack

#pragma once

#include <string>
#include <vector>

namespace eng {

/// A name stands for the file of the writable folder or for that of the first search folder that has one,
/// whichever came last: what was downloaded covers what was installed, until a newer version is. Absolute
/// paths are taken as they are.
namespace files {

/// Ends with "/".
const std::string& writablePath();
void setWritablePath(const std::string& folder);
void setSearchPaths(std::vector<std::string> folders);

/// The path of the file, or "" where there is none.
std::string fullPath(const std::string& name);
bool exists(const std::string& name);
/// The whole content; false (and `content` empty) where there is none.
bool read(const std::string& name, std::string& content);
/// Writes to a temporary name and renames, so that no torn file is ever seen, and none is lost in a power cut
/// once this returns. Makes missing folders; relative paths lie in the writable folder. False, with a log
/// line, where it can't.
bool write(const std::string& path, const std::string& content, bool onlyForOwner = false);

/// Copies a resource into the writable folder under its last name. What is there stays unless `overwrite`, or
/// unless the resource has been installed since. Always returns the destination.
std::string copyFileToWriteablePath(const std::string& name, bool overwrite);

/// Unpacks into the writable folder, making the folders that the names tell. Refuses names that lead outside,
/// and links; leaves out (and logs) the entries whose last name is in `skipped`. True only when all others
/// were written; the disk may have them later: `settle` waits for it.
bool extract(const std::string& archive, const std::string& password = {},
             const std::vector<std::string>& skipped = {});
void settle();

}  // namespace files
}  // namespace eng

#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace pack {

/// Writes a ZIP archive with traditional encryption; its entries are `folder`/<file name>.
void writeArchive(const std::string& path, const std::string& folder,
                  const std::vector<std::filesystem::path>& files, const std::string& password);

}  // namespace pack

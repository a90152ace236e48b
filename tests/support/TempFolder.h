#pragma once

#include "platform/engine/base/Files.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

// A folder of its own for a test or a benchmark, taken as the writable folder, and the former folders again
// afterwards. For tests of what lies below the director; others use AppBox.
class TempFolder {
public:
    TempFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "tessarune-test-XXXXXX").string();
        folder = std::string(mkdtemp(pattern.data())) + "/";
        engine::Files::setWritablePath(folder);
    }
    ~TempFolder() {
        engine::Files::setWritablePath(oldWritable);
        engine::Files::setAssetsPath(oldAssets);
        engine::Files::setSearchPaths(oldSearchPaths);
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }

    const std::string& path() const { return folder; }  // ends with "/"
    std::string write(const std::string& name, const std::string& bytes) const {
        std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
        std::ofstream(folder + name, std::ios::binary) << bytes;
        return folder + name;
    }

private:
    std::string folder;
    std::string oldWritable = engine::Files::writablePath();
    std::string oldAssets = engine::Files::assetsPath();
    std::vector<std::string> oldSearchPaths = engine::Files::getSearchPaths();
};

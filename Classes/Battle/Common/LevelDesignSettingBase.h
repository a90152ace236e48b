#pragma once

#include <string>
#include <vector>

// For numbers that designers try out: a file of rows in the writable folder, which only the debug menu loads.
// Each step is taken when the one before it has answered true.
template <class Setting>
class LevelDesignSettingBase {
public:
    virtual ~LevelDesignSettingBase() = default;
    virtual bool canLoad() { return true; }
    virtual bool load() = 0;
    virtual bool onLoaded() { return true; }

protected:
    using Rows = std::vector<std::vector<std::string>>;
    // The cells between commas, without empty ones. 0, or -1 when the file can't be opened.
    static int readCsvRows(const std::string& path, Rows& rows);
};

int readCsvFile(const std::string& path, std::vector<std::vector<std::string>>& rows);

template <class Setting>
int LevelDesignSettingBase<Setting>::readCsvRows(const std::string& path, Rows& rows) {
    return readCsvFile(path, rows);
}

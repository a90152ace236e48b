#pragma once

#include <optional>
#include <string>

// The folder in which this run keeps settings, databases and downloads. No other program can use it until
// this one ends, however it ends.
class DataFolder {
public:
    static std::string usual();

    // For a run without a window, when somebody else uses the wished one: a folder that goes with the run.
    static std::optional<DataFolder> open(const std::string& folder, bool mayBeTemporary);
    // For a second player in the world of `first`. A person's folder bears his number; a newcomer, 0, gets
    // the first that is free.
    static std::optional<DataFolder> openBeside(const std::string& first, int player);

    const std::string& getPath() const { return path; }
    void removeIfTemporary() const;

private:
    explicit DataFolder(std::string path, bool isTemporary = false)
        : path(std::move(path)), isTemporary(isTemporary) {}
    static bool lock(const std::string& folder);

    std::string path;
    bool isTemporary;
};

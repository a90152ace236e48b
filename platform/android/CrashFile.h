#pragma once

#include <cstddef>
#include <map>
#include <mutex>
#include <string>

namespace engine {

// What a crash leaves behind: the state that the game notes for crash reports, in a file that grows line by
// line and goes when the run ends well. Any thread.
class CrashFile {
public:
    CrashFile() = default;
    ~CrashFile();
    CrashFile(const CrashFile&) = delete;
    CrashFile& operator=(const CrashFile&) = delete;

    // A file that an earlier run has left in the folder is kept as "crash.txt", and named in the log.
    void open(const std::string& folder);
    // Replaces what was noted under that name. Long values are cut: they may quote an answer.
    void note(const std::string& name, const std::string& value);
    void close();

private:
    void write(const std::string& text);

    std::mutex mutex;
    std::string path;
    int file = -1;
    std::size_t size = 0;
    std::map<std::string, std::string> lines;  // the newest of each name
};

}  // namespace engine

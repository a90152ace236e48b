/*
 * Keeps the newest value of each noted name in memory and appends changes to "running.txt".
 * close() removes that file, so one that is still there at the next open() tells of a run that
 * broke off. The public methods take the mutex themselves, while write() expects its caller to
 * hold it.
 */
#include "platform/android/CrashFile.h"

#include "platform/engine/base/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <utility>

namespace engine {
namespace {

constexpr std::size_t kLongestValue = 200, kMostNames = 200, kLargestFile = 128 * 1024;

}  // namespace

CrashFile::~CrashFile() {
    close();
}

void CrashFile::open(const std::string& folder) {
    // Before the lock below, because close() takes the same mutex, which can't be locked twice by
    // one thread.
    close();
    std::lock_guard<std::mutex> lock(mutex);
    // The name is simply appended, so the folder must end with a slash.
    path = folder + "running.txt";
    const std::string left = folder + "crash.txt";
    if (std::rename(path.c_str(), left.c_str()) == 0)
        log(LogPriority::warning, "host", "The last run broke off. What it did then: %s", left.c_str());
    // O_APPEND matters after the file is emptied in note(): writing goes on at its new end, not at
    // the old offset behind a gap of zeros.
    file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0600);
}

void CrashFile::note(const std::string& name, const std::string& value) {
    std::string line = name + ": " + value.substr(0, kLongestValue);
    // One note is one line, whatever the name or value contains.
    std::replace(line.begin(), line.end(), '\n', ' ');
    line += '\n';
    std::lock_guard<std::mutex> lock(mutex);
    // Once 200 names are known, new ones are dropped, but known ones can still change.
    if (file < 0 || (lines.size() >= kMostNames && lines.count(name) == 0)) return;
    std::string& known = lines[name];
    if (known == line) return;
    known = std::move(line);
    // The size is compared before writing, so the last line may reach past the limit; the next
    // change then starts the file over.
    if (size < kLargestFile) return write(known);
    // Full: it begins anew with the newest of each.
    size = 0;
    if (ftruncate(file, 0) != 0) return;
    for (const auto& entry : lines) write(entry.second);
}

void CrashFile::write(const std::string& text) {
    // Goes straight to the system without a buffer in the process, so that a crash right
    // afterwards doesn't lose the line.
    if (::write(file, text.data(), text.size()) > 0) size += text.size();
}

void CrashFile::close() {
    std::lock_guard<std::mutex> lock(mutex);
    if (file < 0) return;
    ::close(std::exchange(file, -1));
    std::remove(path.c_str());
    lines.clear();
    size = 0;
}

}  // namespace engine

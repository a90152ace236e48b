/*
 * Lists the sounds of a file when it is loaded, and decodes those of an archive only when they are
 * first asked for. `load` tries the file as an archive, then as text; both readers feed `add`,
 * which keeps the names in file order. `wave` caches what it decodes, and after a failure tries
 * again only once the file's write time has changed.
 */
#include "platform/kits/audio/AudioBank.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Zip.h"
#include "platform/kits/audio/Wave.h"

#include <filesystem>
#include <sstream>

namespace engine {
namespace {

// -1 while there is no such file.
std::int64_t timeOf(const std::string& path) {
    std::error_code error;
    const auto time = std::filesystem::last_write_time(path, error);
    return error ? -1 : time.time_since_epoch().count();
}

}  // namespace

AudioBank::~AudioBank() = default;

AudioBank* AudioBank::load(const std::string& path, bool packaged) {
    std::string file = packaged ? Files::fullPath(path) : path;
    if (!Files::isAbsolute(file) || !Files::exists(file)) return nullptr;
    auto bank = std::make_unique<AudioBank>();
    bank->path = file;
    if (bank->readArchive() || bank->readText()) return bank.release();
    log(LogPriority::error, "Audio", "%s: neither an archive nor a list of sounds", file.c_str());
    return nullptr;
}

void AudioBank::add(const std::string& name, Entry entry) {
    // The first entry of a name wins; a second one is dropped, so `names` has no duplicates and
    // matches `entries`.
    if (entries.emplace(name, std::move(entry)).second) names.push_back(name);
}

bool AudioBank::readArchive() {
    unzFile zip = unzOpen64(path.c_str());
    if (!zip) return false;
    for (int state = unzGoToFirstFile(zip); state == UNZ_OK; state = unzGoToNextFile(zip)) {
        char file[512];  // a name that fills it has no end there
        unz_file_info64 info{};
        if (unzGetCurrentFileInfo64(zip, &info, file, sizeof file, nullptr, 0, nullptr, 0) != UNZ_OK) break;
        if (info.size_filename >= sizeof file) continue;
        // Folders and the last extension go: "ui/click.wav" becomes "click". A folder's own entry,
        // "ui/", gives an empty name and is skipped.
        std::string name = std::filesystem::path(file).stem().string();
        if (!name.empty()) add(name, {file, nullptr, 0});
    }
    unzClose(zip);
    return true;
}

bool AudioBank::readText() {
    std::istringstream lines(Files::readText(path));
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream words(line);
        std::string name, more;
        int milliseconds = 0;
        // "click 120" passes; "click 0" and "click 120 ms" don't.
        if (!(words >> name >> milliseconds) || milliseconds <= 0 || words >> more) {
            // A bad line before the first good one means that this is no list of sounds. After a
            // good one, only the line is lost.
            if (names.empty()) return false;
            log(LogPriority::error, "Audio", "%s, line %d: a name and milliseconds are expected",
                path.c_str(), number);
            continue;
        }
        add(name, {"", Wave::silence(milliseconds), 0});
    }
    return !names.empty();
}

std::shared_ptr<const Wave> AudioBank::wave(const std::string& name) {
    auto found = entries.find(name);
    if (found == entries.end()) return nullptr;
    Entry& entry = found->second;
    if (entry.wave || entry.file.empty()) return entry.wave;
    // Taken before reading: if the file is replaced meanwhile, its new time differs from the one
    // noted, and the next call tries again.
    const std::int64_t written = timeOf(path);
    if (written == entry.damagedSince) return nullptr;  // said once is enough
    entry.wave = Wave::fromBytes(Files::readZipEntry(path, entry.file), path + ": " + entry.file);
    if (!entry.wave) entry.damagedSince = written;
    return entry.wave;
}

}  // namespace engine

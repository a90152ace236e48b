#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class Wave;

// Named sounds in one file: a zip archive of WAV files, each entry's name without its extension being the
// sound's, or a text of lines "name milliseconds", whose sounds are silent. Content tells which; the file's
// name doesn't matter.
class AudioBank {
public:
    ~AudioBank();
    // From the packaged assets or by absolute path. Null, without a word, when there is no such file: it is
    // tried again on each screen. The bank lives as long as the process.
    static AudioBank* load(const std::string& path, bool packaged);

    std::size_t count() const { return names.size(); }
    const std::string& name(std::size_t index) const { return names[index]; }
    bool contains(const std::string& name) const { return entries.count(name) != 0; }

    // Read at the first call. Null when the entry is damaged, or the file is just being replaced: once it has
    // changed it is read again.
    std::shared_ptr<const Wave> wave(const std::string& name);

private:
    struct Entry {
        std::string file;  // in the archive
        std::shared_ptr<const Wave> wave;
        std::int64_t damagedSince = 0;  // when the file was written that it couldn't be read from
    };
    bool readArchive();
    bool readText();
    void add(const std::string& name, Entry entry);

    std::string path;
    std::vector<std::string> names;
    std::unordered_map<std::string, Entry> entries;
};

}  // namespace engine

// Reads the lists of sounds: README.md beside this file tells their form.
#pragma once

#include "tools/sounds/Synth.h"

#include <filesystem>
#include <string>
#include <vector>

namespace sounds {

// A bank of effects, or one piece of music.
struct SoundFile {
    std::string path, place;  // place: "file:line", for messages
    std::string fingerprint;  // changes when the file would
    bool isBank = false;
    std::vector<Sound> sounds;

    // Takes in what another list says of the same file. Answers what both have, or "".
    std::string join(const SoundFile& other);
    bool save(const std::filesystem::path& target) const;
};

// A wrong line is reported in `errors` with its place and left out.
std::vector<SoundFile> parseList(const std::string& fileName, const std::string& text,
                                 std::vector<std::string>& errors);

}  // namespace sounds

/*
 * Turns text lists of effects and music into SoundFile objects, and writes those out: a bank as a
 * zip of WAV files, a piece of music as one WAV. parseList feeds a ListReader line by line, which
 * gathers words until a voice is complete and then makes notes of them, with times in seconds and
 * pitches in Hz. Its finish has to come last, because the end of a voice shows only in what
 * follows it. SoundFile::join merges what several lists say of one bank, and save renders the
 * sounds. Mistakes in a list become messages in a shared vector while reading goes on.
 */
#include "tools/sounds/SoundList.h"

#include <zip.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <map>
#include <sstream>

namespace sounds {
namespace {

constexpr int kEffectRate = 44100, kMusicRate = 22050;
constexpr double kStep = 0.1;

// An empty text gives no parts, and a separator at the very end adds no empty one: "a,b," has two
// parts.
std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
    return parts;
}

// "F#4", "Bb2", with the chord's letter behind it: "A3m". Adds the frequencies; false when it is no note.
bool addPitches(const std::string& text, std::vector<double>& frequencies) {
    // The place of a letter is its number of semitones above C, so D is 2 and F is 5. The gaps are
    // the black keys, which is why a space must be refused below although find would accept it.
    static const std::string letters = "C D EF G A B";
    std::size_t key = text.empty() ? std::string::npos : letters.find(text[0]);
    if (key == std::string::npos || text[0] == ' ') return false;
    int pitch = static_cast<int>(key);
    std::size_t i = 1;
    if (i < text.size() && text[i] == '#') ++pitch, ++i;
    if (i < text.size() && text[i] == 'b') --pitch, ++i;
    if (i >= text.size() || text[i] < '0' || text[i] > '9') return false;
    // A4 gives 9 + 12 * 5 = 69, the pitch that the formula below maps to 440 Hz.
    pitch += 12 * (text[i++] - '0' + 1);
    static const std::pair<const char*, std::vector<int>> kChords[] = {{"", {0}},
                                                                       {"M", {0, 4, 7}},
                                                                       {"m", {0, 3, 7}},
                                                                       {"s", {0, 5, 7}},
                                                                       {"7", {0, 4, 7, 10}},
                                                                       {"M7", {0, 4, 7, 11}},
                                                                       {"m7", {0, 3, 7, 10}},
                                                                       {"o", {0, 3, 6}}};
    // The whole rest of the text has to match, so "m7" is not taken for "m" with something behind
    // it. Nothing is added before a match, so a false answer leaves the frequencies of this call
    // out entirely.
    for (const auto& chord : kChords) {
        if (text.substr(i) != chord.first) continue;
        // "A3m" is pitch 57 with 0, 3 and 7 on top: 57, 60 and 64, or about 220, 262 and 330 Hz.
        for (int interval : chord.second)
            frequencies.push_back(440 * std::pow(2, (pitch + interval - 69) / 12.0));
        return true;
    }
    return false;
}

// Lines go in through readLine, in order, and finish hands over the result once. Between lines the
// reader holds an open sound and the words of an open voice, because "..." lines may still add to
// that voice.
class ListReader {
public:
    ListReader(std::string fileName, std::vector<std::string>& errors)
        : fileName(std::move(fileName)), errors(errors) {}

    void readLine(std::string line) {
        ++lineNumber;
        if (line.empty() || line[0] == '#') return;
        // The spaces around the sign matter: they keep the sharp in "F#4" from being cut off as a
        // remark.
        line = line.substr(0, line.find(" # "));
        std::istringstream stream(line);
        std::vector<std::string> words;
        for (std::string word; stream >> word;) words.push_back(word);
        if (words.empty()) return;
        // Has to be handled before finishVoice below, which would close the voice that these words
        // continue.
        if (words[0] == "...") {  // more notes of the voice above
            voiceWords.insert(voiceWords.end(), words.begin() + 1, words.end());
            if (sound) files.back().fingerprint += line + "\n";
            return;
        }
        // Any other line ends the voice above. It must be read now, while `sound` and `step` still
        // belong to it.
        finishVoice();
        if (words[0] == "bank") {
            finishSound();
            if (words.size() < 2) return complain("a bank has a path");
            files.push_back({words[1], place(), "", true, {}});
            return;
        }
        // A line that starts in the first column opens a sound, an indented one adds a voice to
        // it. startSound shortens `words`, so a line with just a name and keys leaves no voice to
        // read.
        if (line[0] != ' ' && !startSound(words)) return;
        if (!sound) return complain("a voice without a sound");
        // The fingerprint gathers the text without its remarks, so rewording a remark of the " # "
        // kind does not alter it, while a changed note or key does.
        files.back().fingerprint += line + "\n";
        voiceWords = words;
        voicePlace = place();
    }

    std::vector<SoundFile> finish() {
        finishSound();
        // Until here the fingerprint is the text of the lines itself; now it shrinks to a hash.
        for (SoundFile& file : files) {
            file.fingerprint = std::to_string(std::hash<std::string>()(file.fingerprint));
        }
        return std::move(files);
    }

private:
    std::string place() const { return fileName + ":" + std::to_string(lineNumber); }
    // A voice is read when a later line has already come in, so its errors name the line where the
    // voice began. Without open words the current line is the right one.
    void complain(const std::string& what) {
        errors.push_back((voiceWords.empty() ? place() : voicePlace) + ": " + what);
    }

    // Takes name and keys away; what is left is the first voice.
    bool startSound(std::vector<std::string>& words) {
        // Comes before files grows: `sound` points into the last file, and the push_back below may
        // move that file elsewhere.
        finishSound();
        bool isMusic = std::filesystem::path(words[0]).extension() == ".cks";
        if (isMusic) files.push_back({words[0], place(), "", false, {}});
        // True for an effect when there is no file yet or the last one is music. After a piece of
        // music, effects therefore need a new bank line.
        if (files.empty() || files.back().isBank == isMusic) {
            complain("an effect belongs to a bank");
            return false;
        }
        names = split(words[0], ',');
        sound = &files.back().sounds.emplace_back();
        sound->name = names[0];
        sound->loops = isMusic;
        // The step of the sound before must not carry over to this one.
        step = kStep;
        readKeys(words, {{"step", &step}, {"loud", &sound->loud}, {"echo", &sound->echo}});
        return true;
    }

    void finishVoice() {
        if (sound && !voiceWords.empty()) readVoice(voiceWords);
        voiceWords.clear();
    }

    // A sound headed "a,b" is read once as "a" and then copied under the name "b". The copies wait
    // until the last voice is in, or they would lack it.
    void finishSound() {
        finishVoice();
        if (!sound) return;
        for (std::size_t i = 1; i < names.size(); ++i) {
            Sound copy = files.back().sounds.back();
            copy.name = names[i];
            files.back().sounds.push_back(std::move(copy));
        }
        // The copies may have moved the vector's contents, so the pointer must not be used after
        // them.
        sound = nullptr;
    }

    // The first word, and those of the form key=value behind it, are read and removed.
    void readKeys(std::vector<std::string>& words, const std::map<std::string, double*>& keys) {
        // Stops at the first word without "=", which is taken as the start of the notes or, in a
        // sound's line, as the instrument. An unknown key is reported but removed too, so that it
        // is not read again as a note.
        std::size_t i = 1;
        for (std::size_t equals; i < words.size() && (equals = words[i].find('=')) != std::string::npos;
             ++i) {
            auto key = keys.find(words[i].substr(0, equals));
            if (key == keys.end()) {
                complain("what is " + words[i] + "?");
            } else {
                *key->second = std::atof(words[i].c_str() + equals + 1);
            }
        }
        words.erase(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i));
    }

    void readVoice(std::vector<std::string> words) {
        Voice voice;
        voice.instrument = findInstrument(words[0]);
        if (!voice.instrument) return complain("no instrument " + words[0]);
        std::string spread;
        auto isSpread = [](const std::string& word) { return word.rfind("spread=", 0) == 0; };
        // May stand anywhere behind the instrument. It is taken out before readKeys, which would
        // report it as an unknown key, and before the notes are read.
        auto spreadWord = std::find_if(words.begin(), words.end(), isSpread);
        if (spreadWord != words.end()) {
            spread = spreadWord->substr(7);
            words.erase(spreadWord);
        }
        readKeys(words, {{"volume", &voice.volume}, {"ring", &voice.ring}});
        // Counted in steps, and turned into seconds by `step`. With a step of 0.1, "C4:3 E4" puts
        // E4 at 0.3 seconds and ends at 0.4.
        double now = 0;
        std::size_t first = 0;
        for (const std::string& word : unfold(words, first)) {
            std::size_t colon = word.find(':');
            double steps = colon == std::string::npos ? 1 : std::atof(word.c_str() + colon + 1);
            readNote(word.substr(0, colon), now * step, steps, spread, voice);
            now += steps;
        }
        // Music would start over before a voice has ended, or wait for it.
        if (sound->loops && !sound->voices.empty() && std::abs(now * step - sound->seconds) > 0.001) {
            complain(std::to_string(static_cast<int>(now)) + " steps in place of " +
                     std::to_string(std::lround(sound->seconds / step)));
        }
        sound->seconds = std::max(sound->seconds, now * step);
        sound->voices.push_back(std::move(voice));
    }

    // "( C4 D4 )*2" is "C4 D4 C4 D4".
    static std::vector<std::string> unfold(const std::vector<std::string>& words, std::size_t& i) {
        std::vector<std::string> flat;
        for (; i < words.size() && words[i][0] != ')'; ++i) {
            if (words[i] != "(") {
                flat.push_back(words[i]);
                continue;
            }
            // The inner call moves `i` on to the closing word, since it is a reference, and the
            // loop then steps over it. Groups can stand inside groups this way.
            std::vector<std::string> inner = unfold(words, ++i);
            // In ")*2" the number starts at the third character; a plain ")" or a missing one
            // plays the group once.
            int times = i < words.size() && words[i].size() > 2 ? std::atoi(words[i].c_str() + 2) : 1;
            while (times-- > 0) flat.insert(flat.end(), inner.begin(), inner.end());
        }
        return flat;
    }

    void readNote(const std::string& text, double start, double steps, const std::string& spread,
                  Voice& voice) {
        // A rest adds no note; the caller still moves the time on.
        if (text == "-") return;
        std::vector<double> from, to;
        for (const std::string& each : split(text, '+')) {
            std::size_t glide = each.find('>');
            // Without ">" the same text is read for both ends, which makes a steady note. Both
            // ends need equally many pitches, since they are paired by index: "C4M>F4" has three
            // against one and is reported.
            bool isNote = addPitches(each.substr(0, glide), from) &&
                          addPitches(each.substr(glide == std::string::npos ? 0 : glide + 1), to);
            if (!isNote || from.size() != to.size()) return complain("what is " + text + "?");
        }
        if (spread.empty()) {
            for (std::size_t i = 0; i < from.size(); ++i) {
                voice.notes.push_back({start, steps * step, from[i], to[i]});
            }
            return;
        }
        // One note per step in place of the whole chord. The pattern repeats when the note is
        // longer, and starts afresh with the next note.
        for (int i = 0; i < static_cast<int>(steps); ++i) {
            char mark = spread[static_cast<std::size_t>(i) % spread.size()];
            if (mark < '0' || mark > '9') continue;  // a rest
            auto index = static_cast<std::size_t>(mark - '0');
            // Digits beyond the chord go on an octave higher. For "A3m", 0 is 220 Hz, and 3 is the
            // same tone doubled, 440 Hz, because 3 % 3 is 0 and 3 / 3 is 1.
            double pitch = from[index % from.size()] * std::pow(2, index / from.size());
            voice.notes.push_back({start + i * step, step, pitch, pitch});
        }
    }

    std::string fileName;
    std::vector<std::string>& errors;
    int lineNumber = 0;
    std::vector<SoundFile> files;
    // Null between sounds; otherwise it points to the last sound of the last file.
    Sound* sound = nullptr;               // the one being read
    std::vector<std::string> names;       // all of them
    std::vector<std::string> voiceWords;  // of the voice being read
    std::string voicePlace;
    double step = kStep;  // seconds
};

// Lowest byte first, as WAV wants its numbers: 300 in two bytes is 2C 01.
std::string little(unsigned value, int count) {
    std::string bytes;
    for (int i = 0; i < count; ++i) bytes += static_cast<char>(value >> (8 * i));
    return bytes;
}

std::string wavFile(const std::vector<float>& samples, int rate) {
    std::string data;
    data.reserve(2 * samples.size());
    for (float value : samples) {
        // Fits 16 bits as long as the samples keep within -1 to 1.
        auto level = static_cast<unsigned short>(static_cast<short>(std::lround(value * 32767)));
        data += static_cast<char>(level);
        data += static_cast<char>(level >> 8);
    }
    auto speed = static_cast<unsigned>(rate), size = static_cast<unsigned>(data.size());
    // The first size counts all that follows it: 36 more bytes of header and the data.
    return "RIFF" + little(size + 36, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(1, 2) +
           little(speed, 4) + little(2 * speed, 4) + little(2, 2) + little(16, 2) + "data" + little(size, 4) +
           data;
}

}  // namespace

std::vector<SoundFile> parseList(const std::string& fileName, const std::string& text,
                                 std::vector<std::string>& errors) {
    ListReader reader(fileName, errors);
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) reader.readLine(line);
    return reader.finish();
}

// Music cannot be shared between lists, so its path is itself the clash. For a bank, the sounds
// ahead of the first known name have already been added when that name is returned.
std::string SoundFile::join(const SoundFile& other) {
    if (!isBank) return path;
    fingerprint += " " + other.fingerprint;
    for (const Sound& sound : other.sounds) {
        const bool isKnown = std::any_of(sounds.begin(), sounds.end(),
                                         [&](const Sound& known) { return known.name == sound.name; });
        if (isKnown) return sound.name;
        sounds.push_back(sound);
    }
    return "";
}

// Needs at least one sound when the file is music. A folder that cannot be made throws; trouble
// while writing gives false.
bool SoundFile::save(const std::filesystem::path& target) const {
    std::filesystem::path file = target / path;
    std::filesystem::create_directories(file.parent_path());
    if (!isBank) {
        std::ofstream stream(file, std::ios::binary);
        stream << wavFile(render(sounds.front(), kMusicRate), kMusicRate);
        return stream.good();
    }
    zipFile zip = zipOpen(file.c_str(), APPEND_STATUS_CREATE);
    bool isFine = zip != nullptr;
    for (const Sound& sound : sounds) {
        std::string bytes = wavFile(render(sound, kEffectRate), kEffectRate);
        // After the first failure the && chain skips all further writing.
        isFine = isFine &&
                 zipOpenNewFileInZip(zip, (sound.name + ".wav").c_str(), nullptr, nullptr, 0, nullptr, 0,
                                     nullptr, Z_DEFLATED, Z_BEST_SPEED) == ZIP_OK &&
                 zipWriteInFileInZip(zip, bytes.data(), static_cast<unsigned>(bytes.size())) == ZIP_OK &&
                 zipCloseFileInZip(zip) == ZIP_OK;
    }
    // zipClose stands before isFine so that an opened archive is closed even when a sound failed.
    return zip && zipClose(zip, nullptr) == ZIP_OK && isFine;
}

}  // namespace sounds

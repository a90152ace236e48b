/*
 * Turns the text of a picture list into outputs: single pictures, and sheets with the frames that
 * are indented below them. parseList walks the lines, expand makes one line for each value of a
 * group in the name, splitWords cuts that line up, and readPicture fills a Picture from the words,
 * answering "" or what is wrong. The sheets opened by an unindented line stay open until the next
 * one, so the order of lines matters.
 */
#include "tools/pictures/PictureList.h"

#include "tools/pictures/Painters.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <sstream>

namespace pictures {
namespace {

struct ColorRow {
    const char* name;
    unsigned rgb;
};

constexpr ColorRow kColors[] = {
    {"aqua", 0x3A93E8},   {"black", 0x20222A},  {"blue", 0x3F7FDC},  {"bronze", 0xB9794A},
    {"brown", 0x8A6142},  {"cream", 0xFFF6E0},  {"elec", 0xF3C325},  {"fire", 0xEA5340},
    {"gold", 0xE9B53A},   {"gray", 0x9AA0AC},   {"green", 0x4DB45A}, {"grey", 0x9AA0AC},
    {"heart", 0xF383B4},  {"navy", 0x2C3A66},   {"none", 0x9AA0AC},  {"orange", 0xF2913D},
    {"pink", 0xF383B4},   {"purple", 0x9A63D3}, {"red", 0xE2493F},   {"silver", 0xB8C2D0},
    {"sky", 0x8FD0F5},    {"teal", 0x2FB0A6},   {"white", 0xFFFFFF}, {"wood", 0x55B04A},
    {"yellow", 0xF5CC33},
};

std::optional<Color> parseColor(const std::string& word) {
    auto make = [](unsigned rgb, float alpha) {
        auto channel = [&](int shift) { return static_cast<float>(rgb >> shift & 255) / 255; };
        return Color{channel(16), channel(8), channel(0), alpha};
    };
    if (word[0] == '#' && (word.size() == 7 || word.size() == 9)) {
        const auto value = static_cast<unsigned>(std::strtoul(word.c_str() + 1, nullptr, 16));
        // Nine characters carry the alpha in the last byte: #FF000080 gives FF0000 for the colour
        // and 128 / 255, about 0.5, for the alpha.
        return word.size() == 7 ? make(value, 1) : make(value >> 8, static_cast<float>(value & 255) / 255);
    }
    for (const ColorRow& row : kColors) {
        if (strcasecmp(word.c_str(), row.name) == 0) return make(row.rgb, 1);
    }
    return std::nullopt;
}

// The sign of an element, or of its colour: families run over these names.
Symbol elementSign(std::string name) {
    constexpr const char* kSigns[][3] = {{"fire", "red", "flame"},   {"wood", "green", "leaf"},
                                         {"aqua", "blue", "drop"},   {"elec", "yellow", "bolt"},
                                         {"heart", "pink", "heart"}, {"none", "grey", "disc"}};
    for (const auto& row : kSigns) {
        if (strcasecmp(name.c_str(), row[0]) == 0 || strcasecmp(name.c_str(), row[1]) == 0)
            return findSymbol(row[2]);
    }
    return nullptr;
}

// "{1-12}", "{001-060}" and "{Fire,Aqua}" stand for several lines; "{}" or "{1}" later in the line repeats
// the value of the first group, "{2}" that of the second.
struct Expansion {
    std::string line;
    float phase = 0;         // how far through the last group
    std::string firstValue;  // of group 1
};

// A range that runs downwards and an empty group give no values, and expand then makes no line.
std::vector<std::string> groupValues(const std::string& group) {
    int first = 0, last = 0, used = 0;
    // %n tells how far the scan came: a group must be a range to its last character, so "1-3b" is
    // taken as a list with one value.
    if (std::sscanf(group.c_str(), "%d-%d%n", &first, &last, &used) == 2 &&
        used == static_cast<int>(group.size())) {
        // A leading zero fixes the width: 08-11 gives 08, 09, 10, 11, while 8-11 gives 8, 9, 10,
        // 11.
        const std::size_t digits = group[0] == '0' ? group.find('-') : 1;
        std::vector<std::string> values;
        for (int i = first; i <= last; ++i) {
            std::string number = std::to_string(i);
            values.push_back(std::string(digits > number.size() ? digits - number.size() : 0, '0') + number);
        }
        return values;
    }
    std::vector<std::string> values;
    std::stringstream stream(group);
    for (std::string value; std::getline(stream, value, ',');) values.push_back(value);
    // getline yields nothing behind a last comma, so the empty value is added here: "Fire," stands
    // for Fire and for no text.
    if (!group.empty() && group.back() == ',') values.emplace_back();
    return values;
}

void replaceAll(std::string& text, const std::string& from, const std::string& to) {
    for (std::size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
}

// Puts the values of the name's first group in its place and calls itself for the next group,
// whose number is one higher. A line with no group left in its name goes to out, so the last group
// runs fastest.
void expand(const Expansion& from, int group, std::vector<Expansion>& out) {
    const std::string& line = from.line;
    const std::size_t nameEnd = line.find_first_of(" \t"), open = line.find('{');
    const std::size_t close = open == std::string::npos ? open : line.find('}', open);
    if (close == std::string::npos || open > nameEnd) {
        out.push_back(from);
        return;
    }
    const std::vector<std::string> values = groupValues(line.substr(open + 1, close - open - 1));
    for (std::size_t i = 0; i < values.size(); ++i) {
        std::string one = line.substr(0, open) + values[i] + line.substr(close + 1);
        // Repeats are filled in before the next call, which would otherwise take a {} or {1} in
        // the name for a group.
        if (group == 1) replaceAll(one, "{}", values[i]);
        replaceAll(one, "{" + std::to_string(group) + "}", values[i]);
        // A deeper call sets the phase anew, so the last group decides: a{1-2}_{1-3} runs through
        // 0, 0.5, 1 twice. A single value has phase 0, which avoids dividing by zero.
        const float phase =
            values.size() > 1 ? static_cast<float>(i) / static_cast<float>(values.size() - 1) : 0;
        expand({one, phase, group == 1 ? values[i] : from.firstValue}, group + 1, out);
    }
}

// The last run of digits in the file name counts, not those of its folders: set2/egg_012.png gives
// 12. Other names get a hash below 9973, which passes unchanged through the float in readPicture.
unsigned seedOf(const std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    const std::size_t last = name.find_last_of("0123456789");
    if (last != std::string::npos) {
        std::size_t first = last;
        while (first > 0 && std::isdigit(static_cast<unsigned char>(name[first - 1]))) --first;
        return static_cast<unsigned>(std::strtoul(name.c_str() + first, nullptr, 10));
    }
    unsigned hash = 2166136261u;
    for (unsigned char c : name) hash = (hash ^ c) * 16777619u;
    return hash % 9973;
}

// What is wrong with the line, or "".
std::string readPicture(const std::vector<std::string>& words, Picture& picture) {
    if (words.size() < 3) return "expected: name kind WIDTHxHEIGHT";
    picture.name = words[0];
    replaceAll(picture.name, "%20", " ");
    picture.kind = words[1];
    if (!findPainter(picture.kind)) return "unknown kind \"" + picture.kind + "\"";
    if (std::sscanf(words[2].c_str(), "%dx%d", &picture.width, &picture.height) != 2 || picture.width < 1 ||
        picture.height < 1 || picture.width > 2048 || picture.height > 2048)
        return "wrong size \"" + words[2] + "\"";
    Style& style = picture.style;
    style.seed = seedOf(picture.name);
    bool hasSecond = false;
    std::string twofold;  // a colour that is a symbol's name, too
    for (std::size_t i = 3; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word[0] == '"') {
            style.text = word.substr(1, word.size() - 2);
        } else if (word.find('=') != std::string::npos) {
            style.more[word.substr(0, word.find('='))] = word.substr(word.find('=') + 1);
        } else if (auto color = parseColor(word)) {
            (style.hasColor ? style.second : style.color) = *color;
            // Read before hasColor is set, so it is false at the first colour and true from the
            // second on. A third colour replaces the second.
            hasSecond = style.hasColor;
            style.hasColor = true;
            // Colours win over symbols. A word that is both is kept for the check after the loop,
            // which accepts it once a symbol is set too, as in "heart sign=heart".
            if (findSymbol(word)) twofold = word;
        } else if (Symbol symbol = findSymbol(word)) {
            style.symbol = symbol;
        } else {
            return "unknown colour or symbol \"" + word + "\"";
        }
    }
    const std::string sign = style.word("sign", "");
    if (!sign.empty() && !(style.symbol = elementSign(sign))) return "unknown element \"" + sign + "\"";
    if (!twofold.empty() && !style.symbol)
        return "\"" + twofold + "\" is a colour and a symbol: write sign=" + twofold + " or another colour";
    // A seed= replaces the one from the name. This must come before the colours: a missing first
    // colour is made from the seed, and a missing second one from the first.
    style.seed = static_cast<unsigned>(style.number("seed", static_cast<float>(style.seed)));
    if (!style.hasColor) style.color = fromHue(static_cast<float>(style.seed) * 0.381966f, 0.55f, 0.9f);
    if (!hasSecond) style.second = darker(style.color, 0.35f);
    return "";
}

}  // namespace

std::vector<std::string> splitWords(const std::string& line) {
    std::vector<std::string> words;
    std::string word;
    bool quoted = false, any = false;
    for (char c : line) {
        if (c == '"') quoted = !quoted;
        // Blanks within quotes do not end a word. A run of blanks makes no empty word, so
        // readPicture can look at word[0].
        if (!quoted && (c == ' ' || c == '\t')) {
            if (any) words.push_back(word);
            word.clear();
            any = false;
        } else {
            word += c;
            any = true;
        }
    }
    if (any) words.push_back(word);
    return words;
}

std::vector<std::string> expandLine(const std::string& line) {
    std::vector<Expansion> expansions;
    expand({line, 0, ""}, 1, expansions);
    std::vector<std::string> lines;
    for (const Expansion& one : expansions) lines.push_back(one.line);
    return lines;
}

float Style::number(const std::string& key, float otherwise) const {
    auto found = more.find(key);
    // A value that is not a number reads as 0; the default is for a missing key.
    return found == more.end() ? otherwise : std::strtof(found->second.c_str(), nullptr);
}

std::string Style::word(const std::string& key, const std::string& otherwise) const {
    auto found = more.find(key);
    return found == more.end() ? otherwise : found->second;
}

std::string Output::texturePath() const {
    return isSheet() ? path.substr(0, path.rfind('/') + 1) + texture : path;
}

std::string Output::fingerprint() const {
    std::string all = texture;
    for (const Picture& picture : pictures) all += "|" + picture.fingerprint;
    return all;
}

// Only sheets with the same texture can be joined; otherwise the path is the clash. Frames are
// taken in up to the first known name, so those before it stay even when a clash is answered.
std::string Output::join(const Output& other) {
    if (!isSheet() || texture != other.texture) return path;
    for (const Picture& frame : other.pictures) {
        const bool isKnown = std::any_of(pictures.begin(), pictures.end(),
                                         [&](const Picture& known) { return known.name == frame.name; });
        if (isKnown) return frame.name;
        pictures.push_back(frame);
    }
    return "";
}

std::vector<Output> parseList(const std::string& fileName, const std::string& text,
                              std::vector<std::string>& errors) {
    std::vector<Output> outputs;
    struct OpenSheet {
        // An index, because outputs grows while sheets are opened and a pointer into it could
        // dangle.
        std::size_t output;
        std::string value;
    };
    std::vector<OpenSheet> sheets;  // those that indented lines belong to
    std::stringstream stream(text);
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        ++number;
        const std::string place = fileName + ":" + std::to_string(number);
        const std::size_t start = line.find_first_not_of(" \t\r");
        // Skipped before the indent is looked at, so blank lines and comments do not close a
        // sheet.
        if (start == std::string::npos || line[start] == '#') continue;
        line = line.substr(start, line.find_last_not_of(" \t\r") + 1 - start);

        auto addPicture = [&](const Expansion& one, const OpenSheet* sheet) {
            Picture picture;
            picture.place = place;
            const std::string error = readPicture(splitWords(one.line), picture);
            if (!error.empty()) {
                errors.push_back(place + ": " + error);
                return false;
            }
            picture.style.phase = one.phase;
            // The phase is part of it: widening {1-3} to {1-5} moves frame 2 from 0.5 to 0.25
            // while its line stays the same.
            picture.fingerprint = one.line + "@" + std::to_string(one.phase);
            if (sheet)
                outputs[sheet->output].pictures.push_back(picture);
            else
                outputs.push_back({picture.name, "", {picture}});
            return true;
        };

        std::vector<Expansion> expansions;
        if (start > 0) {
            if (sheets.empty()) errors.push_back(place + ": an indented line belongs below a sheet");
            for (const OpenSheet& sheet : sheets) {
                std::string own = line;
                if (!sheet.value.empty()) {
                    replaceAll(own, "{}", sheet.value);
                    replaceAll(own, "{1}", sheet.value);
                }
                expansions.clear();
                // With a sheet value, group 1 is the sheet's and is filled in already, so the
                // frame's groups count from 2. Below set{1-2}.plist, egg{1}_{1-3} gives egg1_1 to
                // egg1_3 in the first sheet.
                expand({own, 0, ""}, sheet.value.empty() ? 1 : 2, expansions);
                for (const Expansion& one : expansions) {
                    // Stops at the first wrong expansion, so a group of sixty does not give sixty
                    // messages. Frames read before it stay in.
                    if (!addPicture(one, &sheet)) break;
                }
            }
            continue;
        }
        sheets.clear();
        expand({line, 0, ""}, 1, expansions);
        for (const Expansion& one : expansions) {
            const std::vector<std::string> words = splitWords(one.line);
            if (words.size() < 2 || words[1] != "sheet") {
                if (!addPicture(one, nullptr)) break;
                continue;
            }
            const std::string file = words[0].substr(words[0].rfind('/') + 1);
            // Taken before push_back, so size() is the index that the new sheet is about to get.
            sheets.push_back({outputs.size(), one.firstValue});
            outputs.push_back(
                {words[0], words.size() > 2 ? words[2] : file.substr(0, file.rfind('.')) + ".png", {}});
        }
    }
    return outputs;
}

}  // namespace pictures

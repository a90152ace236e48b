// Tables of the description phrases, and how they are read. Only for the files of SkillDescriptionEncode.
#pragma once

#include <cstddef>
#include <limits>
#include <string>

namespace Battle::PhraseTables {

struct Word {
    const char *key, *word;
};

// Null when the table doesn't have the key.
template <std::size_t N>
const char* find(const Word (&words)[N], const std::string& key) {
    for (const Word& row : words) {
        if (key == row.key) return row.word;
    }
    return nullptr;
}

template <std::size_t N>
std::string findOrEmpty(const Word (&words)[N], const std::string& key) {
    const char* word = find(words, key);
    return word ? word : "";
}

// The word of an interval, whose ends are written as in mathematics: a round bracket leaves its number out.
struct Band {
    char open;
    float from, to;
    char close;
    const char* word;
};

constexpr float kEndless = std::numeric_limits<float>::infinity();

template <std::size_t N>
const char* find(const Band (&bands)[N], float value) {
    for (const Band& band : bands) {
        bool above = band.open == '[' ? value >= band.from : value > band.from;
        bool below = band.close == ']' ? value <= band.to : value < band.to;
        if (above && below) return band.word;
    }
    return nullptr;
}

// Each entry's word, with "・" between them. As long as no entry has given a word, none is put.
template <class List, class WordOf>
std::string join(const List& list, WordOf&& wordOf) {
    std::string phrase;
    for (const auto& entry : list) {
        if (!phrase.empty()) phrase += "・";
        phrase += wordOf(entry);
    }
    return phrase;
}

}  // namespace Battle::PhraseTables

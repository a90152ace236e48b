#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// A word of the tables, and what it stands for in the code.
template <class T>
struct Word {
    std::string_view text;
    T value;
};

// The whole word counts, capitals too.
template <class T, std::size_t count>
T valueOfWord(const Word<T> (&words)[count], std::string_view text, T otherwise) {
    for (const Word<T>& word : words) {
        if (word.text == text) return word.value;
    }
    return otherwise;
}

// The first word for the value.
template <class T, std::size_t count>
std::string wordOf(const Word<T> (&words)[count], T value, std::string_view otherwise = "") {
    for (const Word<T>& word : words) {
        if (word.value == value) return std::string(word.text);
    }
    return std::string(otherwise);
}

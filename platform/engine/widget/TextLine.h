#pragma once

#include <cstddef>
#include <string>

namespace engine {

// A line of text under a caret. Positions are bytes, always at the start of a character.
class TextLine {
public:
    enum class Accepts { text, numbers };  // numbers: digits, "-" and "."

    void setText(const std::string& value);  // caret at the end
    const std::string& getText() const { return text; }
    std::size_t getCaret() const { return caret; }
    void setCaret(std::size_t position) { caret = position < text.size() ? position : text.size(); }

    // Takes what is accepted and still fits into `mostCharacters`; false when nothing did.
    bool insert(const std::string& utf8, Accepts accepts, std::size_t mostCharacters);
    void eraseBefore();
    void eraseAfter();
    void moveLeft() { caret = before(caret); }
    void moveRight() { caret = after(caret); }
    void moveToStart() { caret = 0; }
    void moveToEnd() { caret = text.size(); }

    std::size_t before(std::size_t position) const;
    std::size_t after(std::size_t position) const;

private:
    std::string text;
    std::size_t caret = 0;
};

}  // namespace engine

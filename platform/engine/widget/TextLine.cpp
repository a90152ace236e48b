/*
 * Edits a UTF-8 string under a caret that is a byte position but moves by whole characters.
 * Stepping either way passes over continuation bytes, so moving and erasing don't split a
 * character as long as the caret starts at one. Inserted text is filtered character by character
 * and then goes in at the caret in one piece.
 */
#include "platform/engine/widget/TextLine.h"

#include "platform/engine/base/Text.h"

namespace engine {

namespace {

// Continuation bytes have the bits 10xxxxxx: of the two bytes C3 A9 only the second is one.
bool continues(char byte) {
    return (byte & 0xC0) == 0x80;
}

bool isAccepted(const std::string& character, TextLine::Accepts accepts) {
    if (character.size() > 1) {
        // U+0080 to U+009F are control characters too.
        bool control = character[0] == '\xC2' && static_cast<unsigned char>(character[1]) < 0xA0;
        return accepts == TextLine::Accepts::text && !control;
    }
    auto byte = static_cast<unsigned char>(character[0]);
    if (accepts == TextLine::Accepts::numbers)
        return (byte >= '0' && byte <= '9') || byte == '-' || byte == '.';
    return byte >= 0x20 && byte != 0x7F;
}

}  // namespace

void TextLine::setText(const std::string& value) {
    text = value;
    caret = text.size();
}

std::size_t TextLine::before(std::size_t position) const {
    if (position == 0) return 0;
    do --position;
    while (position > 0 && continues(text[position]));
    return position;
}

std::size_t TextLine::after(std::size_t position) const {
    if (position >= text.size()) return text.size();
    do ++position;
    while (position < text.size() && continues(text[position]));
    return position;
}

// The limit counts the whole line. With 8 characters present and a limit of 10, "a", a line break,
// "b", "c" adds "ab": the refused break uses up no room.
bool TextLine::insert(const std::string& utf8, Accepts accepts, std::size_t mostCharacters) {
    if (utf8Length(utf8) == 0) return false;  // nothing, or broken
    TextLine fresh;
    fresh.setText(utf8);
    std::string taken;
    std::size_t count = utf8Length(text);
    for (std::size_t at = 0, next; at < utf8.size() && count < mostCharacters; at = next) {
        next = fresh.after(at);
        std::string character = utf8.substr(at, next - at);
        if (!isAccepted(character, accepts)) continue;
        taken += character;
        ++count;
    }
    text.insert(caret, taken);
    caret += taken.size();
    return !taken.empty();
}

void TextLine::eraseBefore() {
    std::size_t start = before(caret);
    text.erase(start, caret - start);
    caret = start;
}

void TextLine::eraseAfter() {
    text.erase(caret, after(caret) - caret);
}

}  // namespace engine

#include "platform/engine/text/TextBlock.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// The same for every font: capitals and kanji then stand in the middle of their line, whichever face they
// come from.
constexpr float kLineHeight = 1.2f, kBaseline = 0.95f;

// A word this much wider than its line stays whole: the installed fonts may run wider than those a layout was
// made for. Longer ones are cut.
constexpr float kOverhang = 1.25f;

constexpr char32_t kNone = 0xFFFFFFFF;

// The next code point, or kNone for bytes that form none. Names get shortened byte by byte, so halves are
// common.
char32_t next(const unsigned char*& at, const unsigned char* end) {
    const unsigned char lead = *at++;
    if (lead < 0x80) return lead;
    if (lead < 0xC2 || lead > 0xF4) return kNone;
    const int more = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
    char32_t point = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (at == end || (*at & 0xC0) != 0x80) return kNone;
        point = point << 6 | (*at++ & 0x3F);
    }
    return point;
}

bool isThai(char32_t c) {
    return c >= 0x0E01 && c <= 0x0E5B;
}
bool isUpperVowel(char32_t c) {
    return c == 0x0E31 || (c >= 0x0E34 && c <= 0x0E37) || c == 0x0E47 || c == 0x0E4D;
}
bool isToneMark(char32_t c) {
    return c >= 0x0E48 && c <= 0x0E4C;
}
bool isThaiMark(char32_t c) {
    return isUpperVowel(c) || isToneMark(c) || (c >= 0x0E38 && c <= 0x0E3A) || c == 0x0E4E;
}

// Thai fonts carry marks shifted for tall letters and for places without a vowel below them, under private
// code points that they all share.
char32_t thaiVariant(char32_t point, char32_t letter, bool aboveVowel) {
    const bool tall = letter == 0x0E1B || letter == 0x0E1D || letter == 0x0E1F;
    if (isToneMark(point)) {
        const char32_t first = aboveVowel ? (tall ? 0xF713 : 0x0E48) : (tall ? 0xF705 : 0xF70A);
        return first + (point - 0x0E48);
    }
    if (!tall) return point;
    switch (point) {
        case 0x0E31:
            return 0xF710;
        case 0x0E47:
            return 0xF712;
        case 0x0E4D:
            return 0xF711;
        default:
            return point >= 0x0E34 && point <= 0x0E37 ? 0xF701 + (point - 0x0E34) : point;
    }
}

// Kana, kanji, full-width signs. Korean puts spaces between words.
bool isIdeographic(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFE50) ||
           (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x30000);
}

bool contains(const char32_t* list, char32_t c) {
    for (; *list; ++list) {
        if (*list == c) return true;
    }
    return false;
}

bool mayNotStart(char32_t c) {
    return contains(
               U"、。，．・：；？！）」』】〕〉》”’ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…‥％～"
               U"〜"
               U"),.:;!?]}%ฯะาำๅๆ",
               c) ||
           isThaiMark(c);
}

bool mayNotEnd(char32_t c) {
    return contains(U"（「『【〔〈《“‘￥([{$", c) || (c >= 0x0E40 && c <= 0x0E44);
}

}  // namespace

float TextStyle::lineStep() const {
    return lineHeight > 0 ? lineHeight : std::ceil(size * kLineHeight);
}

float TextStyle::baseline() const {
    return (lineStep() - size * kLineHeight) / 2 + size * kBaseline;
}

void TextBlock::decode(const std::string& text, const TextStyle& style) {
    letters.clear();
    const auto* at = reinterpret_cast<const unsigned char*>(text.data());
    const auto* end = at + text.size();
    char32_t base = 0;        // the letter that marks belong to
    bool aboveVowel = false;  // a vowel sign stands on it
    while (at != end) {
        const char32_t point = next(at, end);
        if (point == kNone) continue;
        const Font::Glyph* glyph = &style.font->glyph(point);
        if (!glyph->visible && point != '\n') continue;
        if (isThai(point)) {
            if (isThaiMark(point)) {
                const auto* peek = at;
                const bool beforeAm = peek != end && next(peek, end) == 0x0E33;  // it brings its own ring
                const Font::Glyph& variant =
                    style.font->glyph(thaiVariant(point, base, aboveVowel || beforeAm));
                if (variant.index && variant.face == glyph->face) glyph = &variant;
                aboveVowel = aboveVowel || isUpperVowel(point);
            } else {
                base = point;
                aboveVowel = false;
            }
        }
        // Whole points keep the letters sharp, and every machine measures the same. Letters are drawn closer
        // to suit the wide cells of kanji; narrow ones would collide and take half of it.
        float advance = std::round(glyph->advance * style.size);
        if (advance > 0 && style.kerning != 0) {
            const bool half = style.kerning < 0 && !isIdeographic(point);
            advance = std::max(
                0.0f, std::round(glyph->advance * style.size + (half ? style.kerning / 2 : style.kerning)));
        }
        letters.push_back({glyph, point, advance});
    }
}

bool TextBlock::mayBreakBefore(std::size_t index) const {
    const char32_t before = letters[index - 1].point, after = letters[index].point;
    if (before == ' ' || before == 0x3000) return after != ' ';
    if (after == ' ') return false;
    if (before == '-' && after > '9') return true;
    const bool free = isIdeographic(before) || isIdeographic(after) || (isThai(before) && isThai(after));
    return free && !mayNotStart(after) && !mayNotEnd(before);
}

std::size_t TextBlock::endOfWord(std::size_t from) const {
    std::size_t end = from + 1;
    while (end < letters.size() && letters[end].point != '\n' && letters[end].point != ' ' &&
           !mayBreakBefore(end))
        ++end;
    return end;
}

void TextBlock::addLine(std::size_t first, std::size_t end, bool wrapped, float kerning) {
    while (wrapped && end > first && letters[end - 1].point == ' ') --end;
    float width = 0;
    for (std::size_t i = first; i < end; ++i) width += letters[i].advance;
    if (end > first) width = std::max(0.0f, width - std::round(kerning));
    lines.push_back({first, end, width});
}

void TextBlock::lay(const std::string& text, const TextStyle& style, float width) {
    decode(text, style);
    lines.clear();
    if (letters.empty()) return;
    std::size_t lineStart = 0, breakAt = 0;
    float reached = 0, room = width;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        if (letter.point == '\n') {
            addLine(lineStart, i, false, style.kerning);
            lineStart = breakAt = i + 1;
            reached = 0;
            room = width;
            continue;
        }
        if (width > 0 && i > lineStart) {
            if (mayBreakBefore(i)) {
                breakAt = i;
                room = width;
            }
            if (reached + letter.advance > room && letter.point != ' ') {
                if (breakAt == lineStart) {
                    // One long word.
                    float whole = reached;
                    for (std::size_t j = i, end = endOfWord(i); j < end; ++j) whole += letters[j].advance;
                    if (whole <= width * kOverhang)
                        room = whole;
                    else
                        breakAt = isThaiMark(letter.point) ? lineStart : i;
                }
                if (breakAt > lineStart) {
                    addLine(lineStart, breakAt, true, style.kerning);
                    lineStart = breakAt;
                    i = breakAt - 1;
                    reached = 0;
                    room = width;
                    continue;
                }
            }
        }
        reached += letter.advance;
    }
    addLine(lineStart, letters.size(), false, style.kerning);
}

float TextBlock::getWidth() const {
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return widest;
}

}  // namespace engine

// The markup of MultiColorLabel. Every text has some reading; what texts rely on stands in the header.
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"

#include <algorithm>
#include <cstdlib>

namespace Quorvane {
namespace {

constexpr auto npos = std::string::npos;
// Applied before the cast to int in `parse`, since a float beyond the range of int has no defined
// conversion.
constexpr float kWidestOutline = 100;

// In a piece in lower case.
std::string attributeOf(const std::string& piece, const std::string& name) {
    const std::size_t tag = piece.find('<');
    if (tag == npos) return "";
    const std::size_t at = piece.find(name, tag), behind = at + name.size();
    if (at == npos || at > piece.find('>', tag) || behind >= piece.size()) return "";
    const char before = piece[at - 1], after = piece[behind];
    // For `size` in `outline_size="3"` the character before is '_', so the result is empty and not
    // the outline's 3.
    if (before != ' ' && before != '"' && before != '\'') return "";
    if (after != '=' && after != ' ') return "";
    const std::size_t open = piece.find_first_of("\"'", piece.find('=', behind));
    if (open == npos) return "";
    // The value ends at a quote of the kind that opened it, so the other kind may stand inside.
    // Without one it runs to the end of the piece.
    const std::size_t close = std::min(piece.find(piece[open], open + 1), piece.size());
    return piece.substr(open + 1, close - open - 1);
}

}  // namespace

// Closing tags are stepped over, so a stray one doesn't open an element, while a '<' as the last
// character does.
std::size_t MultiColorLabel::findTagStart(const std::string& text, std::size_t from) {
    std::size_t at = text.find('<', from);
    while (at != npos && at + 1 < text.size() && text[at + 1] == '/') at = text.find('<', at + 1);
    return at;
}

// An element ends at the nearer of `/>` and the '>' of the next closing tag, whatever its name. In
// `<b>3</b>` the closing tag begins at 4 and its '>' is at 7, so the result is 8. With neither,
// the element takes the rest of the text.
std::size_t MultiColorLabel::findTagEnd(const std::string& text, std::size_t from) {
    const std::size_t closed = text.find("/>", from), closing = text.find("</", from);
    const std::size_t end =
        std::min(closed == npos ? npos : closed + 1, closing == npos ? npos : text.find('>', closing));
    return end == npos ? text.size() : end + 1;
}

std::vector<std::string> MultiColorLabel::separate(const std::string& text) {
    std::vector<std::string> pieces;
    std::size_t done = 0;
    // `findTagEnd` returns a position behind the tag's start, so each round moves on. `Use
    // <b>3</b> keys` gives three pieces, and two elements side by side have no empty piece between
    // them.
    for (std::size_t tag; (tag = findTagStart(text, done)) != npos;) {
        if (tag > done) pieces.push_back(text.substr(done, tag - done));
        done = findTagEnd(text, tag);
        pieces.push_back(text.substr(tag, done - tag));
    }
    if (done < text.size()) pieces.push_back(text.substr(done));
    return pieces;
}

std::vector<std::string> MultiColorLabel::separate(const std::string& text, char separator) {
    return text::split(text, {&separator, 1});
}

std::string MultiColorLabel::withoutMarkup(std::string text) {
    // Both brackets have to go: without '<' no element starts, but `getValue` would still cut
    // `a>b` down to `b`.
    StringUtil::replace(text, "<", "＜");
    StringUtil::replace(text, ">", "＞");
    return text;
}

// Also of what is between two elements: there, too, only what follows the first ">" shows.
std::string MultiColorLabel::getValue(const std::string& piece) {
    const std::size_t opened = piece.find('>');
    if (opened == npos) return piece;
    // Without a closing tag the count is huge and `substr` stops at the end. For a picture's
    // element the '>' comes last, so its text is empty.
    return piece.substr(opened + 1, piece.find("</", opened + 1) - opened - 1);
}

// In lower case, so pictures need such names. Only the first place where the name occurs counts: `color`
// before `outline_color`.
std::string MultiColorLabel::getAttribute(const std::string& piece, const std::string& name) {
    return attributeOf(StringUtil::toLower(piece), StringUtil::toLower(name));
}

float MultiColorLabel::toSize(const std::string& value, float otherwise) {
    const float size = StringUtil::toFloat(value);
    return size > 0 ? size : otherwise;
}

engine::Color3B MultiColorLabel::toColor(const std::string& value, const engine::Color3B& otherwise) {
    return Colors::toColor(value, otherwise);
}

std::string MultiColorLabel::colorFromName(const std::string& name) {
    return Colors::colorFromName(name);
}

std::vector<AttributedString> MultiColorLabel::parse(const std::string& text) const {
    std::vector<AttributedString> runs;
    for (const std::string& piece : separate(text)) {
        AttributedString run{
            getValue(piece), defaultColor, defaultSize, {outlineColor.r, outlineColor.g, outlineColor.b, 255},
            outlineWidth,    "",           false};
        if (piece.find('<') != npos) {
            // Attributes are read from a copy in lower case; the text to show was taken from the
            // piece itself and keeps its capitals.
            const std::string tag = StringUtil::toLower(piece);
            run.color = toColor(attributeOf(tag, "color"), run.color);
            run.size = toSize(attributeOf(tag, "size"), run.size);
            const engine::Color3B rim(outlineColor.r, outlineColor.g, outlineColor.b);
            run.outlineColor = engine::Color4B(toColor(attributeOf(tag, "outline_color"), rim));
            const float width = toSize(attributeOf(tag, "outline_size"), static_cast<float>(outlineWidth));
            // Without `outline_size` the label's default of -1 passes through and means no
            // outline, even if the tag names an outline colour. A width of 250 becomes 100, and
            // 0.5 becomes 0, which is none too.
            run.outlineWidth = static_cast<int>(std::min(width, kWidestOutline));
            run.source = attributeOf(tag, "src");
            run.atlas = attributeOf(tag, "atlas") == "true";
        }
        runs.push_back(std::move(run));
    }
    return runs;
}

std::vector<std::vector<AttributedString>> MultiColorLabel::splitLines(std::vector<AttributedString> runs) {
    std::vector<std::vector<AttributedString>> lines(1);
    for (AttributedString& run : runs) {
        std::vector<std::string> parts = separate(run.text, '\n');
        for (std::size_t i = 0; i < parts.size(); ++i) {
            if (i > 0) lines.emplace_back();
            // Each part but the last gets a copy of the run, so the looks go on over a break: a
            // red "a", line feed, "b" leaves a red run on both lines.
            lines.back().push_back(i + 1 < parts.size() ? run : std::move(run));
            lines.back().back().text = std::move(parts[i]);
        }
    }
    return lines;
}

}  // namespace Quorvane

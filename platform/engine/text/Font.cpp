/*
 * Finds a font by name or file and looks up letters in it. A font is a row of faces asked in
 * order, so a letter missing in the first is taken from a later one. Names lead to one of two
 * shared system fonts, while files get a font of their own with the system faces behind them.
 */
#include "platform/engine/text/Font.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/text/FontFace.h"
#include "platform/engine/text/SystemFonts.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>

namespace engine {
namespace {

bool looksLikeFile(const std::string& name) {
    return name.find_first_of("./") != std::string::npos;
}

// "Arial-BoldMT", "Helvetica bold": the only trait that the installed fonts can follow.
bool soundsBold(std::string name) {
    // `tolower` is undefined for negative values, hence the unsigned char for bytes above 127.
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return name.find("bold") != std::string::npos;
}

// Marks that steer other letters, and what a text may carry from elsewhere.
bool isInvisible(char32_t point) {
    return point < 0x20 || (point >= 0x7F && point < 0xA0) || (point >= 0x200B && point <= 0x200F) ||
           point == 0x2028 || point == 0x2029 || point == 0x2060 || point == 0xFEFF ||
           (point >= 0xFE00 && point <= 0xFE0F);
}

}  // namespace

Font::Font(std::vector<std::string> files) {
    for (const std::string& file : files) faces.push_back(FontFace::get(file));
    // `look` relies on `faces.front()`, so the list must never be empty.
    if (faces.empty()) faces.push_back(FontFace::get(""));
}

Font& Font::find(const std::string& nameOrFile) {
    // These are never deleted, so the references handed out hold to the end of the process.
    static auto* regular = new Font(systemFontFiles(false));
    static auto* bold = new Font(systemFontFiles(true));
    static auto* byFile = new std::unordered_map<std::string, std::unique_ptr<Font>>;
    if (looksLikeFile(nameOrFile)) {
        const std::string path = Files::fullPath(nameOrFile);
        // The full path is the key: two names that resolve to the same file share one font.
        auto known = byFile->find(path);
        if (known != byFile->end()) return *known->second;
        // A file without a glyph for the space counts as unusable, and the name then chooses
        // between the system fonts.
        if (Files::exists(path) && FontFace::get(path)->indexOf(' ')) {
            std::vector<std::string> files = systemFontFiles(false);
            files.insert(files.begin(), path);
            return *byFile->emplace(path, std::unique_ptr<Font>(new Font(files))).first->second;
        }
    }
    return soundsBold(nameOrFile) ? *bold : *regular;
}

const Font::Glyph& Font::look(char32_t point) {
    // U+4E2D lies on page 0x4E in slot 0x2D; only pages that are asked for get built.
    std::unique_ptr<Page>& page = pages[point >> 8];
    if (!page) page = std::make_unique<Page>();
    Glyph& glyph = (*page)[point & 255];
    // Stays in place when no face knows the letter.
    glyph.face = faces.front();
    glyph.visible = !isInvisible(point);
    if (!glyph.visible) return glyph;
    for (FontFace* face : faces) {
        if (std::uint32_t index = face->indexOf(point)) {
            glyph.face = face;
            glyph.index = index;
            break;
        }
    }
    // Index 0 is the face's own sign for a letter it doesn't know.
    glyph.advance = glyph.face->advanceOf(glyph.index);
    return glyph;
}

}  // namespace engine

/*
 * Keeps sprite frames by name for the whole program and fills itself from sheet lists. Loading a
 * sheet turns its list into named rectangles, finds the picture and adds the names that are not
 * there yet. The set of loaded sheets makes a repeated load return early, so whatever removes
 * frames must also clear it, or the sheet could not bring them back.
 */
#include "platform/engine/drawing/SpriteFrameCache.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/TextureCache.h"

#include <cstdlib>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace {

struct NamedRect {
    std::string name;
    Rect rect;
};

// "seq_%05d.png" and 7 give "seq_00007.png". The pattern comes from a file, so printf never sees it.
std::string numberedName(const std::string& pattern, int number) {
    std::size_t start = pattern.find('%'), end = pattern.find('d', start);
    // A pattern without a number gives the same name to its whole run, of which the loader then
    // keeps only the first frame.
    if (start == std::string::npos || end == std::string::npos) return pattern;
    std::string digits = std::to_string(number);
    // atoi stops at the letter, so "%05d" gives 5 and "%d" gives 0, which means no padding. The
    // limits keep a negative width from becoming a huge size and a large one from making endless
    // names.
    auto width = static_cast<std::size_t>(std::min(20, std::max(0, std::atoi(pattern.c_str() + start + 1))));
    if (digits.size() < width) digits.insert(0, width - digits.size(), '0');
    return pattern.substr(0, start) + digits + pattern.substr(end + 1);
}

// The frames of a sheet: single ones by name, and runs of equal ones laid out in rows from the upper left
// corner.
std::vector<NamedRect> framesOf(const ValueMap& sheet, const std::string& file) {
    std::vector<NamedRect> frames;
    for (const auto& [name, value] : lookup(sheet, "frames").asMap()) {
        const ValueVector& r = value.asVector();
        // A malformed entry costs only itself; the rest of the sheet is still read.
        if (r.size() != 4) {
            log(LogPriority::warning, "SpriteFrameCache", "%s: frame %s needs [x, y, w, h]", file.c_str(),
                name.c_str());
            continue;
        }
        frames.push_back({name, Rect(r[0].asFloat(), r[1].asFloat(), r[2].asFloat(), r[3].asFloat())});
    }
    for (const Value& value : lookup(sheet, "runs").asVector()) {
        const ValueVector& run = value.asVector();
        // The length is tested first because the other tests index into the run. Columns must be
        // positive since the loop divides by them, and the upper limit keeps a wrong count from
        // filling memory. A count of zero or less passes and adds nothing.
        if (run.size() != 6 || run[3].asInt() <= 0 || run[2].asInt() > 10000) {
            log(LogPriority::warning, "SpriteFrameCache",
                "%s: a run needs [name with %%d, first, count, columns, w, h]", file.c_str());
            continue;
        }
        std::string pattern = run[0].asString();
        int first = run[1].asInt(), count = run[2].asInt(), columns = run[3].asInt();
        float w = run[4].asFloat(), h = run[5].asFloat();
        for (int i = 0; i < count; ++i) {
            // With 4 columns of 32 by 48, entry 6 is in column 2 of row 1, so it starts at (64,
            // 48).
            frames.push_back(
                {numberedName(pattern, first + i),
                 Rect(static_cast<float>(i % columns) * w, static_cast<float>(i / columns) * h, w, h)});
        }
    }
    return frames;
}

std::string folderOf(const std::string& path) {
    // Keeps the slash: "ui/icons.plist" gives "ui/". Without a slash, rfind gives npos, adding 1
    // wraps it to 0, and the folder is empty.
    return path.substr(0, path.rfind('/') + 1);
}

// Beside the sheet; or, when only the list was downloaded, on the search paths under the sheet's name.
std::string textureOf(const ValueMap& sheet, const std::string& name, const std::string& fullPath) {
    std::string file = lookup(sheet, "texture").asString();
    if (file.empty()) {
        // The folder goes first, so that a dot in its name is not taken for the start of the
        // extension: "a/b.c/icons" becomes "icons.png".
        std::string bare = fullPath.substr(folderOf(fullPath).size());
        file = bare.substr(0, bare.rfind('.')) + ".png";
    }
    std::string beside = folderOf(fullPath) + file;
    // The second choice is not checked here; if it is missing too, the loader notices when it gets
    // no texture.
    return Files::exists(beside) ? beside : folderOf(name) + file;
}

}  // namespace

struct SpriteFrameCache::State {
    std::unordered_map<std::string, RefPtr<SpriteFrame>> frames;
    std::unordered_set<std::string> loadedSheets;  // full paths
};

SpriteFrameCache::SpriteFrameCache() : state(new State) {}

SpriteFrameCache* SpriteFrameCache::getInstance() {
    // Made at first use and never destroyed, so code running at exit can still reach it.
    static SpriteFrameCache* instance = new SpriteFrameCache;
    return instance;
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& plist) {
    addSpriteFramesWithFile(plist, "");
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& plist, const std::string& texturePath) {
    std::string path = Files::fullPath(plist);
    // Compared by full path, so different ways of naming the same file count as one sheet.
    if (state->loadedSheets.count(path)) return;
    // A failure is not remembered: once the file has arrived, the same call succeeds.
    if (plist.empty() || !Files::exists(path)) {
        log(LogPriority::warning, "SpriteFrameCache", "no sprite sheet: %s", plist.c_str());
        return;
    }
    const ValueMap sheet = Files::readValueMap(path);
    if (sheet.empty()) return;
    Texture* texture = nullptr;  // loaded when a frame needs it: often all of them are still there
    for (const NamedRect& frame : framesOf(sheet, plist)) {
        // A name already present keeps its frame, so pointers handed out earlier stay valid, and
        // of two sheets with the same name in them the first wins.
        if (state->frames.count(frame.name)) continue;
        if (!texture) {
            // A picture named by the caller goes before the one the sheet would lead to.
            texture = TextureCache::getInstance()->addImage(
                texturePath.empty() ? textureOf(sheet, plist, path) : texturePath);
        }
        // This can only happen at the first absent frame, before anything was added. Returning
        // without marking the sheet lets a later call try again.
        if (!texture) {
            log(LogPriority::warning, "SpriteFrameCache", "%s: its picture is missing", plist.c_str());
            return;
        }
        SpriteFrame* added = SpriteFrame::createWithTexture(texture, frame.rect);
        added->setName(frame.name);
        if (lookup(sheet, "rims").asBool()) texture->addRimmedPart(frame.rect);
        // From here the cache holds a reference, so the frame outlives its autorelease.
        state->frames[frame.name] = added;
    }
    state->loadedSheets.insert(path);
}

void SpriteFrameCache::addSpriteFrame(SpriteFrame* frame, const std::string& name) {
    // Replaces a frame of the same name, unlike loading a sheet. The frame's own name is left
    // alone and may differ from the key.
    if (frame) state->frames[name] = frame;
}

SpriteFrame* SpriteFrameCache::getSpriteFrameByName(const std::string& name) const {
    auto found = state->frames.find(name);
    // The pointer is borrowed: removing or replacing the entry can end the frame's life unless the
    // caller holds a reference.
    return found == state->frames.end() ? nullptr : found->second.get();
}

void SpriteFrameCache::removeSpriteFrameByName(const std::string& name) {
    // An unknown name changes nothing, so the sheets stay marked as loaded.
    if (!state->frames.erase(name)) return;
    // Whichever sheet it came from can bring it back.
    state->loadedSheets.clear();
}

void SpriteFrameCache::removeSpriteFrames() {
    // Sprites that already show one of these frames keep their picture, as they hold the texture
    // themselves and have copied the rectangle.
    state->frames.clear();
    state->loadedSheets.clear();
}

void SpriteFrameCache::removeSpriteFramesFromFile(const std::string& plist) {
    std::string path = Files::fullPath(plist);
    if (Files::exists(path)) {
        const ValueMap sheet = Files::readValueMap(path);
        // The list is read again to learn the names. They are erased wherever their frames came
        // from, even if another sheet or addSpriteFrame() supplied them. When the file is gone no
        // frame is removed.
        for (const NamedRect& frame : framesOf(sheet, plist)) state->frames.erase(frame.name);
    }
    // The frames may have come from another copy of this list, so every copy becomes loadable again.
    state->loadedSheets.clear();
}

}  // namespace engine

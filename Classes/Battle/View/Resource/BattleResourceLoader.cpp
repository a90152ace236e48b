#include "Classes/Battle/View/Resource/BattleResourceLoader.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/text/FontAtlasCache.h"

#include <algorithm>

using engine::TextureCache;

namespace {

using Names = std::vector<std::string>;

const Names kElements{"Fire", "Aqua", "Wood", "Elec", "Heart"};

// "{}" stands for each of the values.
void add(Names& names, const std::string& pattern, const Names& values) {
    const std::size_t place = pattern.find("{}");
    for (const std::string& value : values)
        names.push_back(pattern.substr(0, place) + value + pattern.substr(place + 2));
}

Names fonts() {
    Names names;
    add(names, "asset/images/font/btf_Chain_{}-export.fnt",
        {"Nice", "Good", "Verygood", "Cool", "Great", "Beautiful", "Excellent", "Wonderful", "Fantastic"});
    add(names, "asset/images/font/fnt_Attack{}.fnt", {"None", "Fire", "Wood", "Aqua", "Elec"});
    return names;
}

// With their pictures
Names sheets() {
    Names names{"asset/images/ui/panels.plist", "asset/images/ui/BattleInterface.plist"};
    add(names, "Battle/seq_Break_{}.plist", kElements);
    names.push_back("Battle/seq_Break_Concrete.plist");
    add(names, "asset/images/ui/{}.plist", {"atls_gblstyle_icon", "asset_tw_battle"});
    add(names, "Battle/atls_block_jamming_{}.plist", kElements);
    names.push_back("Battle/panel_GG.plist");
    add(names, "Battle/saq_Break_{}_GG.plist", {"Fire", "Aqua", "Wood", "Elecc", "Heart"});
    add(names, "Battle/panel_hm_{}.plist", {"red", "blue", "green", "yellow", "pink", "bomb"});
    add(names, "asset/images/ui/{}.plist", {"EnemyTrigger/TriggerIcon", "Panel_Jewel"});
    add(names, "Battle/seq_Break_{}_Jewel.plist", kElements);
    names.push_back("asset/images/ui/Panel_dot.plist");
    add(names, "Battle/seq_Break_{}_dot.plist", kElements);
    return names;
}

Names textures() {
    Names names{"asset/images/ui/panels.png"};
    add(names, "Battle/seq_Break_{}.pvr.ccz", kElements);
    names.push_back("Battle/seq_Break_Concrete.pvr.ccz");
    add(names, "Battle/atls_block_jamming_{}.png", kElements);
    add(names, "Battle/panel_hm_{}.png", {"red", "blue", "green", "yellow", "pink", "bomb"});
    add(names, "asset/images/ui/{}.png", {"Panel_Jewel", "Panel_dot"});
    add(names, "Battle/seq_Break_{}_Jewel.png", kElements);
    add(names, "Battle/seq_Break_{}_dot.png", kElements);
    return names;
}

// Downloads may bring what isn't there yet.
void loadFrames() {
    for (const std::string& sheet : sheets()) {
        if (engine::Files::exists(sheet))
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
    }
}

}  // namespace

BattleResourceLoader& BattleResourceLoader::getInstance() {
    static BattleResourceLoader loader;
    return loader;
}

void BattleResourceLoader::startSyncLoad() {
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA4444);
    for (const std::string& font : fonts()) {
        if (engine::Files::exists(font)) engine::FontAtlasCache::getFontAtlasFNT(font);
    }
    loadFrames();
    for (const std::string& texture : textures()) loadTexture(texture);
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA8888);
}

void BattleResourceLoader::startAsyncLoad() {
    for (const char* name : {"ui/battle_footer", "ui/enemy_info", "ui/pack_party_info",
                             "ui/pack_puzzle_crash_chain", "ui/SkillIcon", "battle/stage_transition"}) {
        asyncLoadTexture(std::string("asset/images/") + name + ".png");
    }
}

void BattleResourceLoader::forceLoad() {
    if (loadedTextures.empty()) startSyncLoad();
    Names missing;
    for (const auto& [name, texture] : loadedTextures) {
        if (!texture) missing.push_back(name);
    }
    for (const std::string& name : missing) loadTexture(name);
    loadFrames();  // the title empties their cache when another language is chosen
}

void BattleResourceLoader::forget() {
    for (const auto& [name, texture] : loadedTextures) {
        if (texture) TextureCache::getInstance()->removeTexture(texture);
    }
    loadedTextures.clear();
    pendingTextures.clear();
}

void BattleResourceLoader::loadTexture(const std::string& fileName) {
    engine::RefPtr<engine::Texture>& texture = loadedTextures[fileName];
    if (texture) return;
    if (engine::Files::exists(fileName)) texture = TextureCache::getInstance()->addImage(fileName);
    noLongerPending(fileName);
}

void BattleResourceLoader::asyncLoadTexture(const std::string& fileName) {
    if (loadedTextures[fileName] || !engine::Files::exists(fileName)) return;
    if (std::find(pendingTextures.begin(), pendingTextures.end(), fileName) != pendingTextures.end()) return;
    pendingTextures.push_back(fileName);  // first: what is cached comes inside the call
    TextureCache::getInstance()->addImageAsync(fileName, [this, fileName](engine::Texture* texture) {
        const auto entry = loadedTextures.find(fileName);
        if (entry != loadedTextures.end() && !entry->second) entry->second = texture;
        noLongerPending(fileName);
    });
}

void BattleResourceLoader::noLongerPending(const std::string& fileName) {
    pendingTextures.erase(std::remove(pendingTextures.begin(), pendingTextures.end(), fileName),
                          pendingTextures.end());
}

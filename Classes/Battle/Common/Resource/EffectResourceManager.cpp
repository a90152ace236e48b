#include "Classes/Battle/Common/Resource/EffectResourceManager.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/drawing/TextureCache.h"

#include <algorithm>

namespace {

SkillEffect find(const std::string& id) {
    auto found = skillEffects().find(id);
    return found == skillEffects().end() ? SkillEffect{""} : found->second;
}

engine::Texture* load(const std::string& picture, const std::function<void()>& onLoaded) {
    auto* texture = engine::TextureCache::getInstance()->addImage(
        ImageStore::getFilePathWithCheckDownloaded("Units/" + picture));
    if (onLoaded) onLoaded();
    return texture;
}

}  // namespace

EffectResourceManager* EffectResourceManager::getInstance() {
    static EffectResourceManager instance;
    return &instance;
}

std::string EffectResourceManager::getSkillFileName(std::string id) const {
    std::string file = find(id).file;
    return file.empty() || file.find('/') != std::string::npos ? file : "asset/interface/effect/" + file;
}

bool EffectResourceManager::isDefinedFileName(std::string id) const {
    return *find(id).file != 0;
}

SkillEffectPlace EffectResourceManager::getEffectPlace(std::string id) const {
    return find(id).place;
}

std::vector<std::string> EffectResourceManager::getConnectAnimationIdList(std::string id) const {
    std::vector<std::string> chain = {std::move(id)};
    for (;;) {
        std::string next = find(chain.back()).next;
        if (next.empty() || std::find(chain.begin(), chain.end(), next) != chain.end()) return chain;
        chain.push_back(std::move(next));
    }
}

std::string EffectResourceManager::getLastAnimationId(std::string id) const {
    return getConnectAnimationIdList(std::move(id)).back();
}

engine::Texture* EffectResourceManager::addUnitTumbTexture(int unitId,
                                                           const std::function<void()>& onLoaded) {
    return load(Quorvane::Number::format(unitId, "UnitThumb%04d.png"), onLoaded);
}

engine::Texture* EffectResourceManager::addSkinTumbTexture(int skinId,
                                                           const std::function<void()>& onLoaded) {
    return load(Quorvane::Number::format(skinId, "UnitSkinThumb%d.png"), onLoaded);
}

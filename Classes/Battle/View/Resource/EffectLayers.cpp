// Turns the ids of EffectResourceManager into what plays on the screen.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"

#include <set>

namespace {

bool isMovie(const std::string& file) {
    constexpr std::string_view kMovie = ".lwf";
    return file.size() > kMovie.size() &&
           file.compare(file.size() - kMovie.size(), kMovie.size(), kMovie) == 0;
}

// A movie that was downloaded, but isn't one for this player, isn't fetched again where the application has
// its own.
std::string findMovie(const std::string& file, std::string (*fetch)(const std::string&)) {
    const std::string stored = ImageStore::getLwfPath(file);
    const bool isUnreadable =
        engine::Files::exists(stored) && !Quorvane::ResourceManager::getInstance()->isValidLwf(stored);
    return isUnreadable && engine::Files::exists(file) ? file : fetch(file);
}

}  // namespace

void EffectResourceManager::preloadLwf(const std::string& effectId, Done done) {
    const std::string file = getSkillFileName(effectId);
    if (isMovie(file)) {
        const std::string path = findMovie(file, &ImageStore::getLwfWithImage);
        if (!path.empty() && !Quorvane::ResourceManager::getInstance()->isValidLwf(path))
            return whenDownloaded(path, std::move(done));
    } else if (!file.empty() && engine::Files::exists(file)) {
        // Reading it once loads its pictures.
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(file);
    }
    if (done) done();
}

EffectLayer* EffectResourceManager::createEffectLayer(const std::string& effectId) {
    const std::string file = getSkillFileName(effectId);
    if (file.empty()) return nullptr;
    EffectLayer* effect = nullptr;
    if (isMovie(file)) {
        addEffectTextureCash(effectId, false);
        effect = EffectLayer::create(findMovie(file, &ImageStore::getLwf));
    } else if (engine::Files::exists(file)) {
        effect = EffectLayer::create(file);
    }
    if (!effect) return nullptr;
    const SkillEffect& row = skillEffects().find(effectId)->second;
    effect->connectEffectId = row.next;
    effect->effectPlace = row.place;
    static const std::set<std::string> clipped{"damage_red_wave",    "quenbar_skill",
                                               "over_heal_hesk",     "change_block_blue_wave",
                                               "delay_turn_morvath", "delay_turn_talmuir"};
    effect->isClipped = clipped.count(effectId) > 0;
    return effect;
}

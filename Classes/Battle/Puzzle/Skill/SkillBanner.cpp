/*
 * Puts a layout in the middle of the battle's effect layer and plays a timeline on it while the
 * battle's state is held. A layer from add is already shown; one that was read elsewhere goes
 * through show before play.
 */
#include "Classes/Battle/Puzzle/Skill/SkillBanner.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"

namespace SkillBanner {
namespace {
constexpr int kBannerZ = 1000;
}

UILayer* add(const char* layout, bool inWorld) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    if (!scene || !scene->getEffectLayer()) return nullptr;
    auto* banner = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layout);
    if (banner) show(banner, inWorld);
    return banner;
}

void show(UILayer* banner, bool inWorld) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    if (!scene || !scene->getEffectLayer()) return;
    Vec2 middle = Vec2(scene->getContentSize()) * 0.5f;
    if (const Node* stage = scene->getBattleLayer()) {
        // This point is in the coordinates of the stage's parent, hence the conversion by the
        // parent and not by the stage.
        middle = stage->getPosition() + Vec2(stage->getContentSize()) * 0.5f;
        if (inWorld && stage->getParent()) middle = stage->getParent()->convertToWorldSpace(middle);
    }
    banner->setPosition(middle);
    banner->setRemoveByComplete(true);
    scene->getEffectLayer()->addChild(banner, kBannerZ);
}

void play(UILayer* banner, const std::string& timeline, std::function<void()> done) {
    if (banner && !banner->isRunning()) banner = nullptr;  // it would never end
    // The lock lives in the callback and is let go with it. A null banner goes this way too, so
    // callers can rely on done to end their skill.
    Drelm::Framework::UI::playTimelineThen(
        banner, timeline, [lock = Battle::BattleManager::holdState(), done = std::move(done)] { done(); });
}

}  // namespace SkillBanner

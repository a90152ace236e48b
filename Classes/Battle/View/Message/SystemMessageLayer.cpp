#include "Classes/Battle/View/Message/SystemMessageLayer.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"

#include <algorithm>

namespace Battle {

bool SystemMessageLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size());
    for (UILayer*& place : places) {
        place = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/ui/duv_Raid_Rescure.ccbi");
        if (!place) return true;  // logged
        place->stopAllActions();
        place->setVisible(false);
        place->setTimelineEndCallback([this, place](const std::string&) { ended(place); });
        addChild(place);
    }
    return true;
}

void SystemMessageLayer::entryMessage(int unitId, const std::string& text) {
    auto isFree = [this](UILayer* place) {
        return place && std::find(shown.begin(), shown.end(), place) == shown.end();
    };
    const auto found = std::find_if(places.begin(), places.end(), isFree);
    if (found == places.end()) {
        waiting.push_back({unitId, text});
        return;
    }
    constexpr float kPictureWidth = 768, kHeight = 62;
    UILayer* place = *found;
    for (UILayer* older : shown) older->setPositionY(kHeight);
    shown.push_back(place);
    if (auto* picture = place->GetUIComponentAtAll<Quorvane::QuorSprite>("cutin_unit")) {
        picture->setVisible(unitId > 0);
        if (unitId > 0) picture->showInWidth(ImageStore::getUnitCutinImage(unitId), kPictureWidth);
    }
    place->setShown("system_message_sprite", false);
    place->setText("m_pOtherLabel", text);
    place->setPositionY(0);
    place->setVisible(true);
    place->playTimeline("Notice_Other");
    updateSystemMessageTab();
}

// The next one comes in the next frame: this one's layout is still at work.
void SystemMessageLayer::ended(UILayer* place) {
    shown.erase(std::remove(shown.begin(), shown.end(), place), shown.end());
    place->setVisible(false);
    updateSystemMessageTab();
    runAction(engine::CallFunc::create([this] { popMessage(); }));
}

void SystemMessageLayer::popMessage() {
    if (waiting.empty()) return;
    const Notice next = waiting.front();
    waiting.pop_front();
    entryMessage(next.unitId, next.text);
}

void SystemMessageLayer::updateSystemMessageTab() {
    if (!shown.empty()) shown.front()->setShown("system_message_sprite", true);
}

}  // namespace Battle

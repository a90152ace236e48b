#include "Classes/Battle/View/Message/StoryLogLayer.h"

#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Message/LogList.h"
#include "Classes/models/Story/StoryModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/event/Touch.h"

namespace Battle {

bool StoryLogLayer::init() {
    if (!initWithColor(engine::Color4B(0, 0, 0, 165))) return false;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    list = LogList::create(getContentSize(), 35, true);
    list->setPositionY(getContentSize().width * 0.2f);
    addChild(list);
    using Drelm::Framework::UI::UILayer;
    auto* closer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_BattleDialogPart_btn_close.ccbi");
    if (!closer) return true;
    addChild(closer);
    closer->AddInputDelegate("btn_close", this);
    if (Node* button = closer->GetUIComponentAtAll("btn_close")) {
        button->setPositionY(button->getPositionY() + Quorvane::Internal::DeviceWrapper::getMarginBottom());
    }
    return true;
}

void StoryLogLayer::updateLogMessages(StoryModel* story, int index) {
    std::vector<LogList::Entry> told;
    for (const StoryModel::StorySerifModel* line : story->getStorySerifs()) {
        if (static_cast<int>(told.size()) > index) break;
        const bool isThought = line->getFrame() == "monologue";
        told.push_back({GameUtility::parsePlayerInformations(line->getSerif()),
                        isThought ? "" : line->getCharacterName()});
    }
    list->show(told);
}

void StoryLogLayer::onTouchEnded(Touch* touch, Event*) {
    constexpr float kBottom = 0.15f;  // of the screen
    if (touch->getStartLocation().y < getContentSize().height * kBottom) removeFromParent();
}

// The button that is told of the tap is its own.
void StoryLogLayer::OnTouchEnded(Touch*, Node*) {
    runAction(engine::RemoveSelf::create());
}

}  // namespace Battle

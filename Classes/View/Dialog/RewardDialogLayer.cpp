#include "Classes/View/Dialog/RewardDialogLayer.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Quorvane::Localized;

namespace {

// "" for what has no name: the layout's own title stays.
std::string nameOf(const GiftItemModel& reward) {
    static constexpr std::pair<GiftType, const char*> kNames[] = {
        {GiftType::Polygon, "POLYGON"}, {GiftType::Bit, "BIT"},     {GiftType::Link, "LINK"},
        {GiftType::Ghost, "GHOST"},     {GiftType::Title, "TITLE"},
    };
    if (reward.getUnit()) return reward.getUnit()->getName();
    if (reward.getItem()) return reward.getItem()->getName();
    for (const auto& [type, key] : kNames) {
        if (type == reward.getType()) return Localized::textOf("RewardDialogLayer", key);
    }
    return "";
}

}  // namespace

RewardDialogLayer* RewardDialogLayer::show(GiftItemModel* reward, std::function<void()> onClosed) {
    auto* dialog = engine::make<RewardDialogLayer>(reward, std::move(onClosed));
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(dialog);
    else if (Scene* running = engine::Director::getInstance()->getRunningScene())
        running->addChild(dialog);
    return dialog;
}

bool RewardDialogLayer::init(GiftItemModel* reward, std::function<void()> onClosed) {
    if (!Layer::init()) return false;
    closeCallback = std::move(onClosed);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/VeskenDialog.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->AddInputDelegate("btn_close", this);
    showRewardPicture(*reward, layout->GetUIComponent<engine::Sprite>("icon"),
                      layout->GetUIComponent<Thumbnail>("thumb"), StackCount::Shown);
    const std::string name = nameOf(*reward);
    if (!name.empty())
        layout->setText("title", name + Quorvane::Number::format(reward->getQuantity(), " x %d"));
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(touches, this);
    layout->playTimeline("Open");
    return true;
}

void RewardDialogLayer::OnTouchEnded(Touch*, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "btn_close") close();
}

void RewardDialogLayer::onKeyReleased(engine::KeyCode, Event*) {
    if (!isClosing) return close();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

void RewardDialogLayer::close() {
    if (std::exchange(isClosing, true)) return;
    Drelm::Framework::UI::playTimelineThen(layout, "Close", engine::whileAlive(this, [this] { closed(); }));
}

void RewardDialogLayer::closed() {
    const RefPtr<RewardDialogLayer> kept = this;
    if (closeCallback) closeCallback();
    if (auto* scene = dynamic_cast<MainScene*>(getParent()))
        scene->closeModal(this);
    else
        removeFromParent();
}

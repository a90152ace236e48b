#include "Classes/View/Login/ScratchRewardDialogLayer.h"

#include "Classes/View/Dialog/RewardDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Home/ScratchModel.h"
#include "Classes/models/Resource/ImageStore.h"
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

#include <cstdlib>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Boxes = ScratchDialogLayer::ScratchRewardDialogLayer;

namespace {

constexpr int kBoxes = 5;
constexpr char kButton[] = "btn_box";

}  // namespace

Boxes* Boxes::showDialog(GiftItemModel* reward, const Completion& done) {
    auto* dialog = engine::make<ScratchRewardDialogLayer>(reward, done);
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(dialog);
    else if (Scene* running = engine::Director::getInstance()->getRunningScene())
        running->addChild(dialog);
    return dialog;
}

bool Boxes::init(GiftItemModel* drawn, const Completion& done) {
    if (!Layer::init()) return false;
    reward = drawn;
    completion = done;
    addChild(engine::ColorLayer::create(engine::Color4B(255, 255, 255, 204)));
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Common_UI_Dialog_scratchbonus02.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    addChild(layout);
    const ScratchModel* card = ScratchModel::createFromDate();  // its time may just have ended
    for (int number = 1; number <= kBoxes; ++number) {
        layout->AddInputDelegate(Number::format(number, "btn_box%d"), this);
        if (!card) continue;
        const std::string picture = Number::format(number, card->getButtonImageFileName());
        layout->GetChildLayer(Number::format(number, "box%d"))->setPicture("box", ImageStore::getImage(picture));
    }
    if (card && !card->getTitleImageFileName().empty())
        layout->setPicture("title", ImageStore::getImage(card->getTitleImageFileName()));
    layout->AddInputDelegate("btn_close", this);
    layout->setShown("btn_close", false);
    layout->setShown("next_countdown", false);
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void Boxes::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "btn_close") return close();
    if (name.find(kButton) == 0) pick(std::atoi(name.c_str() + sizeof kButton - 1));
}

void Boxes::onKeyReleased(engine::KeyCode, Event*) {
    if (canClose) return close();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

void Boxes::pick(int number) {
    if (std::exchange(isPicked, true)) return;
    UILayer* box = layout->GetChildLayer(Number::format(number, "box%d"));
    showRewardPicture(*reward, box->GetUIComponent<engine::Sprite>("icon"), box->GetUIComponent<Thumbnail>("thumb"),
                      StackCount::Shown);
    Drelm::Framework::UI::playTimelineThen(box, "item_rare", engine::whileAlive(this, [this] { revealed(); }));
}

void Boxes::revealed() {
    constexpr float kInterval = 0.1f;
    const std::function<void()> seen = engine::whileAlive(this, [this] {
        canClose = true;
        layout->setShown("btn_close", true);
    });
    if (!RewardDialogLayer::show(reward, seen)) seen();
    schedule([this](float) { countDown(); }, kInterval, "ScratchDialogLayer::ScratchRewardDialogLayer::countDown");
}

void Boxes::countDown() {
    const int seconds = static_cast<int>(nextDraw().getTimeSpanIn(Quorvane::TimeUnits::Seconds));
    layout->setShown("next_countdown", seconds > 0);
    layout->setText("next_countdown", Number::format(seconds / 3600, seconds / 60 % 60, seconds % 60,
                                                     Quorvane::Localized::textOf("ScratchDialogLayer", "NEXT_DRAW")));
}

void Boxes::close() {
    const RefPtr<ScratchRewardDialogLayer> kept = this;
    if (const Completion done = std::exchange(completion, nullptr)) done();
    if (auto* scene = dynamic_cast<MainScene*>(getParent()))
        scene->closeModal(this);
    else
        removeFromParent();
}

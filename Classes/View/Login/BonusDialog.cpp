#include "Classes/View/Login/BonusDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Drelm::Framework::UI::UILayer;

bool BonusDialog::init(Completion done) {
    if (!Layer::init()) return false;
    completion = std::move(done);
    addChild(engine::ColorLayer::create(engine::Color4B(255, 255, 255, 204)));
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    touches->onTouchEnded = [this](Touch*, Event*) { tapped(); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void BonusDialog::appear() {
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(this);
    else if (Scene* running = engine::Director::getInstance()->getRunningScene())
        running->addChild(this);
    updateState();
}

UILayer* BonusDialog::addLayout(const std::string& file) {
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (layout) addChild(layout);
    return layout;
}

void BonusDialog::playThenGoOn(UILayer* layout, const char* timeline) {
    Drelm::Framework::UI::playTimelineThen(layout, timeline, engine::whileAlive(this, [this] { updateState(); }));
}

void BonusDialog::tapped() {
    if (std::exchange(waitingForTap, false)) updateState();
}

void BonusDialog::onKeyReleased(engine::KeyCode, Event*) {
    if (waitingForTap) return tapped();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

void BonusDialog::finish() {
    const RefPtr<BonusDialog> kept = this;
    if (const Completion done = std::exchange(completion, nullptr)) done();
    if (auto* scene = dynamic_cast<MainScene*>(getParent()))
        scene->closeModal(this);
    else
        removeFromParent();
}

std::string BonusDialog::titleOf(const Vector<LoginBonusModel*>& bonuses, std::size_t index) {
    const bool hasMore = index + 1 < bonuses.size() && bonuses[index + 1]->getDay() == bonuses[index]->getDay();
    return Formatter::getGiftTitleFrom(bonuses[index], hasMore);
}

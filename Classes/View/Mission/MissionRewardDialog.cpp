#include "Classes/View/Mission/MissionRewardDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;

MissionRewardDialog* MissionRewardDialog::show(Node* screen, const std::string& layoutFile, MissionModel* mission,
                                               std::function<void()> closed) {
    auto* dialog = engine::make<MissionRewardDialog>(layoutFile, mission, std::move(closed));
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene()) {
        scene->showModal(dialog, screen);
    } else {
        engine::Director::getInstance()->getRunningScene()->addChild(dialog);
    }
    return dialog;
}

bool MissionRewardDialog::init(const std::string& layoutFile, MissionModel* mission, std::function<void()> whenClosed) {
    layout = CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    if (!Layer::init() || !layout) return false;
    addChild(layout);
    auto* all = engine::TouchListener::create();
    all->setSwallowTouches(true);
    all->onTouchBegan = [](Touch*, Event*) { return true; };
    engine::Director::getInstance()->getEventDispatcher()->addListener(all, this);
    layout->AddInputDelegate("btn_close", this);
    showMissionReward(mission, layout, "thumb", "icon");
    layout->setText("title", Formatter::getGiftTitleFrom(mission, false));
    layout->setText("description", mission->getMessage());
    closed = std::move(whenClosed);
    touches = TouchInterceptor::hold(this);
    playTimelineThen(layout, "Open", whileAlive(this, [this] { touches = nullptr; }));
    return true;
}

void MissionRewardDialog::OnTouchEnded(Touch*, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "btn_close") close();
}

void MissionRewardDialog::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    if (!TouchInterceptor::isIntercepted()) return close();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

void MissionRewardDialog::close() {
    touches = TouchInterceptor::hold(this);
    playTimelineThen(layout, "Close", whileAlive(this, [this] {
                         RefPtr<Node> kept = this;
                         touches = nullptr;
                         auto tell = std::exchange(closed, nullptr);
                         if (MainScene* scene = MainScene::currentScene()) {
                             scene->closeModal(this);
                         } else {
                             removeFromParent();
                         }
                         if (tell) tell();
                     }));
}

#include "Classes/View/Dialog/LostAnswer.h"

#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <memory>
#include <utility>

using Battle::BattleSceneBase;
using Quorvane::Localized;

namespace {

Node* currentScreen() {
    MainScene* scene = MainScene::currentScene();
    return scene ? scene->getCurrentLayer() : nullptr;
}

bool isAtTitle() {
    return dynamic_cast<TitleView*>(currentScreen());
}

// Who plays with him, or waits in the same room, hears of it at once.
void leadToTitle() {
    const auto restart = [] { restartTitle(); };
    if (BattleSceneBase* battle = BattleSceneBase::getInstance()) return battle->leaveOpen(restart);
    if (auto* room = dynamic_cast<CoopRoomView*>(currentScreen())) room->getKeeper()->disconnect(true);
    restart();
}

// Lives as long as its dialog.
class Question {
public:
    explicit Question(std::function<void()> again) : again(std::move(again)) {}
    ~Question() {
        if (!again) return;
        noLoading.end();
        // In the next frame; the program's end has none.
        if (!isAtTitle()) engine::Director::getInstance()->getScheduler()->post(again);
    }
    void withdraw() {
        again = nullptr;
        noLoading.end();
    }
    Question(const Question&) = delete;
    Question& operator=(const Question&) = delete;

    // What keeps other requests waiting ends with `again`, whichever way the player goes.
    void answer(bool yes) {
        const auto repeat = std::exchange(again, nullptr);
        noLoading.end();
        if (!yes) return leadToTitle();
        if (wasLoading) LoadingLayer::showLoading();
        repeat();
    }

private:
    std::function<void()> again;
    const bool wasLoading = LoadingLayer::isAskedFor();
    LoadingLayer::Suspension noLoading;
};

}  // namespace

bool askForLostAnswer(const std::function<void()>& again) {
    const auto question = std::make_shared<Question>(again);
    DialogLayer* dialog = DialogLayer::showTwoButtonDialog(
        Localized::textOf("ConfirmResumeBattleView", "START_NOT_ANSWERED"),
        Localized::textOf("DialogLayer", "BUTTON_YES"),
        Localized::textOf("TakeoverView", "RESET_ACCOUNT_CLOSE"),
        [question](auto*, auto button) { question->answer(button == DialogLayer::Button1); });
    if (!dialog) {
        question->withdraw();
        return false;
    }
    dialog->setBackKeyEnabled(false);  // it must not lead to the title
    // The screen that waits may block all touches.
    dialog->setFixedPriority(TouchInterceptor::getPriority() - 1);
    if (BattleSceneBase::getInstance()) {
        dialog->setTag(BattleSceneBase::kWindowTag);
        dialog->setLocalZOrder(DialogLayer::zOrder + 1);  // over the notices that come meanwhile
    }
    return true;
}

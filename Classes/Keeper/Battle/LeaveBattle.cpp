// From a battle's end back to the game: the report, the wait for its answer, and the new main scene.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Battle/BattleTree.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Battle/AfterBattle.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"

namespace {

// The report of the battle that has ended last.
struct Report : BattleResultKeeper::SendResultDelegate {
    // Who got a weapon decides about that first.
    void successSendResult() override {
        code = 0;
        if (!hasWeapon) BattleMediator::deleteStashedData();
    }
    void failSendResult(int why) override { code = why; }

    RefPtr<BattleResultKeeper> reporter;
    int code = 0;
    bool isBegun = false, hasWeapon = false;
};

Report& report() {
    static Report last;
    return last;
}

void later(float seconds, std::function<void()> function) {
    engine::Director::getInstance()->getRunningScene()->runAction(engine::Sequence::create(
        engine::DelayTime::create(seconds), engine::CallFunc::create(std::move(function))));
}

}  // namespace

// Stand-in: the result of a total war has a report of its own.
void BattleMediator::beginSendResult(BattleModel* battle) {
    if (battleLeft) return;
    Report& last = report();
    last.isBegun = true;
    last.code = 0;
    last.hasWeapon = battle->GetValue<int>("drop_weapon_id") > 0;
    last.reporter = nullptr;
    BattleInformationModel* information = readBattle(*battle);
    if (!information) {
        engine::log(engine::LogPriority::error, "battle", "Nobody knows the stage of this battle any more");
        return deleteStashedData();
    }
    last.reporter = BattleResultKeeper::create();
    last.reporter->setSendResultDelegate(&last);
    last.reporter->sendResult(information);
}

void BattleMediator::gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop) {
    if (battleLeft) return battleLeft(battle);
    LoadingLayer::showLoading();
    Report& last = report();
    if (!last.isBegun) beginSendResult(battle);
    const auto again = [=] { gotoMain(battle, information, autoLoop); };
    if (last.reporter && last.reporter->getStatus() == Quorvane::KeeperState::Requesting) {
        constexpr float kPatience = 0.2f;
        return later(kPatience, again);
    }
    if (last.code != 0) {
        LoadingLayer::hideLoading();
        AutoPlayModel::resetAutomaticallyLoop();
        return showFailure(last.code, [=] {
            beginSendResult(battle);
            again();
        });
    }
    Quorvane::Download::BackgroundDownloadManager::getInstance()->resume();
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
    MainScene* scene = makeSceneAfterBattle(*battle, last.reporter, autoLoop);
    BackgroundCommunicator::getInstance()->inquireMissions(nullptr, nullptr);
    last.reporter = nullptr;
    last.isBegun = false;
    constexpr float kFadeSeconds = 0.5f;
    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}

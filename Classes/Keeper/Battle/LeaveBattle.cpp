// From a battle's end back to the game: the report, the wait for its answer, and the new main scene.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Turn/BattleResult.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Battle/BattleTree.h"
#include "Classes/Keeper/Battle/PerformanceKeeper.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/View/Battle/AfterBattle.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <iterator>

using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using Quorvane::Internal::DeviceWrapper;

namespace {

// The report of the battle that has ended last.
struct Report : BattleResultKeeper::SendResultDelegate, TotalWarBattleKeeper::ResultDelegate {
    void successResult() override { successSendResult(); }
    void failResult(int code) override { failSendResult(code); }
    void successSendResult() override {
        resultCode = 0;
        // Somebody has to get the weapon first: should the program end before, the backup leads there again.
        if (!BattleResultWeaponView::isNeeded()) BattleMediator::deleteStashedData();
    }
    void failSendResult(int code) override {
        refusals = code == resultCode ? refusals + 1 : 1;
        resultCode = code;
    }

    // The server has read it and will have none of it, however often it is sent.
    bool isHopeless() const {
        constexpr int kConnectionLost[] = {-1, -3, -4, -4000};
        const bool isLost =
            std::count(std::begin(kConnectionLost), std::end(kConnectionLost), resultCode) > 0;
        return !isLost && refusals >= 2;
    }

    bool isUnderWay() const {
        const auto isAsking = [](const Quorvane::KeeperBase* keeper) {
            return keeper && keeper->getStatus() == Quorvane::KeeperState::Requesting;
        };
        return isAsking(battleResultKeeper) || isAsking(totalWarBattleKeeper);
    }

    void letKeepersGo() {
        if (battleResultKeeper) battleResultKeeper->setSendResultDelegate(nullptr);
        if (totalWarBattleKeeper) totalWarBattleKeeper->setResultDelegate(nullptr);
        battleResultKeeper = nullptr;
        totalWarBattleKeeper = nullptr;
    }

    RefPtr<BattleResultKeeper> battleResultKeeper;  // one of the two
    RefPtr<TotalWarBattleKeeper> totalWarBattleKeeper;
    int resultCode = 0, refusals = 0;
    bool isBegun = false;
};

Report& report() {
    static Report last;
    return last;
}

void fadeTo(MainScene* scene) {
    constexpr float kSeconds = 0.5f;
    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kSeconds, scene, engine::Color3B::white));
}

// The host has closed the room: what is left of the battle is in the guest's backup.
bool isGuestLeftAlone(const Battle::Model& battle) {
    return battle.GetValue<int>("mode") != 0 && battle.GetValue<int>("role") == 1 &&
           battle.GetValue<int>("result") == Battle::RoomClosed;
}

void decideOnBackup() {
    MainScene* scene = MainScene::scene(MyPageView::create(MyPageKeeper::create()), true);
    DefaultTransition::pushTo(ConfirmResumeBattleView::create(), false);
    fadeTo(scene);
    Quorvane::Download::BackgroundDownloadManager::getInstance()->resume();
}

void enterMain(const Battle::Model& battle, const FinishedBattle& finished) {
    BattleMediator::sendPerformanceLog(battle);
    CCParticleSystemQuadForCCB::setCutEffectEnabled(false);
    Quorvane::Download::BackgroundDownloadManager::getInstance()->resume();
    // The lists wait for the quests' new state, home for the missions'.
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
    MainScene* scene = makeSceneAfterBattle(battle, finished);
    BackgroundCommunicator::getInstance()->inquireMissions(nullptr, nullptr);
    fadeTo(scene);
}

}  // namespace

void BattleMediator::forgetReport() {
    Report& last = report();
    last.letKeepersGo();
    last.resultCode = last.refusals = 0;
    last.isBegun = false;
}

void BattleMediator::beginSendResult(BattleModel* battle) {
    if (battleLeft) return;
    Report& last = report();
    last.isBegun = true;
    last.letKeepersGo();
    BattleInformationModel* information = createBattleInformationModel(*battle);
    if (!information) {
        engine::log(engine::LogPriority::error, "battle", "Nobody knows the stage of this battle any more");
        last.resultCode = 0;
        return deleteStashedData();
    }
    if (information->getArea()->getType() == QuestType::TotalWar) {
        last.totalWarBattleKeeper = TotalWarBattleKeeper::create(information);
        last.totalWarBattleKeeper->setResultDelegate(&last);
        return last.totalWarBattleKeeper->sendResult(false);
    }
    last.battleResultKeeper = BattleResultKeeper::create();
    last.battleResultKeeper->setSendResultDelegate(&last);
    last.battleResultKeeper->sendResult(information);
}

void BattleMediator::gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop) {
    if (battleLeft) return battleLeft(battle);
    LoadingLayer::showLoading();
    if (isGuestLeftAlone(*battle)) return decideOnBackup();
    Report& last = report();
    if (!last.isBegun) beginSendResult(battle);
    const auto again = [=] { gotoMain(battle, information, autoLoop); };
    if (last.isUnderWay()) {
        constexpr float kPatience = 0.2f;
        engine::Director::getInstance()->getRunningScene()->runAction(
            engine::Sequence::create(engine::DelayTime::create(kPatience), engine::CallFunc::create(again)));
    } else if (last.resultCode == 0) {
        enterMain(*battle, {last.battleResultKeeper, last.totalWarBattleKeeper, information, autoLoop});
        forgetReport();
    } else {
        LoadingLayer::hideLoading();
        AutoPlayModel::resetAutomaticallyLoop();
        showFailure(last.resultCode, [=] {
            // Home: at the next start the server is asked about the backup.
            if (report().isHopeless()) return enterMain(*battle, {});
            beginSendResult(battle);
            again();
        });
    }
}

// The lesson measures what the device can bear.
void BattleMediator::sendPerformanceLog(const BattleModel& battle) {
    const Battle::Model* lesson = partOf(&battle, "TutorialBattleModel");
    engine::ValueVector logs;
    for (const std::string action : {"fever", "skill"}) {
        const float rate = lesson ? lesson->GetValue<float>((action + "_actual_fps").c_str()) : 0;
        if (rate <= 0) continue;
        logs.push_back(engine::ValueMap{{"action", action},
                                        {"os", DeviceWrapper::getOsVersion()},
                                        {"terminal", DeviceWrapper::getUserAgent()},
                                        {"fps", rate},
                                        {"bytes_per_second", engine::Value()}});
    }
    if (!logs.empty()) PerformanceKeeper::create()->sendLogPerformance(std::move(logs));
}

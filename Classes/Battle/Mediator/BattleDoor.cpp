// The ways into a battle and out of it, as far as screens are concerned.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Mediator/BattleReport.h"
#include "Classes/Battle/Mediator/BattleScenes.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Battle/AfterBattle.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using engine::SettingsStore;
using Quorvane::Download::BackgroundDownloadManager;

namespace {

constexpr int kAlone = 0, kCooperative = 1;

// A stage that repeats itself ends that when another one begins.
void endOtherLoop(const BattleInformationModel* battle) {
    const bool isItsStage = battle->getPlayMode() == BattleInformationModel::PlayMode::Solo &&
                            battle->getArea()->getAreaId() == AutoPlayModel::getAreaId() &&
                            battle->getStage()->getStageId() == AutoPlayModel::getStageId();
    if (!isItsStage) AutoPlayModel::resetAutomaticallyLoop();
    if (AutoPlayModel::getAutomaticallyLoop()) return;
    DefragEventModel::deleteAutoPlayDefragResult();
    BattleResultKeeper::deleteAutoPlayTotalResult();
}

void fadeTo(engine::Scene* scene) {
    constexpr float kFadeSeconds = 0.5f;
    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}

// The host has closed the room: what is left of the battle is in the guest's backup.
bool isGuestLeftAlone(const Battle::Model& battle) {
    return battle.GetValue<int>("mode") != kAlone && battle.GetValue<int>("role") == 1 &&
           battle.GetValue<int>("result") == Battle::RoomClosed;
}

void decideOnBackup() {
    MainScene* scene = MainScene::scene(MyPageView::create(MyPageKeeper::create()), true);
    DefaultTransition::pushTo(ConfirmResumeBattleView::create(), false);
    fadeTo(scene);
    BackgroundDownloadManager::getInstance()->resume();
}

void enterMain(const Battle::Model& battle, const FinishedBattle& finished) {
    BattleMediator::sendPerformanceLog(battle);
    CCParticleSystemQuadForCCB::setCutEffectEnabled(false);
    BackgroundDownloadManager::getInstance()->resume();
    // The lists wait for the quests' new state, home for the missions'.
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
    const std::function<void()> putBack = DefaultTransition::holdReserve();
    MainScene* scene = makeSceneAfterBattle(battle, finished);
    putBack();  // a link from the title may have waited for the end of an interrupted battle
    BackgroundCommunicator::getInstance()->inquireMissions(nullptr, nullptr);
    // A lent helper may lead to a store: the login's question for them can have failed.
    if (My::stores().empty()) BackgroundCommunicator::getInstance()->inquireStoreList(nullptr, nullptr);
    fadeTo(scene);
}

// Once the server has answered the last report.
void whenReported(const std::function<void()>& then) {
    constexpr float kPatience = 0.2f;
    if (!BattleReport::last().isUnderWay()) return then();
    engine::Director::getInstance()->getRunningScene()->runAction(
        Sequence::create(DelayTime::create(kPatience), CallFunc::create([then] { whenReported(then); })));
}

void showResult(const Battle::Model& battle, BattleInformationModel* information, bool autoLoop) {
    BattleReport& report = BattleReport::last();
    enterMain(battle, {report.getResult(), report.getTotalWarResult(), information, autoLoop});
    report.forget();
}

}  // namespace

// ---- In ----

Battle::BattleSceneBase* BattleMediator::gotoBattle(BattleInformationModel* information,
                                                    const Progress& progress) {
    endOtherLoop(information);
    const bool isAlone = information->getPlayMode() == BattleInformationModel::PlayMode::Solo;
    const std::uint64_t seed = isAlone ? RandomGenerator::newSeed() : information->getRandomSeed();
    RandomGenerator::initializeAll(seed);
    auto battle = createBattleModel(information, progress);
    battle->SetValue("random_seed", std::to_string(seed));
    if (auto* screen = gotoBattleCore(std::move(battle), information, progress)) return screen;
    constexpr int kWrongAnswer = -3;
    deleteStashedData();
    LoadingLayer::hideLoading();
    showFailure(kWrongAnswer);
    return nullptr;
}

Battle::BattleSceneBase* BattleMediator::gotoBattleCore(std::unique_ptr<Battle::BattleModel> battle,
                                                        BattleInformationModel* information,
                                                        const Progress& progress) {
    const int mode = battle->GetValue<int>("mode");
    BattleBackup::Rows backup = BattleBackup::makeRows(battle->ConvToJsonStr());
    const Battle::Model* area = partOf(battle.get(), "AreaModel");
    RefPtr<engine::Scene> scene = sceneFor(battle.release(), information, progress);
    if (!scene) return nullptr;

    BattleBackup::save(std::move(backup));
    stashedBattleModel = nullptr;
    BattleReport::last().forget();
    BackgroundDownloadManager::getInstance()->pause();
    // A battle that runs faster can't afford them all, nor can a weak device among others.
    const bool isHurried = mode == kCooperative ? Quorvane::MyBase::application()->getIsLowSpec()
                                                : SettingsStore::getFloat("BATTLE_SPEED", 1) > 1;
    CCParticleSystemQuadForCCB::setCutEffectEnabled(isHurried ||
                                                    SettingsStore::getBool("REDUCE_EFFECT", false));
    auto* screen = static_cast<Battle::BattleSceneBase*>(scene->getChildren().front());
    screen->loadResources([scene] { fadeTo(scene); });
    if (mode == kAlone) {
        My::player()->setPreviousChallengeAreaId(area->GetValue<int>("area_id"));
        My::player()->setPreviousChallengeStageId(area->GetValue<int>("stage_id"));
    }
    return screen;
}

Battle::BattleSceneBase* BattleMediator::resumeBattle(std::unique_ptr<Battle::BattleModel> battle) {
    if (!battle) battle = std::move(stashedBattleModel);
    if (!battle) return nullptr;
    RandomGenerator::initializeAll(
        std::strtoull(battle->GetValue<std::string>("random_seed").c_str(), nullptr, 0));
    // After the seeds, which would take their place.
    for (RandomKey key : {RandomKey::Battle, RandomKey::Board, RandomKey::Roulette}) {
        RandomGenerator::getInstance(key)->load();
    }
    battle->setRestart(true);
    return gotoBattleCore(std::move(battle));
}

bool BattleMediator::gotoRestartBattle() {
    auto battle = std::make_shared<std::unique_ptr<Battle::BattleModel>>(loadStashedBattleModel());
    if (!*battle) return false;
    // It must not write another backup on its way out.
    if (auto* running = Battle::BattleManager::getInstance()) running->LockStateTransition();

    auto* between = engine::Scene::create();
    between->addChild(engine::ColorLayer::create(engine::Color4B(255, 255, 255, 255)));
    fadeTo(between);
    between->runAction(
        Sequence::create(DelayTime::create(0.6f), CallFunc::create(&LoadingLayer::showLoading)));
    auto enter = [battle] {
        LoadingLayer::hideLoading();
        Battle::Model* statistic = partOf(battle->get(), "StatisticModel");
        if (!resumeBattle(std::move(*battle))) return;
        if (statistic)
            statistic->SetValue("turn_reset_count", statistic->GetValue<int>("turn_reset_count") + 1);
    };
    between->runAction(Sequence::create(DelayTime::create(1.3f), CallFunc::create(enter)));
    return true;
}

void BattleMediator::resetTurn(std::function<void()> failed) {
    auto restart = [failed = std::move(failed)] {
        if (!gotoRestartBattle()) failed();
    };
    // Under the name of the backup's task it waits for that.
    using Quorvane::ThreadHelper;
    ThreadHelper::getInstance()->run([restart] { ThreadHelper::getInstance()->runInMainThread(restart); },
                                     "BattleSave");
}

void CoopRoomKeeperBase::handOverToBattleScene(Battle::BattleSceneBase* scene) {
    const std::vector<std::string> lost = std::exchange(lostPeers, {});
    auto* common = dynamic_cast<Battle::MultiBattleSceneBase*>(scene);
    if (!common) return;
    common->setupRTC();
    if (!common->isConnected()) return common->onDisconnectEvent(0);
    for (const std::string& peerId : lost) common->notifyPeerDisconnected(peerId);
}

// ---- Out ----

void BattleMediator::gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop) {
    if (battleLeft) return battleLeft(battle);
    LoadingLayer::showLoading();
    if (isGuestLeftAlone(*battle)) return decideOnBackup();
    if (!BattleReport::last().isBegun()) beginSendResult(battle);
    whenReported([=] {
        BattleReport& report = BattleReport::last();
        if (report.getCode() == 0) return showResult(*battle, information, autoLoop);
        LoadingLayer::hideLoading();
        AutoPlayModel::resetAutomaticallyLoop();
        showFailure(report.getCode(), [=] {
            // Home: at the next start the server is asked about the backup.
            if (BattleReport::last().isHopeless()) return enterMain(*battle, {});
            beginSendResult(battle);
            gotoMain(battle, information, autoLoop);
        });
    });
}

void BattleMediator::reportVictory(std::unique_ptr<Battle::BattleModel> battle, bool isBooked,
                                   const std::function<void(int code)>& failed) {
    const std::shared_ptr<Battle::BattleModel> won = std::move(battle);
    won->SetValue("return_count", won->GetValue<int>("return_count") + 1);  // its result leads home
    LoadingLayer::showLoading();
    BattleReport::last().send(*won, isBooked);
    whenReported([won, failed] {
        const int code = BattleReport::last().getCode();
        if (code == 0) return showResult(*won, nullptr, false);
        LoadingLayer::hideLoading();
        failed(code);
    });
}

#include "Classes/Keeper/Battle/BattleMediator.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/Scene/TutorialBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialExamBattleScene.h"
#include "Classes/Battle/View/Scene/TutorialWeaponBattleScene.h"
#include "Classes/Keeper/Battle/BattleKeeper.h"
#include "Classes/Keeper/Battle/BattleTree.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>

using Battle::SoloBattleScene;
using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using engine::SettingsStore;

namespace {

constexpr int kCooperative = 1, kContinuedAlone = 2;
constexpr float kFadeSeconds = 0.5f;

std::string storedBattle() {
    return TemporaryStoreModel::getStringForKey(BattleBackup::kBattleKey, "");
}

// The others have gone on: their units stay, and nobody else plays them.
void playOnAlone(Battle::BattleModel& battle) {
    battle.SetValue("mode", kContinuedAlone);
    const Battle::Model* party = partOf(&battle, "PartyModel");
    for (Battle::Model* unit : partsOf(party, "UnitModel")) {
        if (unit->GetValue<int>("owner_player_id") != My::player()->getId())
            unit->SetValue("owner_peer_id", std::string());
    }
}

std::uint32_t secondsNow() {
    return static_cast<std::uint32_t>(engine::systemTime() / 1000000);
}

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

// The first battles of a newcomer have scenes of their own.
engine::Scene* sceneFor(Battle::BattleModel* battle) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return Battle::TutorialWeaponBattleScene::scene(battle);
    if (My::player()->getTutorialProgress() > TutorialStep::NameMissing)
        return Battle::TutorialExamBattleScene::scene(battle);
    if (!My::player()->isTutorialBattleCompleted()) return Battle::TutorialBattleScene::scene(battle);
    return SoloBattleScene::scene(battle);
}

void fadeTo(engine::Scene* scene) {
    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(kFadeSeconds, scene, engine::Color3B::white));
}

}  // namespace

std::unique_ptr<Battle::BattleModel> BattleMediator::stashedBattleModel;

Battle::BattleSceneBase* BattleMediator::gotoBattle(BattleInformationModel* information,
                                                    const Progress& progress) {
    endOtherLoop(information);
    const bool isAlone = information->getPlayMode() == BattleInformationModel::PlayMode::Solo;
    const std::uint64_t seed = isAlone ? secondsNow() : information->getRandomSeed();
    RandomGenerator::initializeAll(seed);
    auto battle = createBattleModel(information, progress);
    battle->SetValue("random_seed", std::to_string(seed));
    if (auto* screen = gotoBattleCore(std::move(battle))) return screen;
    constexpr int kWrongAnswer = -3;
    deleteStashedData();
    LoadingLayer::hideLoading();
    showFailure(kWrongAnswer);
    return nullptr;
}

Battle::BattleSceneBase* BattleMediator::gotoBattleCore(std::unique_ptr<Battle::BattleModel> battle) {
    const int mode = battle->GetValue<int>("mode");
    if (mode == kCooperative) {
        engine::log(engine::LogPriority::error, "battle", "There are no common battles yet");
        return nullptr;
    }
    BattleBackup::Rows backup = BattleBackup::makeRows(battle->ConvToJsonStr());
    const Battle::Model* area = partOf(battle.get(), "AreaModel");
    RefPtr<engine::Scene> scene = sceneFor(battle.release());
    if (!scene) return nullptr;

    BattleBackup::save(std::move(backup));
    stashedBattleModel = nullptr;
    forgetReport();
    Quorvane::Download::BackgroundDownloadManager::getInstance()->pause();
    // A battle that runs faster can't afford them all.
    CCParticleSystemQuadForCCB::setCutEffectEnabled(SettingsStore::getBool("REDUCE_EFFECT", false) ||
                                                    SettingsStore::getFloat("BATTLE_SPEED", 1) > 1);
    auto* screen = static_cast<SoloBattleScene*>(scene->getChildren().front());
    screen->loadResources([scene] { fadeTo(scene); });
    if (mode == 0) {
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

// ---- The backup ----

void BattleMediator::stashBattleData(BattleInformationModel* information) {
    BattleKeeper::forgetReportedDamage();
    BattleBackup::saveNow(BattleBackup::makeRows(createBattleModel(information, nullptr)->ConvToJsonStr()));
    stashedBattleModel = nullptr;
}

bool BattleMediator::hasStashedData() {
    return !storedBattle().empty();
}

bool BattleMediator::isValidStashedData() {
    if (!Battle::Model::IsValidBackUpJsonString(storedBattle()) || !getStashedBattleModel()) return false;
    if (My::player()->isTutorialCompleted()) return true;
    const Battle::Model* tutorial = partOf(stashedBattleModel.get(), "TutorialBattleModel");
    return tutorial && tutorial->GetValue<int>("version") == AreaModel::getTutorialVersion(true);
}

std::unique_ptr<Battle::BattleModel> BattleMediator::loadStashedBattleModel() {
    Battle::BattleFactory::getInstance()->initNodeFactories();
    const std::string text = storedBattle();
    if (text.empty()) return nullptr;
    std::unique_ptr<Battle::BattleModel> battle(
        static_cast<Battle::BattleModel*>(makePart(Battle::BattleModel::kTypeName)));
    const bool isRead = battle->ReadFromJsonStr(text);
    if (const std::string missing = isRead ? battle->findMissing() : "its version"; !missing.empty()) {
        engine::log(engine::LogPriority::error, "battle", "The backup can't be used: it lacks %s",
                    missing.c_str());
        return nullptr;
    }
    if (battle->GetValue<int>("mode") == kCooperative) playOnAlone(*battle);
    return battle;
}

Battle::BattleModel* BattleMediator::getStashedBattleModel() {
    if (!stashedBattleModel) stashedBattleModel = loadStashedBattleModel();
    return stashedBattleModel.get();
}

void BattleMediator::deleteStashedData() {
    BattleKeeper::forgetReportedDamage();
    BattleBackup::remove();
    stashedBattleModel = nullptr;
}

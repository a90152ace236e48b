#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Battle {
namespace {

BattleSceneBase* instance = nullptr;

}  // namespace

BattleSceneBase::BattleSceneBase() {
    instance = this;
}

BattleSceneBase::~BattleSceneBase() {
    // The next battle may have it already.
    if (AutoPlayLayer::getInstance()->getParent() == this) AutoPlayLayer::getInstance()->onSceneDestroyed();
    if (raidKeeper) raidKeeper->setDelegate(nullptr);
    getEventDispatcher()->removeListener(keyListener);
    Drelm::Framework::CCBI::CCParticleSystemQuadForCCB::releaseValueMapCache();  // new files may have come
    if (battleManager) {
        battleManager.reset();
        if (instance == this) MessageLogManager::destroy();
        releaseResources();
        // The board and the displays go after this.
        engine::Director::getInstance()->getScheduler()->post(
            [] { engine::TextureCache::getInstance()->removeUnusedTextures(); });
    }
    if (instance == this) instance = nullptr;
}

BattleSceneBase* BattleSceneBase::getInstance() {
    return instance;
}

engine::Scene* BattleSceneBase::sceneOf(BattleSceneBase* battle) {
    if (!battle) return nullptr;
    auto* scene = engine::Scene::create();
    scene->addChild(battle);
    return scene;
}

bool BattleSceneBase::initBattleScene(Model* battleModel, bool withAutoPlay) {
    onLoadingProgress(loadingPhase, 1);
    onLoadingProgress(loadingPhase, 1);
    const auto* battle = dynamic_cast<BattleModel*>(battleModel);
    const std::string missing = battle ? battle->findMissing() : "the battle (BattleModel)";
    if (!missing.empty())
        engine::log(engine::LogPriority::error, "battle", "No battle without %s", missing.c_str());
    if (!missing.empty() || !Layer::init()) {
        delete battleModel;
        return false;
    }
    constexpr int kAboveAll = 99999998;
    whiteCover = engine::ColorLayer::create(engine::Color4B(255, 255, 255, 255));
    whiteCover->setTouchMode(engine::TouchMode::oneByOne);
    whiteCover->setTouchEnabled(true);
    addChild(whiteCover, kAboveAll);
    createBattleManager(battleModel);
    registerEventListenerKeyboard();
    initBattleView();
    setCrashReportKeys();
    if (withAutoPlay) startAutoPlay();
    if (battleModel->GetValue<int>("system_message_check") == 1) {
        raidKeeper = BattleKeeper::create();
        raidKeeper->setDelegate(this);
        lastFetchTime = Quorvane::DateTime::fromString(battleModel->GetValue<std::string>("last_fetch_time"));
        raidName = battleModel->GetValue<std::string>("raid_name");
    }
    return true;
}

void BattleSceneBase::startAutoPlay() {
    constexpr int kAutoPlayZ = 850;
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!area) return;
    const int areaId = area->GetModel()->GetValue<int>("area_id");
    const int stageId = area->GetModel()->GetValue<int>("stage_id");
    auto* autoPlay = AutoPlayLayer::getInstance();
    const int board = area->getTraversalScheduleId();
    // Null when the master data lack it.
    const StageModel* stage = board > 0 ? TraversalStageModel::create(board, areaId, stageId)
                                        : StageModel::create(areaId, stageId, nullptr);
    autoPlay->battleStart(stage ? stage->getAutoplayStatus() : 1, areaId, stageId, battleManager.get(),
                          puzzleLayer, this, kAutoPlayZ);
    if (settingsLayer) autoPlay->setPosition(settingsLayer->getPosition() + Vec2(-65, 35));
}

void BattleSceneBase::createBattleManager(Model* battleModel) {
    StatusConditionManager::destroy();
    battleManager = std::make_unique<BattleManager>(battleModel);
    if (StatisticNode* statistic = StatisticNode::getInstance()) {
        statistic->setMode(BattleNode::getInstance()->getMode());
    }
    registerBattleState();
    BlockManager::serial = -1;
    auto* dispatcher = TouchEventDispatcher::getInstance();
    using Id = BattleTouchEventId;
    dispatcher->addDelegate(Id::Unit, this, &BattleSceneBase::onTapUnitLayer);
    dispatcher->addDelegate(Id::Setting, this, &BattleSceneBase::onTapSettingButton);
    dispatcher->addDelegate(Id::Cooperation, this, &BattleSceneBase::onTapCooperationButton);
    dispatcher->addDelegate(Id::SoundSetting, this, &BattleSceneBase::onTapSoundSettingButton);
    dispatcher->addDelegate(Id::DisplaySetting, this, &BattleSceneBase::onTapDisplaySettingButton);
    dispatcher->addDelegate(Id::MultiSetting, this, &BattleSceneBase::onTapMultiSettingButton);
    dispatcher->addDelegate(Id::Giveup, this, &BattleSceneBase::onTapGiveupButton);
    dispatcher->addDelegate(Id::GiveupConfirmed, this, &BattleSceneBase::giveupBattle);
    dispatcher->addDelegate(Id::Fever, this, &BattleSceneBase::onTapFeverButton);
    dispatcher->addDelegate(Id::MessageSkip, this, &BattleSceneBase::onTapMessageSkip);
    dispatcher->addDelegate(Id::MessageLog, this, &BattleSceneBase::onTapLogButton);
    dispatcher->addDelegate(Id::Expansion, this, &BattleSceneBase::onTapExpansionButton);
    dispatcher->addDelegate(Id::BattleSpeed, this, &BattleSceneBase::onTapBattleSpeedButton);
    restoredBattle = BattleNode::getInstance() && BattleNode::getInstance()->isRestart();
}

void BattleSceneBase::registerBackupState() {
    for (int state : {StateId::PlayerInput, StateId::BattleEnd}) {
        battleManager->GetState(state)->SetDelegator(State::PhaseBegin, this, &BattleSceneBase::saveBackup);
    }
}

void BattleSceneBase::registerEventListenerKeyboard() {
    getEventDispatcher()->removeListener(keyListener);
    keyListener = engine::KeyListener::create();
    keyListener->onKeyPressed = [this](engine::KeyCode code, Event* event) { onKeyPressed(code, event); };
    keyListener->onKeyReleased = [this](engine::KeyCode code, Event* event) { onKeyReleased(code, event); };
    getEventDispatcher()->addListener(keyListener, -1);
}

void BattleSceneBase::update(float seconds) {
    if (battleManager->getCurrentState().isState(StateId::PlayerInput)) requestCooperationOnce();
    checkRaidTime();
    if (puzzleLayer) puzzleLayer->update(seconds);
    // During the fever the other board stands still, but its skills hold the battle until they are done.
    if (savedPuzzleLayer) savedPuzzleLayer->updateBlockAnimations(seconds);
    battleManager->Update(seconds);
    float realSeconds = seconds / engine::Director::getInstance()->getScheduler()->getTimeScale();
    updateRaidPolling(realSeconds);
    updateCooperationCountdown(realSeconds);
    updatePuzzleLayerExpansion();
    if (suspensionRequested && !suspended && canSuspend()) {
        suspensionRequested = false;
        suspended = true;
        battleManager->LockStateTransition();
    }
}

bool BattleSceneBase::canSuspend() const {
    static constexpr int kStates[] = {
        StateId::Progression, StateId::FloorStart, StateId::BossFloorStart,    StateId::PartyAttack,
        StateId::EnemyAttack, StateId::EnemySkill, StateId::DecreaseEnemyTurn, StateId::EnemyCounter};
    return battleManager->getCurrentState().isAnyState(kStates, std::size(kStates));
}

void BattleSceneBase::skipState() {
    battleManager->goToNextState();
}

void BattleSceneBase::requestSuspension() {
    suspensionRequested = !BattleNode::getInstance()->isCooperative();
}

void BattleSceneBase::endSuspension() {
    suspensionRequested = false;
    if (suspended) battleManager->UnlockStateTransition();
    suspended = false;
}

bool BattleSceneBase::isFeverState() const {
    int id = battleManager->getCurrentState().getStateId();
    return id >= StateId::FeverSwitching && id <= StateId::FeverAttack;
}

bool BattleSceneBase::isBoardBursting() const {
    return puzzleLayer && puzzleLayer->isBurstRunning();
}

// ---- The chat ----

void BattleSceneBase::chatWindowOpen() {
    if (chat) chat->open();
}

void BattleSceneBase::chatWindowClose() {
    if (chat) chat->close();
}

bool BattleSceneBase::isChatButtonActive() const {
    return footerLayer && footerLayer->isChatOpenButtonEnabled();
}

void BattleSceneBase::chatButtonActivate() {
    if (footerLayer) footerLayer->setChatOpenButtonEnabled(true);
}

void BattleSceneBase::chatButtonDeactivate() {
    if (footerLayer) footerLayer->setChatOpenButtonEnabled(false);
}

}  // namespace Battle

/*
 * Sets up a battle for trying skills and leads from it back to the home scene. init() builds the
 * scene and ties the derived class's onPlayerInput() to the start of the PlayerInput state, so
 * that class steers each turn from there. The end of the battle goes straight to moveToMain(),
 * which passes the finished battle on to home and replaces the scene.
 */
#include "Classes/debug/Skill/SkillBattleBase.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Battle/AfterBattle.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/DebugSetting.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Battle {

bool SkillBattleBase::init(BattleModel* model) {
    model->SetValue("system_message_check", 0);  // a raid's boss is hurt by real battles alone
    if (!initBattleScene(model, true)) return false;
    // The state machine is reached through battleManager, so the hook waits until the scene has
    // been set up.
    battleManager->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseBegin, this, &SkillBattleBase::onPlayerInput);
    DebugSetting::getInstance()->deleteBackup();
    DebugSetting::getInstance()->saveDebugData("PartyUndeadMode", true);
    return true;
}

void SkillBattleBase::onLoadingFailed() {
    if (loadingFailed) loadingFailed();
}

void SkillBattleBase::beginBattleEndState() {
    moveToMain();
}

void SkillBattleBase::moveToMain() {
    // The first call sets the flag and goes on. A second one, say during the fade, stops here, so
    // home is built once.
    if (std::exchange(isLeaving, true)) return;
    engine::Director* director = engine::Director::getInstance();
    // The scheduler belongs to the Director and outlives this scene: a changed battle speed would
    // go on at home.
    director->getScheduler()->setTimeScale(1);
    LoadingLayer::showLoading();
    Quorvane::Download::BackgroundDownloadManager::getInstance()->resume();
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
    const Model& battle = *battleManager->getRootModel();
    FinishedBattle finished;
    finished.trial = BattleMediator::createBattleInformationModel(battle);
    // Home is built from the battle's model, so this must come before the scene is replaced.
    MainScene* home = makeSceneAfterBattle(battle, finished);
    BackgroundCommunicator::getInstance()->inquireMissions(nullptr, nullptr);
    constexpr float kFadeSeconds = 0.5f;
    director->replaceScene(engine::FadeTransition::create(kFadeSeconds, home, engine::Color3B::white));
    Quorvane::AudioManager::getInstance()->playBackgroundMusicMainTheme();
}

}  // namespace Battle

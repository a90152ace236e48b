// What a battle loads before it starts, and gives back at its end.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/Script/TransformSkillNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/View/Resource/BattleResourceLoader.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Menu/ReturnToTitle.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using engine::SettingsStore;
using engine::TextureCache;

namespace Battle {
namespace {

constexpr const char* kPoll = "battleLoading";
constexpr float kPollSeconds = 0.3f, kLongestLoad = 60;

// By the unit's colour; other colours have none.
constexpr const char* kBreakEffects[] = {nullptr, "Battle/seq_Break_SPFire", "Battle/seq_Break_SPWood",
                                         "Battle/seq_Break_SPAqua", "Battle/seq_Break_SPElec"};

// Whom the unit's skill turns it into; 0 when it does nothing of the kind.
int transformedUnitId(const UnitNode* unit) {
    for (const auto* skill : unit->GetChildren<UnitSkillNodeBase>()) {
        auto transformations = skill->GetChildren<TransformSkillNode>();
        if (transformations.empty()) continue;
        return std::atoi(transformations.front()->GetModel()->GetValue<std::string>("unit_id").c_str());
    }
    return 0;
}

std::vector<EnemyNode*> enemies() {
    std::vector<EnemyNode*> all;
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!area) return all;
    for (FloorNode* floor : area->GetChildren<FloorNode>()) {
        for (EnemyNode* enemy : floor->getEnemies()) all.push_back(enemy);
    }
    return all;
}

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

void setKey(const char* name, bool isOn) {
    Quorvane::CrashlyticsWrapper::setCustomKey(name, isOn ? "ON" : "OFF");
}

}  // namespace

std::vector<UnitNode*> BattleSceneBase::getUnitsToLoad() const {
    PartyNode* party = PartyNode::ofBattle();
    return party ? party->getUnitList() : std::vector<UnitNode*>();
}

std::function<void()> BattleSceneBase::countLoad() {
    ++*pendingLoads;
    return [pending = pendingLoads] { --*pending; };
}

void BattleSceneBase::loadResources(std::function<void()> onLoaded) {
    loaded = std::move(onLoaded);
    pendingLoads = std::make_shared<int>(0);
    loadingSeconds = 0;
    loadPuzzleResources();
    loadCutinTexture();
    BattleResourceLoader::getInstance().forceLoad();
    onLoadingProgress(loadingPhase, 1);
    loadSkillEffectTexture();
    auto loadSounds = [this](const char* bank,
                             bool (Quorvane::AudioManager::*load)(const std::string&, bool)) {
        ImageStore::getSoundEffect(bank, [load, done = countLoad()](const std::string& path) {
            (Quorvane::AudioManager::getInstance()->*load)(path, true);
            done();
        });
    };
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"}) {
        loadSounds(bank, &Quorvane::AudioManager::loadCloudBank);
    }
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"}) {
        loadSounds(bank, &Quorvane::AudioManager::loadCloudBankGbl);
    }
    // This scene doesn't run yet, so its own timers stand still.
    scheduler()->schedule(
        static_cast<Ref*>(this), kPoll, [this](float) { updateLoading(); }, kPollSeconds,
        engine::Scheduler::forever, 0);
}

void BattleSceneBase::updateLoading() {
    loadingSeconds += kPollSeconds;
    bool isComplete = *pendingLoads == 0;
    if (!isComplete && loadingSeconds < kLongestLoad) return;
    scheduler()->unschedule(static_cast<Ref*>(this), kPoll);
    RefPtr<BattleSceneBase> self = this;  // whoever waits may drop it
    if (isComplete) {
        TextureCache::getInstance()->uploadAll();
        scheduleUpdate();
        if (loaded) std::exchange(loaded, nullptr)();
    } else {
        engine::log(engine::LogPriority::error, "battle", "%d files of the battle didn't load",
                    *pendingLoads);
        loaded = nullptr;
        onLoadingFailed();
    }
}

// The server has opened the battle, so it is tried again from its backup. Whoever waits for it goes on
// waiting. Without a backup only the server knows of it: the next login asks.
void BattleSceneBase::onLoadingFailed() {
    const auto noLoading = std::make_shared<LoadingLayer::Suspension>();
    const auto tryAgain = [noLoading](auto*, auto) {
        noLoading->end();
        if (BattleMediator::battleLeft ||
            BattleMediator::resumeBattle(BattleMediator::loadStashedBattleModel()))
            return;
        LoadingLayer::hideLoading();
        returnToTitle();
    };
    DialogLayer::showOKDialog(Quorvane::Localized::textOf("BattleScene", "LOADING_FAILED"), tryAgain);
}

void BattleSceneBase::loadPuzzleResources() {
    loadBreakEffectTextures();
    onLoadingProgress(loadingPhase, 0);
    BlockNumber::loadFontFile();
    onLoadingProgress(loadingPhase, 1);
    BombBlockCore::createEffectPool();
    onLoadingProgress(loadingPhase, 2);
}

void BattleSceneBase::loadBreakEffectTextures() {
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA4444);
    for (UnitNode* unit : getUnitsToLoad()) {
        auto color = static_cast<std::size_t>(unit->getAttribute());
        if (color > 0 && color < std::size(kBreakEffects)) {
            std::string name = kBreakEffects[color];
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(name + ".plist",
                                                                             name + ".pvr.ccz");
        }
        onLoadingProgress(loadingPhase, 0);
    }
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA8888);
}

void BattleSceneBase::loadCutinTexture() {
    auto* pictures = EffectResourceManager::getInstance();
    int step = 0;
    auto load = [&](engine::Texture* (EffectResourceManager::*request)(int, std::function<void()>), int id) {
        (pictures->*request)(id, countLoad());
        onLoadingProgress(loadingPhase, step++);
    };
    auto loadUnit = [&](int unitId) {
        load(&EffectResourceManager::addUnitCutinTexture, unitId);
        load(&EffectResourceManager::addUnitTumbTexture, unitId);
        load(&EffectResourceManager::addUnitCrashEffectTexture, unitId);
    };
    for (UnitNode* unit : getUnitsToLoad()) {
        if (int skin = unit->getSkinId(); skin >= 1) {
            load(&EffectResourceManager::addSkinCutinTexture, skin);
            load(&EffectResourceManager::addSkinTumbTexture, skin);
            load(&EffectResourceManager::addSkinCrashEffectTexture, skin);
        } else {
            loadUnit(unit->getUnitId());
        }
        if (int other = transformedUnitId(unit); other >= 1) loadUnit(other);
    }
    for (EnemyNode* enemy : enemies()) load(&EffectResourceManager::addUnitCutinTexture, enemy->getUnitId());
}

void BattleSceneBase::loadSkillEffectTexture() {
    auto* effects = EffectResourceManager::getInstance();
    int step = 0;
    auto load = [&](const std::string& id) {
        effects->preloadLwf(id, countLoad());
        onLoadingProgress(loadingPhase, step++);
    };
    for (UnitNode* unit : getUnitsToLoad()) {
        for (const std::string& id : unit->getCrashSkillAnimationIds()) {
            load(id);
            effects->preloadCrashSkillTexture(id);
            onLoadingProgress(loadingPhase, step++);
        }
        for (const std::string& id : unit->getNormalSkillAnimationIds()) load(id);
        onLoadingProgress(loadingPhase, step++);
    }
    for (EnemyNode* enemy : enemies()) {
        for (const std::string& id : enemy->getSkillAnimationIds()) load(id);
        onLoadingProgress(loadingPhase, step++);
    }
}

void BattleSceneBase::releaseResources() {
    if (getInstance() == this)
        EffectResourceManager::getInstance()->releaseBattle();  // else the next battle's
    BlockNumber::destroy();
    BombBlockCore::destroy();
    for (const char* name : kBreakEffects) {
        if (!name) continue;
        engine::SpriteFrameCache::getInstance()->removeSpriteFramesFromFile(std::string(name) + ".plist");
    }
}

void BattleSceneBase::setCrashReportKeys() {
    setKey("高画質設定", DownloadResourceModel::shouldUseHighResolutionByDefault());
    setKey("攻撃演出短縮設定", SettingsStore::getBool("SKIP_ATTACK_ANIMATION", true));
    setKey("演出軽減設定", SettingsStore::getBool("REDUCE_EFFECT", false));
    setKey("爆風範囲表示設定", SettingsStore::getBool("SHOW_BOMB_RANGE", true));
    setKey("CPバリュー表示設定", SettingsStore::getBool("CP_VALUE", true));
    setKey("チェイン表示設定", SettingsStore::getBool("CHAIN", false));

    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    auto number = [area](const char* name) {
        return std::to_string(area ? area->GetModel()->GetValue<int>(name) : 0);
    };
    Quorvane::CrashlyticsWrapper::setCustomKey("最終突入エリアID", number("area_id").c_str());
    Quorvane::CrashlyticsWrapper::setCustomKey("最終突入ステージID", number("stage_id").c_str());
    std::string party;
    for (UnitNode* unit : getUnitsToLoad()) {
        if (!party.empty()) party += ", ";
        party += std::to_string(unit->getUnitId());
    }
    Quorvane::CrashlyticsWrapper::setCustomKey("最終使用パーティ", party.c_str());
}

}  // namespace Battle

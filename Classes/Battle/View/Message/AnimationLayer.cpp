#include "Classes/Battle/View/Message/AnimationLayer.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Message/SkillSerif.h"
#include "Classes/Battle/View/Message/TutorialAnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleMusic.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <map>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::AudioManager;

namespace Battle {
namespace {

constexpr int kWhiteCoverTag = 100, kFailedTag = 101, kWindowTag = 10000;
constexpr float kBoardHeight = 483, kFooterHeight = 70;

// Pictures that fill the design's 640 x 1136 points with some room to spare must fill larger windows, too.
void fillWindow(AnimationLayer::UILayer* layout, const char* name) {
    Node* node = layout->GetUIComponentAtAll(name);
    Size window = engine::Director::getInstance()->getWinSize();
    if (!node) return;
    if (window.width > 720) node->setScale(window.width / 720);
    if (window.height > 1136) node->setScale(window.height / 1136);
}

// Null without the file, and when nothing in it plays by itself: it would never end, nor would the battle.
AnimationLayer::UILayer* readPlaying(const std::string& name) {
    auto* layout = CCBManager::getInstance()->readFile<AnimationLayer::UILayer>("asset/interface/battle/" +
                                                                                name + ".ccbi");
    engine::AnimationManager* timelines = layout ? layout->getCCBAnimationManager() : nullptr;
    return timelines && timelines->autoPlayId() >= 0 ? layout : nullptr;
}

// Units with several skills, or stages of one, tell which they use.
std::string skillNameOf(const CharacterNode* character) {
    auto* unit = dynamic_cast<const UnitNode*>(character);
    if (!unit || !(unit->isSkillMultiple() || unit->isSkillChargeGrowth())) return character->getSkillName();
    return unit->getSkillName(unit->GetModel()->GetValue<int>("invoke_skill_index"));
}

void setText(AnimationLayer::UILayer* layout, const std::string& name, const std::string& text) {
    if (auto* label = layout->GetUIComponentAtAll<engine::Label>(name)) label->setString(text);
}

}  // namespace

AnimationLayer* AnimationLayer::create() {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialAnimationLayer>();
    return engine::make<AnimationLayer>();
}

bool AnimationLayer::init() {
    if (!Layer::init()) return false;
    registerBattleState();
    const Size size = getContentSize();
    auto* cover = engine::ColorLayer::create({255, 255, 255, 255}, size.width, size.height);
    addChild(cover, 0, kWhiteCoverTag);

    CCBManager* layouts = CCBManager::getInstance();
    enemySkillMessageLayer =
        layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0401_EnemySkillMessage02.ccbi");
    if (enemySkillMessageLayer) {
        enemySkillMessageLayer->setPosition(size.width / 2, 0.7f * size.height);
        auto* scene = BattleSceneBase::getInstance();
        (scene ? static_cast<Node*>(scene) : this)->addChild(enemySkillMessageLayer, 1000);
    }
    skillInvokeMessageLayer =
        layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0401_SkillInvokeMessage.ccbi");
    if (skillInvokeMessageLayer) {
        skillInvokeMessageLayer->setPosition(size.width / 2, kBoardHeight / 2 + kFooterHeight);
        addChild(skillInvokeMessageLayer);
    }
    raidEnemyCutinLayer = layouts->readFile<UILayer>("asset/interface/ui/duv_CutinItem_raidenemy.ccbi");
    if (raidEnemyCutinLayer) {
        raidEnemyCutinLayer->setPosition(Vec2(size) * 0.5f);
        raidEnemyCutinLayer->stopAllActions();
        raidEnemyCutinLayer->setVisible(false);
        addChild(raidEnemyCutinLayer);
    }
    autoSkipMessage = BattleNode::getInstance()->isCooperative() ||
                      engine::SettingsStore::getBool("AUTO_SKIP_MESSAGE", false);
    return true;
}

void AnimationLayer::registerBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    auto onBegin = [&](int state, void (AnimationLayer::*handler)()) {
        battle->GetState(state)->SetDelegator(State::PhaseBegin, this, handler);
    };
    onBegin(StateId::BattleStart, &AnimationLayer::onBattleStart);
    onBegin(StateId::PlayerInput, &AnimationLayer::onPlayerInput);
    onBegin(StateId::BattleEnd, &AnimationLayer::onBattleEnd);
    battle->GetState(StateId::BossFloorStart)
        ->SetDelegatorM(State::PhaseMessage, this, &AnimationLayer::onBattleStartBoss);
    onBegin(StateId::PartyDead, &AnimationLayer::onFailed);
    onBegin(StateId::Gameover, &AnimationLayer::onGameOver);
    for (int state : {StateId::PlayerInput, StateId::PuzzleEnd, StateId::EnemyStartAttack,
                      StateId::PreemptiveEnemyAttack, StateId::NeighborDeadEnemySkill,
                      StateId::NeighborDeadEnemySkillJudge, StateId::PartyAttack, StateId::Puzzle}) {
        battle->GetState(state)->SetDelegatorM(State::PhaseMessage, this, &AnimationLayer::addUnitSkillUser);
    }
    onBegin(StateId::InvokeSkill, &AnimationLayer::onInvokeUnitSkillAnimation);
    onBegin(StateId::EnemyInvokeSkill, &AnimationLayer::onInvokeEnemySkillAnimation);
    onBegin(StateId::EnemyInvokeChangeFormSkill, &AnimationLayer::onInvokeChangeFormSkillAnimation);
    onBegin(StateId::TotalWarEnemyInvokeChangeFormSkill, &AnimationLayer::onInvokeChangeFormSkillAnimation);
    for (int state :
         {StateId::EnemySkill, StateId::EnemyChangeFormSkill, StateId::TotalWarEnemyChangeFormSkill}) {
        battle->GetState(state)->SetDelegator(State::PhaseEnd, this, &AnimationLayer::onEnemySkillEnd);
    }
    battle->GetState(StateId::Continue)
        ->SetDelegator(State::PhaseEnd, this, &AnimationLayer::clearSkillUserQueue);
}

void AnimationLayer::updateState() {
    BattleManager::getInstance()->goToNextState();
}

// ---- Banners ----

struct AnimationLayer::Banner {
    const char* file;
    std::vector<const char*> filling;  // these cover the window
    const char* sound = nullptr;       // the music stops for it, where not null
    int tag = Node::invalidTag;
    bool leaves = false;     // at its end
    bool endsState = false;  // likewise
};

void AnimationLayer::show(ANIMATION_FLG banner) {
    static const std::map<int, Banner> kBanners{
        {BATTLE_START, {"CCBCUI_01_QuestStart", {"Fill"}, nullptr, invalidTag, true, true}},
        {BOSS, {"CCBCUI_05_Boss", {"Fill", "BlackOverray", "overray"}, "SE_ALL", invalidTag, true}},
        {FAILED, {"CCBCUI_03_Failed", {"Fill"}, "", kFailedTag}},
        {GAME_OVER, {"CCBCUI_04_GameOver", {"Fill", "Black"}, nullptr, invalidTag, false, true}},
        {BATTLE_END, {"CCBCUI_02_Clear", {"Fill", "BGFill"}, "sse_018", kWindowTag, false, true}},
        {TRY_AGAIN, {"CCBCUI_02_RaidBoss_out", {"background"}, "se_try_again"}}};
    const Banner& look = kBanners.at(banner);
    animationFlags |= 1 << banner;
    if (look.sound) {
        AudioManager::getInstance()->stopBackgroundMusic();
        if (*look.sound) AudioManager::getInstance()->playEffect(look.sound);
    }
    UILayer* layout = readPlaying(look.file);
    if (!layout) return endBanner(banner, "");  // the battle goes on without it
    layout->setTimelineEndCallback(
        [this, banner](const std::string& timeline) { endBanner(banner, timeline); });
    layout->setRemoveByComplete(look.leaves);
    addChild(layout, 0, look.tag);
    for (const char* name : look.filling) fillWindow(layout, name);
}

void AnimationLayer::endBanner(ANIMATION_FLG banner, const std::string& timeline) {
    const bool wasRunning = isRunning(banner);
    animationFlags &= ~(1 << banner);
    if (banner == FAILED && timeline == "Exit Timeline") removeChildByTag(kFailedTag);
    if (!wasRunning) return;  // each banner ends its state once
    if (banner == BOSS) {
        endBattleStartBoss();
    } else if (banner == BATTLE_START || banner == GAME_OVER || banner == BATTLE_END) {
        updateState();
    }
}

void AnimationLayer::startAnimation(ANIMATION_FLG banner) {
    banner == BATTLE_START ? onBattleStart() : show(banner);
}

void AnimationLayer::onBattleStart() {
    auto* scene = BattleSceneBase::getInstance();
    scene && scene->isRestoredBattle() ? updateState() : show(BATTLE_START);
    BattleMusic::playNormal();
    removeChildByTag(kWhiteCoverTag);
}

// A resumed battle, or one whose turn was taken back, is in the middle of its floor.
void AnimationLayer::onBattleStartBoss(Message* message) {
    if (message->GetType() != MessageType::StartAnimationEnd) return;
    auto* scene = BattleSceneBase::getInstance();
    const bool isMidway = scene && scene->isRestoredBattle() && !hasPlayerActed;
    isMidway ? endBattleStartBoss() : show(BOSS);
}

void AnimationLayer::endBattleStartBoss() {
    BattleMusic::playBoss();
    BattleManager::getInstance()->PostMessage(new Message(MessageType::BossStartAnimationEnd));
}

// ---- Units use their skills ----

void AnimationLayer::addUnitSkillUser(Message* message) {
    NodeBase* user = nullptr;
    if (message->GetType() == MessageType::InvokeSkill)
        user = nodeIn<UnitNode>(*message, MessageParameter::SkillUser);
    if (message->GetType() == MessageType::EnemyInvokeSkill)
        user = nodeIn(*message, MessageParameter::SkillUser);
    if (auto* character = dynamic_cast<CharacterNode*>(user)) skillUserQueue.push_back(character);
}

void AnimationLayer::onInvokeUnitSkillAnimation() {
    if (skillUserQueue.empty()) return updateState();
    CharacterNode* character = skillUserQueue.front();
    skillUserQueue.pop_front();
    const std::string skill = skillNameOf(character);
    if (skill == "charge_panel_execute_effect") return endUnitSkillAnimation();
    UILayer* layout = readPlaying("CCBELM_0201_SkillCast_Detail");
    if (!layout) return endUnitSkillAnimation();
    setSkillInfo(layout, character, skill);
    layout->setTimelineEndCallback([this](const std::string&) { endUnitSkillAnimation(); });
    layout->setRemoveByComplete(true);
    layout->AddDelegate(this);
    addChild(layout);
    fillWindow(layout, "background");
}

void AnimationLayer::endUnitSkillAnimation() {
    if (!BattleManager::getInstance()->getCurrentState().isState(StateId::InvokeSkill)) return;  // too late
    skillUserQueue.empty() ? updateState() : onInvokeUnitSkillAnimation();
}

void AnimationLayer::setSkillInfo(UILayer* layout, CharacterNode* character, const std::string& skill) {
    for (const char* name : {"m_pUnit001", "m_pUnit002"}) {
        if (auto* sprite = layout->GetUIComponentAtAll<engine::Sprite>(name))
            character->applyImage(sprite, true);
    }
    for (const char* name : {"m_pSkillName001", "m_pSkillName002"}) setText(layout, name, skill);
    tintByElement(layout->GetUIComponentAtAll("m_pSkillNameStage"),
                  static_cast<std::size_t>(character->getAttribute()));
    setSerif(layout, character->getSkillSerifs(), character->getSkinId());
}

void AnimationLayer::setSerif(UILayer* layout, const std::vector<SkillSerifNode*>& lines, int skinId) {
    if (Node* balloon = layout->GetUIComponentAtAll("serif")) balloon->setVisible(!lines.empty());
    shoutVoiceId.clear();
    if (lines.empty()) return;
    // Programs of several players may speak other languages, with more lines or fewer.
    const RandomKey chance =
        BattleNode::getInstance()->isCooperative() ? RandomKey::Display : RandomKey::Battle;
    const serifStruct serif = serifStruct::pick(lines, skinId, chance, "asset/images/battle/", "L");
    shoutVoiceId = serif.serifId;
    serif.write(layout);
}

void AnimationLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "loudShout") loudShout();
}

void AnimationLayer::loudShout() {
    serifStruct::shout(shoutVoiceId, 5, 0.2f, 0.6f);
}

}  // namespace Battle

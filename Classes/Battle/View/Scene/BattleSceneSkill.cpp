// A unit's skill begins, and what skills ask of the scene.
#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Message/StoryLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <initializer_list>

namespace Battle {
namespace {

constexpr int kStoryZ = 9100, kSkills = 4;

std::string gaugeOf(int skill) {
    return "skill_point_multiple_" + std::to_string(skill);
}

// With several skills each loses what the one in use costs.
void spendSkillPoints(UnitNode* unit) {
    Model* model = unit->GetModel();
    int highest = 0, cost = 0;
    for (int skill = 1; skill <= kSkills; ++skill) {
        int points = model->GetValue<int>(gaugeOf(skill).c_str());
        highest = std::max(highest, points);
        if (skill == model->GetValue<int>("invoke_skill_index")) cost = points;
    }
    int rest = std::max(0, highest - cost);
    for (int skill = 1; skill <= kSkills; ++skill) unit->setSkillPointMultiple(rest, skill, true);
    unit->setSkillPoint(rest, false);
}

}  // namespace

void BattleSceneBase::ExecuteSkill(UnitNode* unit) {
    if (!unit) return;
    invokingUnit = unit;
    if (unit->GetModel()->GetValue<int>("is_skill_multiple") != 0) {
        spendSkillPoints(unit);
    } else {
        unit->resetSkillPoint();
    }
    auto* message = new Message(MessageType::InvokeSkill);
    message->SetValue<UnitNode*>("skill_user", unit);
    battleManager->PostMessage(message);
    battleManager->goToNextState();

    auto* effects = EffectResourceManager::getInstance();
    for (const std::string& id : unit->getNormalSkillAnimationIds()) {
        if (!effects->isLoadedCrashSkillTexture(id)) effects->addEffectTextureCash(id, true);
    }
    puzzleLayer->endCrackPreview();
    skillDialog = nullptr;
}

void BattleSceneBase::invokeSkillFromDialog(UnitNode* unit) {
    skillDialog = nullptr;
    // Auto-play may have been faster: the dialog is closing then.
    if (!battleManager->getCurrentState().isRunning(StateId::PlayerInput) ||
        battleManager->isNextStateRequested()) {
        return;
    }
    ExecuteSkill(unit);
    bool isAlone = !BattleNode::getInstance()->isCooperative();
    for (UnitLayer* panel : partyLayer->getUnitLayers()) {
        const Model* model = panel->getUnitNode()->GetModel();
        bool hasGrown = panel->getUnitNode() == unit && model->GetValue<int>("is_skill_charge_growth") != 0;
        if (model->GetValue<int>("is_skill_multiple") != 0 || (isAlone && hasGrown))
            panel->updateSkillOkLabel();
    }
}

void BattleSceneBase::makeFeverBurstInfo(FeverBurstInfo& info, const std::vector<BurstBlockInfo>& records) {
    bool isAttack = false;
    for (const BurstBlockInfo& record : records) {
        auto kind = static_cast<FeverBlockType>(static_cast<int>(record.value));
        if (kind == FeverBlockType::None || kind == FeverBlockType::Bomb) continue;
        ++info.breakCounts[record.unitIndex][record.attribute];
        isAttack = isAttack || kind != FeverBlockType::Heal;
        if (kind == FeverBlockType::Skill) ++info.skillPanelCounts[record.unitIndex];
        if (kind == FeverBlockType::MiniSkill) ++info.miniSkillPanelCounts[record.unitIndex];
    }
    if (isAttack) ++info.attackCount;
}

// ---- On the board ----

bool BattleSceneBase::isTapCountUsedUp() const {
    UnitNode* unit = PartyNode::currentUnit();
    return unit && unit->getCurrentTapCount() == unit->getMaxTapCount();
}

int BattleSceneBase::getTapTimeLimit() const {
    UnitNode* unit = PartyNode::currentUnit();
    int own = unit ? unit->getTimeLimitCount() : -1;
    return own != -1 ? own : BattleNode::getInstance()->getStageTapTimeLimit();
}

int BattleSceneBase::countBreakTargetBlocks(const Names& types, const Names& ignored,
                                            const std::string& color, const std::string& status) {
    return static_cast<int>(puzzleLayer->collectTargetBlocks(types, ignored, color, status).size());
}

void BattleSceneBase::startBlockBreak(bool bright, const Names& types, const Names& ignored,
                                      const std::string& color, int count,
                                      std::function<void(const std::vector<Vec2>&)> done,
                                      const std::string& status) {
    puzzleLayer->startBlockBreak(bright, types, ignored, color, count, std::move(done), status);
}

void BattleSceneBase::startPuzzleSituationAttack() {
    puzzleLayer->startPuzzleSituationAttack();
}

// ---- What effects do to the screen ----

void BattleSceneBase::shakeScreen(std::initializer_list<float> strengths) {
    constexpr float kStepSeconds = 1.0f / 30;
    if (getNumberOfRunningActions() > 0) return;
    engine::Vector<engine::Action*> moves;
    for (float a : strengths) {
        for (Vec2 place : {Vec2(a, 2 * a), Vec2(-a / 2, a / 4), Vec2()}) {
            moves.pushBack(engine::MoveTo::create(kStepSeconds, place));
        }
    }
    runAction(engine::Sequence::create(moves));
}

void BattleSceneBase::shakeScreenSmall() {
    shakeScreen({4});
}

void BattleSceneBase::shakeScreenMedium() {
    shakeScreen({12, 8, 4});
}

void BattleSceneBase::shakeScreenLong() {
    shakeScreen({20, 16, 16, 12, 8, 4, 4, 2, 2, 1, 1, 1});
}

Node* BattleSceneBase::getEffectParentLayer() const {
    if (boardClip) return boardClip;
    constexpr float kLowestScreen = 1136;
    Size window = engine::Director::getInstance()->getWinSize();
    auto* layer = engine::Layer::create();
    layer->setContentSize(Size(window.width, std::max(window.height, kLowestScreen)));
    return layer;
}

// ---- Stories ----

void BattleSceneBase::onStartStory(Message* message) {
    if (message->GetType() != MessageType::Story) return;
    const int group = message->GetValue<int>("story_group_id"), id = message->GetValue<int>("story_id");
    auto* story = StoryLayer::create(group, id);
    if (!story) {
        engine::log(engine::LogPriority::error, "battle", "There is no story %d of group %d", id, group);
        return;
    }
    battleManager->LockStateTransition();
    SettingLayer::setAvailable(false);
    setBattleSpeed(true, 1);
    addChild(story, kStoryZ);
    story->setTag(kWindowTag);
    if (AutoPlayLayer::getInstance()->isAuto()) story->readByItself();
    story->onStorySkillStart([this] {
        SettingLayer::setAvailable(hasSettings);
        battleManager->UnlockStateTransition();
        if (!BattleNode::getInstance()->isCooperative() && My::player()->isTutorialCompleted()) {
            restoreBattleSpeed();
        }
    });
}

}  // namespace Battle

#include "Classes/Battle/View/Party/BattleHeaderLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/DropAggregateNode.h"
#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

enum QuestType { Accessor = 11, WeeklyAccessor = 13 };

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

}  // namespace

bool BattleHeaderLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(640, 50));
    BattleManager* battle = BattleManager::getInstance();
    dropNode = dynamic_cast<DropAggregateNode*>(
        battle->FindNodeByTypeIn(battle->getRootNode(), DropAggregateNode::kTypeName));
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_BattleHeader.ccbi");
    if (!layout) return true;
    addChild(layout, 10);
    const int quest = area() ? area()->getQuestType() : 0;
    const bool isScored =
        area() && (quest == AreaNode::Ranking || area()->getStageType() == AreaNode::ScoreAttack);
    const bool isRaid = !isScored && quest == AreaNode::Raid;
    const bool isAccessor = quest >= Accessor && quest <= WeeklyAccessor;
    show("scoreNode", isScored);
    show("raidNode", isRaid);
    show("ico_egg", !isAccessor);
    show("ico_accessor", isAccessor);
    if (isScored) updateScoreLabel();
    if (isRaid) updateRaidTurnLabel();
    updateDropLabel();
    battle->GetState(StateId::EnemyDrop)
        ->SetDelegator(State::PhaseEnd, this, &BattleHeaderLayer::updateDropLabel);
    return true;
}

void BattleHeaderLayer::show(const char* part, bool on) const {
    if (Node* node = layout ? layout->GetUIComponent(part) : nullptr) node->setVisible(on);
}

void BattleHeaderLayer::setText(const char* name, const std::string& text) const {
    if (auto* label = layout ? layout->GetUIComponent<engine::Label>(name) : nullptr) label->setString(text);
}

void BattleHeaderLayer::updateDropLabel() {
    if (!dropNode) return;
    setText("bitCount", std::to_string(dropNode->getTotalBit()));
    setText("eggCount", std::to_string(dropNode->getTotalDropEgg()));
}

void BattleHeaderLayer::updateScoreLabel() {
    long long total = 0;
    if (StatisticNode* statistic = StatisticNode::getInstance()) {
        for (ScoreNode* floor : statistic->GetChildren<ScoreNode>()) {
            const double score = floor->GetModel()->GetValue<double>("floor_score_total");
            total = static_cast<long long>(static_cast<double>(total) + score);
        }
    }
    setText("scoreCount", Quorvane::Number::toStringWithCommas(total));
}

void BattleHeaderLayer::updateRaidTurnLabel() {
    if (!area()) return;
    const int left = area()->getTurnLimit() - BattleNode::getInstance()->getTotalTurn() + 1;
    setText("raidTurn", Quorvane::Number::format(
                            left, Quorvane::Localized::textOf("BattleScene", "RAID_LIMIT_TURN_IN_HEADER")));
}

void BattleHeaderLayer::animationHeaderLayer() {
    if (!layout) return;
    layout->stopAllActions();
    layout->setScale(1);
    layout->runAction(
        engine::Sequence::create(engine::ScaleTo::create(0.05f, 1.2f), engine::ScaleTo::create(0.05f, 1)));
}

Vec2 BattleHeaderLayer::getHeaderEggWorldPos() const {
    if (!layout) return convertToWorldSpace({});
    return layout->convertToWorldSpace(layout->getAnchorPointInPoints()) -
           Vec2(0.8f * layout->getContentSize().width, 0);
}

void BattleHeaderLayer::setVisible(bool on) {
    if (layout) layout->setVisible(on);
}

}  // namespace Battle

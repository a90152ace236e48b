#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

namespace {

struct Kind {
    BlockType type;
    const char *icon, *key;
};
constexpr Kind kKinds[] = {
    {BlockType::Jammer, "ico_PanelBreakJammer.png", "PANEL_BREAK_JAMMER"},
    {BlockType::TimeBomb, "ico_PanelBreakTimeBomb.png", "PANEL_BREAK_TIME_BOMB"},
    {BlockType::FixTimeBomb, "ico_PanelBreakTimeBomb.png", "PANEL_BREAK_TIME_BOMB"},
    {BlockType::Damage, "ico_PanelBreakDamage.png", "PANEL_BREAK_DAMAGE"},
    {BlockType::Worm, "ico_WormBreak.png", "PANEL_BREAK_WORM"},
    {BlockType::None, "ico_PanelBreakFreeze.png", "PANEL_BREAK_FREEZE"},
};

Kind kindOf(BlockType type) {
    for (const Kind& kind : kKinds) {
        if (kind.type == type) return kind;
    }
    return {type, "", ""};
}

}  // namespace

bool PanelBreakStatusNode::checkConditionActive() {
    const bool active = StatusNodeBase::checkConditionActive();
    if (active != reportedActive && GetManager())
        GetManager()->PostMessage(new Message(MessageType::PanelBreak));
    reportedActive = active;
    return active;
}

std::string PanelBreakStatusNode::getIconName() const {
    return kindOf(getTargetType()).icon;
}

std::string PanelBreakStatusNode::getDescription(bool showTurns, bool showCount) {
    return getDescriptionWithKey(kindOf(getTargetType()).key, showTurns, showCount);
}

}  // namespace Battle

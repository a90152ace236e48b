#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"

#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"

#include <algorithm>
#include <iterator>

namespace Battle {
namespace {

template <class Status>
bool is(NodeBase* status) {
    return dynamic_cast<Status*>(status) != nullptr;
}
bool isSmallerBomb(NodeBase* status) {
    auto* range = dynamic_cast<ChangeBombRangeStatusNode*>(status);
    return range && range->getStatusType() == StatusNodeBase::Debuff;
}

struct Kind {
    const char* word;
    bool (*covers)(NodeBase* status);
    const char *preventsIcon, *invalidatesIcon;  // so many times; as long as it lasts
    const char* key;                             // "TOLERANCE_..."
};
constexpr Kind kKinds[] = {
    {"virus", is<TurnDamageStatusNode>, "iconVirusPrevention.png", "ico_VirusInvalid.png", "VIRUS"},
    {"poison", is<PoisonStatusNode>, "", "ico_PoisonBreak.png", "POISON"},
    {"hungup", is<HungupStatusNode>, "ico_skillbindPrevention.png", "ico_SkillBindInvalid.png", "SKILLBIND"},
    {"sleep", is<SleepStatusNode>, "ico_sleepPrevention.png", "ico_SleepInvalid.png", "SLEEP"},
    {"hacking", is<HackingStatusNode>, "", "ico_HackInvalid.png", "HACKING"},
    {"dark", is<DarkPanelStatusNode>, "ico_DarkPrevention.png", "ico_DarkInvalid.png", "DARK"},
    {"time_limit", is<TapTimeLimitStatusNode>, "ico_TimeLimitPrevention.png", "ico_TimeLimitInvalid.png",
     "TIME_LIMIT"},
    {"bomb_small", isSmallerBomb, "ico_BombSmallPrevention.png", "ico_BombSmallInvalid.png", "BOMB_SMALL"},
};

const Kind* kindOf(const ToleranceStatusNode& status) {
    const std::string word = status.getToleranceEffect();
    auto kind = std::find_if(std::begin(kKinds), std::end(kKinds),
                             [&word](const Kind& candidate) { return word == candidate.word; });
    return kind == std::end(kKinds) ? nullptr : kind;
}

}  // namespace

bool ToleranceStatusNode::isTargetStatus(NodeBase* status) const {
    const Kind* kind = kindOf(*this);
    if (!kind || !kind->covers(status)) return false;
    return !is<TurnDamageStatusNode>(status) || !isInvalidateToleranceVirus();
}

// Who makes use of viruses can't be protected from them.
bool ToleranceStatusNode::isInvalidateToleranceVirus() const {
    return hasActiveStatus<VirusCompilerStatusNode>(GetParent());
}

void ToleranceStatusNode::checkToleranceVirus() {
    if (!GetParent() || getToleranceEffect() != "virus" || isInvalidateToleranceVirus()) return;
    for (auto* virus : GetParent()->GetChildren<TurnDamageStatusNode>()) {
        virus->deleteNodeImmediately();
        postOwnerUpdate();
    }
}

bool ToleranceStatusNode::isValidToleranceVirusPanel() const {
    if (getToleranceEffect() != "virus") return false;
    return (getTurn() == -1 && getToleranceCount() == -1) || getTurn() > 0 ||
           getTapCount() < getToleranceCount();
}

void ToleranceStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* other : target->GetChildren<ToleranceStatusNode>()) {
        if (!other->isAbility() && other->getToleranceEffect() == getToleranceEffect()) other->deleteNode();
    }
}

void ToleranceStatusNode::updateTurn() {
    if (getToleranceCount() != 0) return StatusNodeBase::updateTurn();
    deleteNode();
    postOwnerUpdate();
}

std::string ToleranceStatusNode::getIconName() const {
    const Kind* kind = kindOf(*this);
    if (!kind) return "";
    return getToleranceCount() < 0 ? kind->invalidatesIcon : kind->preventsIcon;
}

std::string ToleranceStatusNode::getDescription(bool showTurns, bool showCount) {
    const Kind* kind = kindOf(*this);
    if (!kind) return "";
    const bool isUnlimited = getToleranceCount() < 0;
    return getDescriptionWithKey(
        std::string("TOLERANCE_") + kind->key + (isUnlimited ? "_INVALID" : "_PREVENTION"),
        isUnlimited && showTurns, !isUnlimited && showCount);
}

}  // namespace Battle

#include "Classes/Battle/Common/Status/GutsStatusNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"

#include <algorithm>

namespace Battle {

long long GutsStatusNode::getApplyHP(long long hp, long long maxHp, long long damage) {
    if (number("count") == 0) return hp;
    const auto val = static_cast<double>(getValue());
    const long long least =
        Arithmetic::truncate(text("option") == "rate" ? static_cast<double>(maxHp) * val : val);
    if (least < hp) return hp;
    setInvokeGuts(1);
    return least;
}

// Only turns in which it has held count.
void GutsStatusNode::updateTurn() {
    const int count = number("count");
    if (isAbility() || count < 0 || getInvokeGuts() == 0) return;
    setInvokeGuts(0);
    GetModel()->SetValue("count", std::max(count - 1, 0));
    if (count <= 1) deleteNode();
    postOwnerUpdate();
}

std::string GutsStatusNode::getDescription(bool, bool) {
    using Quorvane::Localized;
    const char* section = "StatusDescription";
    const int count = number("count");
    std::string description = Localized::textOf(section, "GUTS");
    if (count > 0) {
        description += ' ' + Quorvane::Number::format(count, Localized::textOf(section, "REMAIN_TIME"));
    } else if (count < 0) {
        description += ' ' + Localized::textOf(section, "CONDITION_SATISFY_RELEASE");
    }
    return description;
}

}  // namespace Battle

/*
 * Turns a fever drop rate into an icon and a text by comparing it with the usual rate of that kind
 * of panel. Both go through kindOf, so they agree on when there is nothing to show.
 */
#include "Classes/Battle/Common/Status/Drop/FeverDropBlockStatusNode.h"

namespace Battle {

namespace {

// By the kinds of panels, from 1: what usually comes, and what more or less of it is called.
struct Kind {
    float usual;
    const char *icon, *key;
};
constexpr Kind kKinds[] = {{2.0f, "DropPanel", "FEVER_DROP_PANEL"},
                           {0.5f, "DropCrashPanel", "FEVER_DROP_CRASH_PANEL"},
                           {0.5f, "DropHeart", "FEVER_DROP_HEART_PANEL"},
                           {0.1f, "DropBomb", "FEVER_DROP_BOMB"}};

// Gives null for an unknown kind and also for a rate equal to the usual one. Past this point a
// rate is thus either above or below.
const Kind* kindOf(const FeverDropBlockStatusNode& status) {
    const auto kind = static_cast<std::size_t>(status.getFeverBlockType(status.getBlockType()));
    const bool isKnown = kind >= 1 && kind <= 4 && status.getBlockRate() != kKinds[kind - 1].usual;
    return isKnown ? &kKinds[kind - 1] : nullptr;
}

}  // namespace

std::string FeverDropBlockStatusNode::getIconName() const {
    const Kind* kind = kindOf(*this);
    if (!kind) return "ico_Kari.png";
    // For the second kind, a rate of 0.7 against the usual 0.5 gives "ico_UP_DropCrashPanel.png".
    return std::string(getBlockRate() > kind->usual ? "ico_UP_" : "ico_DOWN_") + kind->icon + ".png";
}

std::string FeverDropBlockStatusNode::getDescription(bool showTurns, bool showCount) {
    const Kind* kind = kindOf(*this);
    const std::string key =
        kind ? (getBlockRate() > kind->usual ? "UP_" : "DOWN_") + std::string(kind->key) : "";
    return getDescriptionWithKey(key, showTurns, showCount);
}

}  // namespace Battle

/*
 * Puts a unit's bug count on an icon in one of six states, each with its own balloon. init names
 * the layout's nodes for UnitIcon, and the show methods then pick a state and a timeline, passing
 * on a callback where an animation has an end to wait for.
 */
#include "Classes/View/Widget/Thumbnail/BugIcon.h"

#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

BugIcon* BugIcon::create() {
    return engine::make<BugIcon>();
}

bool BugIcon::init() {
    static const Parts parts{
        "View/Common_bugItem.ccbi",
        "Default Timeline",
        {"normal", "limit", "max", "gray", "shine", "miss"},
        {"value_normal", "value_limit", "value_gray", "value_shine", "value_miss"},
        {"balloon_normal", "balloon_limit", "balloon_max", "balloon_gray", "balloon_shine", "balloon_miss"}};
    return UnitIcon::init(parts);
}

void BugIcon::show(UnitModel* unit) {
    // The maximum is tested first, so a unit for which both tests hold shows "max" and not
    // "limit".
    const char* state = unit->isBugMax() ? "max" : unit->isBugLimit() ? "limit" : "normal";
    showState(unit->getBug(), state, "Default Timeline");
}

void BugIcon::showNormal(UnitModel* unit) {
    showState(unit->getBug(), "normal", "Default Timeline");
}

void BugIcon::showShine(UnitModel* unit) {
    showState(unit->getBug(), "shine", "Default Timeline");
}

void BugIcon::showGray(UnitModel* unit) {
    // The gray state has two pictures, and exactly one is on: which one depends on whether the
    // unit is at its maximum.
    setShown("normal_gray", !unit->isBugMax());
    setShown("max_gray", unit->isBugMax());
    showState(unit->getBug(), "gray", "Default Timeline");
}

void BugIcon::showJump(UnitModel* unit, const Ended& ended) {
    showState(unit->getBug(), "normal", "jump", ended);
}

void BugIcon::showFail(UnitModel* unit, const Ended& ended) {
    // Unlike the jump, which plays over the normal state, a failure has both a state and a
    // timeline of its own.
    showState(unit->getBug(), "miss", "miss", ended);
}

void BugIcon::addBalloonPosition(const Vec2& offset) {
    moveBalloons(offset);
}

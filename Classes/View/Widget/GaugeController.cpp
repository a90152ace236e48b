/*
 * Shows a rate by scaling a node along one axis, with its anchor on the edge that stays put.
 * setControlNode records the node's geometry, and setupType starts from that record each time, so
 * changes of type do not add up. The setters may come in any order: without a node they only store
 * their values, which take effect once it is set.
 */
#include "Classes/View/Widget/GaugeController.h"

#include "platform/engine/node/Node.h"

namespace {

struct Growth {
    Vec2 anchor;  // the middle of the edge that stays
    bool alongX;
};

// By type; the first keeps the node's own anchor.
constexpr Growth kGrowths[] = {
    {{}, false}, {{0.5f, 0}, false}, {{0.5f, 1}, false}, {{0, 0.5f}, true}, {{1, 0.5f}, true},
};

const Growth& growthOf(GaugeController::GAUGE_TYPE type) {
    // Values outside the enum fall back to KEEP_ANCHOR instead of reading past the table.
    bool known = type >= GaugeController::KEEP_ANCHOR && type <= GaugeController::FROM_RIGHT;
    return kGrowths[known ? type : GaugeController::KEEP_ANCHOR];
}

}  // namespace

void GaugeController::setControlNode(Node* node) {
    if (!node) return;
    controlNode = node;
    size = node->getContentSize();
    basePosition = node->getPosition();
    baseAnchor = node->getAnchorPoint();
    baseScale = node->getScale();
    setupType(type);
}

void GaugeController::setType(GAUGE_TYPE newType) {
    type = newType;
    setupType(type);
}

void GaugeController::setRate(float newRate) {
    rate = newRate < 0 ? 0 : newRate < 1 ? newRate : 1;  // what is no number counts as full
    updateBarRate();
}

void GaugeController::setupType(GAUGE_TYPE shownType) {
    if (!controlNode) return;
    const Growth& growth = growthOf(shownType);
    // The address of the first entry marks KEEP_ANCHOR, whose own anchor in the table is only a
    // filler.
    Vec2 anchor = &growth == kGrowths ? baseAnchor : growth.anchor;
    Vec2 moved = anchor - baseAnchor;
    // Resets both axes, since an earlier type may have shrunk the other one; updateBarRate sets
    // only the axis in use.
    controlNode->setScale(baseScale);
    controlNode->setAnchorPoint(anchor);
    // Makes up for the new anchor: at scale 1, a width of 200 going from anchor 0.5 to 0 moves x
    // by -100, which leaves the node where it was.
    controlNode->setPosition(basePosition + Vec2(size.width * moved.x, size.height * moved.y));
    updateBarRate();
}

void GaugeController::updateBarRate() {
    if (!controlNode) return;
    if (growthOf(type).alongX) {
        controlNode->setScaleX(rate * baseScale);
    } else {
        controlNode->setScaleY(rate * baseScale);
    }
}

/*
 * Puts an arrow at a node and keeps it there while the node moves. `show` adds one arrow to the
 * running scene, records it with its target and a watch, and lets it call `follow` from a
 * scheduled step; `hide` undoes all of this, also when the watch sees the target leave. Others can
 * make an arrow themselves and call `follow` on their own, without the shared record.
 */
#include "Classes/View/Guide/TutorialArrow.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/node/StageWatch.h"
#include "platform/engine/runtime/Director.h"

#include <memory>
#include <utility>

namespace {

constexpr int kZ = 10000;
constexpr const char* kFollow = "TutorialArrow";

struct Shown {
    // Weak, since the scene owns the arrow and the target belongs to its screen; either may go
    // first.
    engine::WeakPtr<TutorialArrow> arrow;
    engine::WeakPtr<Node> target;
    std::unique_ptr<engine::StageWatch> watch;
};

Shown& shown() {
    // Never deleted, so no destructor runs for it when the program exits.
    static auto* only = new Shown;
    return *only;
}

}  // namespace

void TutorialArrow::show(Node* target, Direction direction) {
    Scene* scene = engine::Director::getInstance()->getRunningScene();
    if (!target || !scene) return;
    hide();
    auto* arrow = engine::make<TutorialArrow>(direction, 0.0f, target->getContentSize());
    scene->addChild(arrow, kZ);
    shown().arrow = arrow;
    shown().target = target;
    shown().watch = std::make_unique<engine::StageWatch>(target, nullptr, &TutorialArrow::hide);
    // Placed at once, or it would stand at the origin until the first scheduled step.
    arrow->follow(target);
    arrow->schedule(
        [arrow](float) {
            if (Node* alive = shown().target) arrow->follow(alive);
        },
        0, kFollow);
}

void TutorialArrow::hide() {
    // The record is emptied before the arrow goes, so a nested call finds nothing to do. `last`
    // keeps the watch until the end of this method.
    const Shown last = std::exchange(shown(), Shown());
    if (last.arrow) last.arrow->removeFromParent();
}

Node* TutorialArrow::getTarget() {
    return shown().arrow ? shown().target.get() : nullptr;
}

bool TutorialArrow::init(Direction where, float up, const Size& size) {
    direction = where;
    offset = up;
    targetSize = size;
    auto* picture =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
            "asset/interface/ui/duv_tutorial_arrow.ccbi");
    if (picture) addChild(picture);
    // The picture fits `Above` as it is; from below it has to be turned to point up at the target.
    if (direction == Direction::Below) setRotation(180);
    return true;
}

Vec2 TutorialArrow::placeOf(const Node* target) {
    // A node's position is given in its parent's space, so the parent converts it. The result is
    // the node's anchor point, not its middle.
    const Node* parent = target->getParent();
    return parent ? parent->convertToWorldSpace(target->getPosition()) : target->getPosition();
}

void TutorialArrow::follow(const Node* target) {
    Vec2 place = placeOf(target);
    place.y += offset;
    // Such a node is positioned by its lower left corner, so the way to its middle or upper edge
    // is added here. With a corner at (100, 40), a size of 60 x 20, `Above` and an offset of 5,
    // the arrow stands at (130, 65). Other nodes get it at their anchor point.
    if (target->isIgnoreAnchorPointForPosition()) {
        place.x += targetSize.width / 2;
        if (direction == Direction::Above) place.y += targetSize.height;
    }
    setPosition(place);
}

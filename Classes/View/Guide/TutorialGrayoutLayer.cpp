/*
 * Dims the window except for one target and lets an arrow point at it. `show` hides the node and
 * lays a picture of it over the dimming, above everything; `showTarget` leaves the node in place
 * and cuts a hole into the dimming, at a height that later dialogs can cover. Both first call
 * `hide` and then `begin`, which records overlay and target and repeats a step that moves picture
 * or hole and arrow along with the target. `hide` removes the overlay and makes a hidden target
 * visible again; it also runs when the target leaves.
 */
#include "Classes/View/Guide/TutorialGrayoutLayer.h"

#include "libs/Quorvane/View/TextureUtil.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/node/StageWatch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <memory>

using engine::ColorLayer;
using engine::Sprite;

namespace {

constexpr int kAboveAll = 100000000, kBelowDialogs = 100000;
constexpr float kFollowSeconds = 0.1f;
const engine::Color4B kDimming(0, 0, 0, 64);

// What is shown now.
struct Shown {
    engine::WeakPtr<Node> overlay, target;
    // Set by `show`; `hide` makes the target visible again only if this is true, so one that its
    // own screen has hidden stays hidden.
    bool wasHidden = false;  // by the dimming
    std::unique_ptr<engine::StageWatch> watch;
};

Shown& shown() {
    static auto* only = new Shown;
    return *only;
}

// Above the screen or the dialog that holds the target. Dialogs that come later lie above it.
int heightFor(const Node* target) {
    const Node* branch = target;
    while (branch->getParent() && branch->getParent()->getParent()) branch = branch->getParent();
    // `branch` is now the ancestor right below the root. An order of 500 there gives 100000, one
    // of 250000 stays 250000.
    return std::max(kBelowDialogs, branch->getLocalZOrder());
}

// Adds the overlay with its arrow; `follow` is called with the target while both are there.
void begin(Node* overlay, int z, Node* target, TutorialArrow* arrow,
           const std::function<void(Node*)>& follow) {
    Scene* scene = engine::Director::getInstance()->getRunningScene();
    if (!scene) return;
    overlay->addChild(arrow);
    scene->addChild(overlay, z);
    shown().overlay = overlay;
    shown().target = target;
    shown().watch = std::make_unique<engine::StageWatch>(target, nullptr, &TutorialGrayoutLayer::hide);
    auto step = [overlay, arrow, follow](float) {
        Node* alive = shown().target;
        // `hide` removes the overlay that this step belongs to, so nothing after it may touch
        // overlay or arrow.
        if (!alive) return TutorialGrayoutLayer::hide();
        overlay->setVisible(alive->isRunning());  // its screen may lie below another one
        arrow->follow(alive);
        follow(alive);
    };
    // The first step runs now, or all would stand in the wrong place until the timer's first turn,
    // 0.1 seconds later.
    step(0);
    overlay->schedule(step, kFollowSeconds, "follow");
}

}  // namespace

float TutorialGrayoutLayer::getScale(const Node* node) {
    float scale = node->getScale();
    // The root's own scale is left out, because the overlay hangs below the scene and gets that
    // one anyway. A node of 0.5 in a parent of 2 gives 1, whatever the scale of the root above
    // them.
    for (const Node* above = node->getParent(); above && above->getParent(); above = above->getParent())
        scale *= above->getScale();
    return scale;
}

Node* TutorialGrayoutLayer::getTarget() {
    return shown().target;
}

bool TutorialGrayoutLayer::isTarget(const Node* node) {
    return node && shown().target.get() == node;
}

bool TutorialGrayoutLayer::isPictured(const Node* node) {
    // Tells a target that the dimming has made invisible from one that is really hidden; GuidedTap
    // still counts the first as reachable.
    return isTarget(node) && shown().wasHidden;
}

void TutorialGrayoutLayer::hide() {
    // The record is emptied first, so a nested call finds nothing. `last` keeps the watch until
    // the end of this method.
    const Shown last = std::exchange(shown(), Shown());
    if (last.target && last.wasHidden) last.target->setVisible(true);
    if (last.overlay) last.overlay->removeFromParent();
}

void TutorialGrayoutLayer::show(Node* node, Direction direction, float offset) {
    // Must come before the picture is taken: if the same node is shown again, this makes it
    // visible first.
    hide();
    auto* overlay = ColorLayer::create(kDimming);
    engine::Texture* texture = Quorvane::TextureUtil::toOwnTexture(node);
    Sprite* picture = texture ? Sprite::createWithTexture(texture) : Sprite::create();
    picture->setFlippedY(true);
    // The picture takes the node's anchor, since `placeOf` gives the place of that point. A node
    // that ignores its anchor is positioned by its lower left corner, hence (0, 0).
    picture->setAnchorPoint(node->isIgnoreAnchorPointForPosition() ? Vec2() : node->getAnchorPoint());
    overlay->addChild(picture);
    begin(overlay, kAboveAll, node, engine::make<TutorialArrow>(direction, offset, node->getContentSize()),
          [picture](Node* target) {
              picture->setScale(getScale(target));
              picture->setPosition(TutorialArrow::placeOf(target));
          });
    // Hidden only now, after its picture has been taken.
    node->setVisible(false);
    shown().wasHidden = true;
}

void TutorialGrayoutLayer::showTarget(Node* node, const Size& size, Direction direction, float offset) {
    hide();
    auto* hole = Sprite::create();
    // The hole has the size that the caller gives, not the node's own: for a list GuidedTap passes
    // the visible part.
    hole->setTextureRect(Rect(Vec2(), size));
    hole->setAnchorPoint(node->isIgnoreAnchorPointForPosition() ? Vec2() : node->getAnchorPoint());
    auto* clip = engine::ClippingNode::create(hole);
    // Inverted, the clip draws the dimming everywhere but in the hole.
    clip->setInverted(true);
    clip->addChild(ColorLayer::create(kDimming));
    auto* overlay = Node::create();
    overlay->addChild(clip);
    // The target may still be popping in.
    begin(overlay, heightFor(node), node, engine::make<TutorialArrow>(direction, offset, size),
          [hole](Node* target) {
              hole->setScale(getScale(target));
              hole->setPosition(TutorialArrow::placeOf(target));
          });
}

/*
 * Puts small marks on other nodes. A Badge loads a layout in init(), looks up its number and "!"
 * labels, and from then on only switches visibility and the matching timeline; the variants load
 * other layouts through the same init(). The show and hide calls rely on that layout, so init()
 * must have succeeded before them. BeginnerBadge has no state: it adds a sprite to the node and
 * recognizes it later by its name.
 */
#include "Classes/View/Widget/Badge.h"

#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Label;
using engine::ScaleTo;

// ---- Number and "!" ----

Badge* Badge::create() {
    return engine::make<Badge>();
}

bool Badge::init() {
    return init("View/NumericBatch.ccbi");
}

bool Badge::init(const std::string& layoutFile) {
    if (!Node::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    if (!layout) return false;
    addChild(layout);
    // Either label may be missing from a layout, so each later use checks for null.
    countLabel = layout->getOptionalComponent<Label>("count");
    messageLabel = layout->getOptionalComponent<Label>("msg");
    if (messageLabel) messageLabel->setString("!");
    for (Label* label : {countLabel, messageLabel}) {
        if (label) label->setVisible(false);
    }
    return true;
}

void Badge::onEnter() {
    Node::onEnter();
    // The visible label tells which timeline belongs to the badge, so one that was set before it
    // entered the stage still plays. Before the first show call both labels are hidden and nothing
    // is played.
    if (countLabel && countLabel->isVisible()) {
        layout->playTimeline("Default Timeline");
    } else if (messageLabel && messageLabel->isVisible()) {
        layout->playTimeline("blink");
    }
}

void Badge::showCount(int count) {
    if (countLabel) {
        countLabel->setString(Quorvane::Number::toString(count));
        countLabel->setVisible(true);
    }
    if (messageLabel) messageLabel->setVisible(false);
    layout->playTimeline("Default Timeline");
    layout->setVisible(true);
}

void Badge::showExclamation() {
    if (countLabel) countLabel->setVisible(false);
    if (messageLabel) messageLabel->setVisible(true);
    layout->playTimeline("blink");
    layout->setVisible(true);
}

void Badge::hide() {
    // The labels keep their own visibility; only the next show call brings the layout back.
    layout->setVisible(false);
}

// ---- Its variants ----

BalloonBadge* BalloonBadge::create() {
    return engine::make<BalloonBadge>();
}

bool BalloonBadge::init() {
    return Badge::init("View/BalloonBadge.ccbi");
}

CustomBadge* CustomBadge::create(const std::string& pictureFile) {
    return engine::make<CustomBadge>(pictureFile);
}

bool CustomBadge::init(const std::string& pictureFile) {
    // This init() takes a picture, while the base's overload with the same parameter takes a
    // layout file. The call must stay qualified, or it would call itself. It also has to come
    // first because it sets `layout`.
    if (!Badge::init("View/CustomBadge.ccbi")) return false;
    if (auto* image = layout->GetUIComponent<engine::Sprite>("image")) image->setTexture(pictureFile);
    return true;
}

// ---- Where newcomers tap ----

void BeginnerBadge::addTo(Node* node, Position position) {
    // The name given to the sprite below is what keeps a second call from adding another mark.
    if (node->getChildByName("BeginnerBadge")) return;
    auto* mark = engine::Sprite::create("03_mypage/tutorial_mission/ico_Tutorial_Mission_beginner.png");
    if (!mark) return;
    const Size size = node->getContentSize();
    // The inset is 15% of the shorter side: on a node of 200 x 100 it is 15, so TopRight lands at
    // (185, 85) and TopLeft at (0, 85).
    const float inset = 0.15f * std::min(size.width, size.height);
    mark->setPosition(Vec2(position == TopRight ? size.width - inset : 0, size.height - inset));
    mark->setName("BeginnerBadge");
    node->addChild(mark);
    // Half a second up to 1.3 and half a second back to 1.0 make a pulse of one second.
    mark->runAction(engine::RepeatForever::create(
        engine::Sequence::create(ScaleTo::create(0.5f, 1.3f), ScaleTo::create(0.5f, 1.0f))));
}

void BeginnerBadge::removeFrom(Node* node) {
    node->removeChildByName("BeginnerBadge");
}

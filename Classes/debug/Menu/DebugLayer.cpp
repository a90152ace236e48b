/*
 * Builds the widgets of a debug page and leads their taps back to it. Each widget is remembered in
 * `nodes`, whether its parent is the page or the shared `menu`, so that clearing and shrinking can
 * treat them alike. Lines are drawn into `drawNode` and stay outside that list. Buttons and
 * switches without a handler of their own pass through the default callbacks, which read the
 * sender's tag and call the page's virtual method. Pages replace one another under the same
 * parent.
 */
#include "Classes/debug/Menu/DebugLayer.h"

#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/Menu/IDebugBattleSceneBase.h"
#include "Classes/debug/Menu/MainDebugLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/effect/DrawNode.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using engine::Label;

namespace {

Label* labelOf(const std::string& text, float size) {
    auto* label = Label::createWithSystemFont(text, "arial", size);
    label->setAnchorPoint(Vec2());
    return label;
}

}  // namespace

bool DebugLayer::init() {
    constexpr float kWidth = 640, kHeight = 960;
    if (!initWithColor({0, 0, 0, 200}, kWidth, kHeight)) return false;
    colorNames = {"none", "fire", "wood", "aqua", "elec"};
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    menu = engine::Menu::create();
    // With the menu at the origin, buttons use the same coordinates as widgets added to the page
    // itself.
    menu->setPosition(Vec2());
    addChild(menu);
    drawNode = engine::DrawNode::create();
    addChild(drawNode);
    // Comes last, since the page's own code needs `menu` and `drawNode` to exist.
    nodeSetting();
    return true;
}

template <class T>
T* DebugLayer::place(T* node, Vec2 position) {
    node->setPosition(position);
    addChild(node);
    // The list holds a reference, so a widget lives until `clearAllNodes` even if something else
    // takes it off the page.
    nodes.push_back(node);
    return node;
}

Label* DebugLayer::setLabel(const std::string& text, float size, Vec2 position) {
    return place(labelOf(text, size), position);
}

Node* DebugLayer::setTitleLabel(const std::string& title, Vec2 position) {
    const std::string line(44, '-');
    auto* holder = Node::create();
    Label* below = labelOf(line, 42);
    Label* text = labelOf(title, 45);
    Label* above = labelOf(line, 42);
    const float height = below->getContentSize().height;
    below->setPosition(0, 5);
    text->setPosition(0, height);
    above->setPosition(0, height + text->getContentSize().height);
    for (Label* label : {below, text, above}) holder->addChild(label);
    return place(holder, position);
}

engine::MenuItem* DebugLayer::setLabelButton(const std::string& text, Vec2 position,
                                             engine::MenuItem::Callback callback, int tag) {
    auto* item = engine::MenuItemLabel::create(labelOf(text, kButtonSize), std::move(callback));
    item->setPosition(position);
    item->setTag(tag);
    item->setAnchorPoint(Vec2());
    // Goes into the menu instead of through `place`, so it has to be added to `nodes` by hand.
    menu->addChild(item);
    nodes.push_back(item);
    return item;
}

engine::MenuItem* DebugLayer::setLabelButton(const std::string& text, Vec2 position, int tag) {
    return setLabelButton(
        text, position, [this](Ref* sender) { defaultTapCallFunc(sender); }, tag);
}

Node* DebugLayer::setToggleButton(const std::string& text, Vec2 position, bool on, Ref* target,
                                  engine::ControlHandler handler, int tag) {
    auto* holder = Node::create();
    Label* label = labelOf(text + "  ", kButtonSize);
    auto* button = ToggleButton::create();
    if (button) {
        button->setAnchorPoint(Vec2());
        button->addTarget(target, handler, ControlEvent::valueChanged);
        button->setOn(on);
        // Keep this after `setOn`: a report raised by `setOn` then doesn't carry the page's tag,
        // and a page that acts on tags isn't set off by being built.
        button->setTag(tag);
        button->setScale(0.55f);
        button->setPosition(label->getContentSize().width, -3);
    }
    holder->setTag(tag);
    holder->addChild(label);
    if (button) holder->addChild(button);
    // The button's own size ignores its scale, so it is multiplied in: a label 200 wide and a
    // button 100 wide make 255. `shrinkToFit` relies on this width.
    holder->setContentSize(label->getContentSize() +
                           Size(button ? button->getContentSize().width * button->getScale() : 0, 0));
    return place(holder, position);
}

Node* DebugLayer::setToggleButton(const std::string& text, Vec2 position, bool on, int tag) {
    return setToggleButton(text, position, on, this,
                           static_cast<engine::ControlHandler>(&DebugLayer::defaultControlCallBack), tag);
}

void DebugLayer::setLine(Vec2 from, Vec2 to, const engine::Color3B& color) {
    drawNode->drawSegment(from, to, 1, engine::Color4F(engine::Color4B(color)));
}

DebugLayer::UILayer* DebugLayer::setThumbnail(const Drelm::Framework::Battle::Model::Model* character,
                                              Vec2 position) {
    auto* thumbnail = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail.ccbi");
    if (!thumbnail) return nullptr;
    Battle::showUnitThumbnail(thumbnail, *character);
    // The anchor has to count for the position to mean the middle. An anchor above 0 also keeps
    // thumbnails out of `shrinkToFit`.
    thumbnail->ignoreAnchorPointForPosition(false);
    thumbnail->setAnchorPoint({0.5f, 0.5f});
    return place(thumbnail, position);
}

void DebugLayer::defaultTapCallFunc(Ref* sender) {
    didTapButtonCallBack(sender, static_cast<Node*>(sender)->getTag());
}

void DebugLayer::defaultControlCallBack(Ref* sender, ControlEvent event) {
    didControlCallBack(sender, event, static_cast<Node*>(sender)->getTag());
}

void DebugLayer::clearAllNodes() {
    // Works for both kinds of parent, menu and page. Pointers that the set methods returned must
    // not be used afterwards unless their holder keeps a reference.
    for (Node* node : nodes) node->removeFromParent();
    nodes.clear();
}

void DebugLayer::clearLines() {
    drawNode->clear();
}

// Room ends at the nearest widget further right whose height differs by less than 25, or else at
// the page's edge. A button at 160 with a neighbour at 278 has 278 - 8 - 160 = 110; if it is 150
// wide, its scale becomes 110 / 150, about 0.73. What fits keeps the scale it had.
void DebugLayer::shrinkToFit() {
    constexpr float kGap = 8, kRow = 25;
    for (Node* node : nodes) {
        if (node->getAnchorPoint().x > 0) continue;
        const Vec2 place = node->getPosition();
        float end = getContentSize().width;
        for (Node* other : nodes) {
            const Vec2 there = other->getPosition();
            if (std::abs(there.y - place.y) < kRow && there.x > place.x) end = std::min(end, there.x);
        }
        const float room = end - kGap - place.x, width = node->getContentSize().width;
        if (width * node->getScale() > room) node->setScale(room / width);
    }
}

void DebugLayer::giveWayTo(Node* page) {
    if (!page) return;
    page->setPosition(getPosition());
    getParent()->addChild(page, kPageZOrder);
    // Must stay last: it may destroy this page, and the lines above still need its position and
    // parent.
    removeFromParent();
}

void DebugLayer::returnMainDebugLayer() {
    // Null if no battle scene exists or it has no debug tools; the menu then opens without a scene
    // to report to.
    auto* scene = dynamic_cast<Battle::IDebugBattleSceneBase*>(Battle::BattleSceneBase::getInstance());
    giveWayTo(MainDebugLayer::create(scene));
}

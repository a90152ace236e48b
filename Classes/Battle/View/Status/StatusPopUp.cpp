#include "Classes/Battle/View/Status/StatusPopUp.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {

StatusPopUp::UILayer* StatusPopUp::readPart(const char* name) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        std::string("asset/interface/ui/duv_") + name + ".ccbi");
}

void StatusPopUp::setText(UILayer* layer, const char* name, const std::string& text) {
    if (auto* label = layer->GetUIComponentAtAll<engine::Label>(name)) label->setString(text);
}

void StatusPopUp::show(UILayer* layer, const char* name, bool on) {
    if (Node* node = layer->GetUIComponentAtAll(name)) node->setVisible(on);
}

void StatusPopUp::showCutin(UILayer* panel, const std::string& file) {
    constexpr float kWidth = 768;
    if (auto* picture = panel->GetUIComponentAtAll<Quorvane::QuorSprite>("unitTemplete"))
        picture->showInWidth(file, kWidth);
}

void StatusPopUp::tint(UILayer* layer, const std::string& label, const engine::Color3B& color) {
    if (Node* node = layer->GetUIComponentAtAll(label)) node->setColor(color);
}

void StatusPopUp::centre(Node* panel, Vec2 place) {
    panel->ignoreAnchorPointForPosition(false);
    panel->setAnchorPoint({0.5f, 0.5f});
    panel->setPosition(place);
}

Node* StatusPopUp::stack(const std::vector<Node*>& panels, float width, float margin) {
    auto* all = Node::create();
    float y = margin;
    for (auto panel = panels.rbegin(); panel != panels.rend(); ++panel) {
        const float height = (*panel)->getContentSize().height;
        centre(*panel, Vec2(width / 2, y + height / 2));
        all->addChild(*panel);
        y += height;
    }
    all->setContentSize(Size(width, y));
    return all;
}

std::string StatusPopUp::joinTribes(const CharacterNode& fighter) {
    auto named = [](const std::string& id, const std::string& name) { return id == "none" ? "" : name; };
    const std::string main = named(fighter.getTribeMainId(), fighter.getTribeMainName());
    const std::string sub = named(fighter.getTribeSubId(), fighter.getTribeSubName());
    const bool isBoth = !main.empty() && !sub.empty();
    return main + (isBoth ? Quorvane::Localized::textOf("BattleScene", "TRIBE_SEPARATOR") : "") + sub;
}

void StatusPopUp::showValue(UILayer* layer, const std::string& label, const std::string& plusLabel,
                            long long base, long long bonus) {
    const long long shown = std::max(0LL, base);
    setText(layer, label.c_str(), Quorvane::Number::toString(shown));
    setText(layer, plusLabel.c_str(), Quorvane::Number::format(bonus, bonus >= 0 ? "+%lld" : "%lld"));
    if (base == shown + bonus) return;
    const engine::Color3B color = Quorvane::Colors::toColor(base < shown + bonus ? "#00f0ff" : "#ff1e00");
    tint(layer, label, color);
    tint(layer, plusLabel, color);
}

// ---- The frame ----

StatusPopUp::UILayer* StatusPopUp::readFrame(const char* file, int color, const std::string& name,
                                             float nameWidth) {
    if (!Layer::init()) return nullptr;
    setContentSize(Size());
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("asset/images/ui/StatusIcons.plist");
    frame = readPart(file);
    if (!frame) return nullptr;
    addChild(frame);
    static constexpr const char* kColors[] = {"red", "green", "blue", "yellow"};
    for (int i = 0; i < 4; ++i) show(frame, kColors[i], i + 1 == color);
    setText(frame, "name", name);
    if (auto* label = frame->GetUIComponentAtAll<engine::Label>("name")) {
        ViewHelper::unitLabelShorten(label, nameWidth);
    }
    return frame;
}

void StatusPopUp::showContents(Node* anchor, Node* contents, std::optional<Vec2> finger) {
    const float height = contents->getContentSize().height;
    view = Quorvane::ScrollView::create(anchor->getContentSize(), contents);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setContentSize(contents->getContentSize());
    view->setGLContentOffset({});
    anchor->addChild(view);
    track = readPart("BattleStatus_scrollbar1_1");
    knob = readPart("BattleStatus_scrollbar1_2");
    if (track) scrollRatio = height / track->getContentSize().height;
    frame->setTimelineEndCallback([this, finger](const std::string& timeline) {
        if (timeline == "Appear") open(finger);
    });
    frame->playTimeline("Appear");
    if (!frame->hasTimeline("Appear")) open(finger);
}

float StatusPopUp::getLayerHeight() const {
    return frame ? frame->getContentSize().height : 0;
}

void StatusPopUp::open(std::optional<Vec2> finger) {
    Node* rail = track ? track->GetUIComponentAtAll("anchor") : nullptr;
    if (!rail || !knob || knob->getParent()) return;
    const bool isLonger = view->getViewSize().height < view->getContentSize().height;
    track->setVisible(isLonger);
    rail->addChild(knob);
    addChild(track);
    track->ignoreAnchorPointForPosition(false);
    track->setAnchorPoint({0.5f, 1});
    constexpr float kGap = 6;
    const Vec2 corner = Vec2(view->getViewSize()) + Vec2(kGap, 0);
    track->setPosition(convertToNodeSpace(finger ? *finger : view->convertToWorldSpace(corner)));
    placeKnob();
}

void StatusPopUp::placeKnob() {
    const float hidden = view->getContentSize().height - view->getViewSize().height;
    if (!knob->getParent() || hidden <= 0) return;
    const Size rail = knob->getParent()->getContentSize();
    knob->setPosition(rail.width / 2, (1 - view->getGLContentOffset().y / hidden) * rail.height);
}

void StatusPopUp::scroll(float distance) {
    if (!view) return;
    view->setGLContentOffset(view->getGLContentOffset() - Vec2(0, distance * scrollRatio));
    if (knob) placeKnob();
}

void StatusPopUp::close() {
    if (!frame) return removeFromParent();
    UILayer* closing = std::exchange(frame, nullptr);
    closing->stopAllActions();
    if (!closing->hasTimeline("Exit")) return removeFromParent();
    closing->setTimelineEndCallback([this](const std::string&) { runAction(engine::RemoveSelf::create()); });
    closing->playTimeline("Exit");
}

}  // namespace Battle

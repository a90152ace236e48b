#include "Classes/View/Widget/List/TableSearchBox.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/Sight.h"

#include <cmath>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::EditBox;

namespace {

constexpr const char* kAlwaysOpen = "ALWAYS_DISPLAY_SEARCHBOX";
constexpr float kFoldSeconds = 0.1f, kClosedArrow = 180;
constexpr int kMaxCharacters = 30;
// Swipes count this near to the list's edge and from this length on.
constexpr float kSwipeReach = 70, kSwipeLength = 50;
// The tab, from below the edge to above it.
constexpr float kTabBelow = 10, kTabAbove = 50;

}  // namespace

TableSearchBox* TableSearchBox::create(const Size& list, std::function<void(float)> makeRoom) {
    return engine::make<TableSearchBox>(list, std::move(makeRoom));
}

bool TableSearchBox::init(const Size& list, std::function<void(float)> room) {
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling_Search.ccbi");
    Node* place = layout ? layout->GetUIComponent("editBox") : nullptr;
    if (!place || !Node::init()) return false;
    makeRoom = std::move(room);
    setContentSize(list);
    layout->setPosition(list.width * 0.5f, list.height - kHeight * 0.5f);
    addChild(layout);
    layout->AddInputDelegate("btn_Reset", this);
    layout->AddInputDelegate("btn_set", this);
    layout->GetUIComponent("SearchBox")->setScaleY(0);
    layout->GetUIComponent("btn_Search")->setRotation(kClosedArrow);
    box = makeEditBox(place);
    updateButtons();
    if (engine::SettingsStore::getBool(kAlwaysOpen, true)) open();
    return true;
}

EditBox* TableSearchBox::makeEditBox(Node* place) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    constexpr float kFontSize = 30;
    const Size size = place->getContentSize();
    auto* made = EditBox::create(size, engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    made->setFont(kFont, kFontSize);
    made->setFontColor(engine::Color3B(65, 66, 88));
    made->setPlaceholderFont(kFont, kFontSize);
    made->setPlaceHolder(Quorvane::Localized::textOf("SortDialogLayer", "PLACE_HOLDER_0"));
    made->setReturnType(engine::EditBoxReturnType::done);
    made->setInputMode(engine::EditBoxInputMode::singleLine);
    made->setMaxLength(kMaxCharacters);
    made->setPosition(Vec2(size) * 0.5f);
    made->setDelegate(this);
    place->addChild(made);
    return made;
}

// ---- Open and closed ----

void TableSearchBox::open() {
    fold(true);
    if (visibleChanged) visibleChanged(true);
}

void TableSearchBox::close() {
    fold(false);
    box->closeKeyboard();
    if (visibleChanged) visibleChanged(false);
}

void TableSearchBox::fold(bool isOpen) {
    opened = isOpen;
    updateButtons();
    makeRoom(isOpen ? kHeight : 0);
    layout->GetUIComponent("btn_Search")->setRotation(isOpen ? 0 : kClosedArrow);
    Node* folding = layout->GetUIComponent("SearchBox");
    folding->stopAllActions();
    folding->runAction(engine::ScaleTo::create(kFoldSeconds, 1, isOpen ? 1 : 0));
}

void TableSearchBox::setTouchEnabled(bool on) {
    touchEnabled = on;
    updateButtons();
}

void TableSearchBox::updateButtons() {
    const bool on = opened && touchEnabled;
    for (const char* name : {"btn_Reset", "btn_set"}) {
        if (auto* button = layout->GetUIComponent<UIInputComponent>(name)) button->setTouchEnabled(on);
    }
    box->setEnabled(on);
}

// ---- Touches ----

void TableSearchBox::onEnter() {
    Node::onEnter();
    gestures = engine::TouchListener::create();
    gestures->onTouchBegan = [this](Touch*, Event*) { return touchEnabled && engine::isVisibleToRoot(this); };
    gestures->onTouchEnded = [this](Touch* touch, Event*) { gestureEnded(*touch); };
    getEventDispatcher()->addListener(gestures, this);
}

void TableSearchBox::onExit() {
    getEventDispatcher()->removeListener(gestures);
    gestures = nullptr;
    Node::onExit();
}

void TableSearchBox::gestureEnded(const Touch& touch) {
    const float edge = getContentSize().height, from = convertToNodeSpace(touch.getStartLocation()).y;
    const float way = touch.getLocation().y - touch.getStartLocation().y;
    if (std::abs(edge - from) < kSwipeReach && std::abs(way) > kSwipeLength) {
        way < 0 ? open() : close();
    } else if (from > edge - kTabBelow && from < edge + kTabAbove) {
        opened ? close() : open();
        Quorvane::AudioManager::getInstance()->playEffect("sse_036");
    }
}

bool TableSearchBox::keepsFromRows(Vec2 world) const {
    if (typingEnded == engine::Director::getInstance()->getTotalFrames()) return true;
    return opened && convertToNodeSpace(world).y > getContentSize().height - kHeight;
}

void TableSearchBox::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_Reset") {
        box->setText("");
        if (textChanged) textChanged("");
    } else if (name == "btn_set" && settingTapped) {
        settingTapped();
    }
}

void TableSearchBox::editBoxEditingDidEnd(EditBox*) {
    typingEnded = engine::Director::getInstance()->getTotalFrames();
    if (textChanged) textChanged(box->getText());
}

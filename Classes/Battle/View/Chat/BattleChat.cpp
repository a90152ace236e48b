// How the chat opens, closes and sends. BattleChatWindows.cpp makes its windows.
#include "Classes/Battle/View/Chat/BattleChat.h"

#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/Pager/TabView.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <algorithm>

using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace Battle {
namespace {

// Seconds from opening until the stamp pages appear.
constexpr float kUntilStampsShow = 0.2f;

// Calls `function` for each cell that has a message and whose button exists on its page. Cell 3 is
// looked for as "Msg_Btn_3"; empty cells and missing buttons are passed over, so callers needn't
// check for them.
template <class Function>
void forEachCell(const std::vector<BattleChat::ChatTabData>& tabs, Function function) {
    for (const auto& tab : tabs) {
        for (const auto& cell : tab.cells) {
            if (cell.message == BattleChatMessages::None) continue;
            auto name = "Msg_Btn_" + std::to_string(cell.number);
            if (auto* button = tab.page->GetUIComponentAtAll<UINodeButton>(name))
                function(tab, cell, *button);
        }
    }
}

}  // namespace

// ---- Open and closed ----

void BattleChat::open() {
    if (opened) return;
    // Set before anything is started, as the delayed callback below and onChatTimelineEnd() both
    // go by it.
    opened = true;
    scene.chatButtonDeactivate();
    Window& front = windowOf(static_cast<Mode>(chatMode));
    if (front.tabView) front.tabView->setIndex(0);
    for (Window* window : {&messages, &stamps}) {
        // Either window may lack its layer; the other one opens all the same.
        if (!window->layer) continue;
        window->layer->setVisible(true);
        window->tabView->setVisible(true);
        window->layer->playTimeline("WindowOpen");
        setChatWindowEnabled(*window, true);
    }
    if (!stamps.tabView) return;
    // The stamp pages stay hidden while the window begins to open and are shown after the delay.
    for (const ChatTabData& tab : stamps.tabs) tab.page->setVisible(false);
    scene.runAction(engine::Sequence::create(engine::DelayTime::create(kUntilStampsShow),
                                             engine::CallFunc::create([this] {
                                                 for (const ChatTabData& tab : stamps.tabs) {
                                                     // Asks `opened` again instead of just showing them:
                                                     // if the chat is closed within 0.2 seconds, the
                                                     // pages stay hidden.
                                                     tab.page->setVisible(opened);
                                                 }
                                             })));
}

void BattleChat::close() {
    if (!opened) return;
    opened = false;
    scene.chatButtonActivate();
    for (const ChatTabData& tab : stamps.tabs) tab.page->setVisible(false);
    for (Window* window : {&messages, &stamps}) {
        if (!window->layer) continue;
        // The buttons go dead before the closing animation starts, so a tap during it can't send
        // anything.
        setChatWindowEnabled(*window, false);
        window->layer->playTimeline("WindowClose");
        // With a closing timeline the tab view stays visible until onChatTimelineEnd() hides it.
        // Without one that call wouldn't come, so it is hidden at once.
        if (!window->layer->hasTimeline("WindowClose")) window->tabView->setVisible(false);
    }
}

void BattleChat::onChatTimelineEnd(const std::string& timeline) {
    // If the chat was opened again while it was still closing, the late end of "WindowClose" must
    // not hide the new view.
    if (timeline != "WindowClose" || opened) return;
    for (Window* window : {&messages, &stamps}) {
        if (window->tabView) window->tabView->setVisible(false);
    }
}

// Closed it lies unseen over the board: none of its buttons may take the board's taps.
void BattleChat::setChatWindowEnabled(Window& window, bool on) {
    std::vector<std::string> buttons = {"btn_close", "btn_stamp", "btn_format"};
    for (const ChatTabData& tab : window.tabs) buttons.push_back(tab.buttonName);
    for (const std::string& name : buttons) {
        for (Node* node : window.layer->GetUIComponentAtAllArray(name)) {
            // A name may belong to either kind of button, and several nodes may bear the same
            // name, so both casts are tried on each.
            if (auto* button = dynamic_cast<UINodeButton*>(node)) button->setTouchEnabled(on);
            if (auto* button = dynamic_cast<UISpriteButton*>(node)) button->setTouchEnabled(on);
        }
    }
    // The cells' buttons sit on the tabs' pages and are switched separately from the named ones
    // above.
    forEachCell(window.tabs, [on](auto&, auto&, UINodeButton& button) { button.setTouchEnabled(on); });
}

// ---- Texts or stamps ----

void BattleChat::setChatMode(int mode) {
    // The current mode and unknown numbers change nothing, and a window that wasn't loaded can't
    // be chosen. The old mode then stays, so `chatMode` isn't moved to a window without a layer.
    if (mode == chatMode || (mode != Messages && mode != Stamps)) return;
    if (!windowOf(static_cast<Mode>(mode)).layer) return;
    chatMode = mode;
    bringToFront(static_cast<Mode>(mode));
}

// Both windows stay open on top of each other; switching changes their order, what is visible and
// which one takes input. The one brought forward starts at its first tab.
void BattleChat::bringToFront(Mode mode) {
    if (modeSwitch) {
        // Ends a switch that is still running, so that two quick taps don't leave two animations
        // at work on the same node.
        modeSwitch->stopAllActions();
        modeSwitch->playTimeline(mode == Messages ? "txt" : "stanp");
    }
    for (Mode each : {Messages, Stamps}) {
        Window& window = windowOf(each);
        if (!window.layer) continue;
        bool isFront = each == mode;
        // The gap between 790 and 810 puts the front window above the other whichever of them was
        // added first.
        window.container->setLocalZOrder(isFront ? 810 : 790);
        if (isFront) window.tabView->setIndex(0);
        if (Node* content = window.layer->GetUIComponentAtAll("Window")) content->setVisible(isFront);
        if (auto* button = window.layer->GetUIComponentAtAll<UISpriteButton>("btn_close")) {
            button->SetEnabled(isFront);
        }
        setChatInputEnabled(window, isFront);
    }
}

// Settles which of two open windows answers, while setChatWindowEnabled() settles whether the chat
// answers at all. A button takes part only if both have let it.
void BattleChat::setChatInputEnabled(Window& window, bool on) {
    for (const ChatTabData& tab : window.tabs) {
        for (Node* node : window.layer->GetUIComponentAtAllArray(tab.buttonName)) {
            auto* button = dynamic_cast<UINodeButton*>(node);
            if (!button) continue;
            // The tab buttons of the rear window must not swallow touches, or they could keep them
            // from the front one.
            button->setSwallowsTouches(on);
            button->SetEnabled(on);
        }
    }
    forEachCell(window.tabs, [on](auto&, auto&, UINodeButton& button) {
        button.SetEnabled(on);
        button.setVisible(on);
    });
}

// ---- Taps ----

void BattleChat::OnTouchEnded(Touch*, Node* node) {
    std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_stamp") return setChatMode(Stamps);
    if (name == "btn_format") return setChatMode(Messages);
    if (name == "btn_close") {
        // Closing is asked of the scene and not done here directly.
        scene.chatWindowClose();
        Quorvane::AudioManager::getInstance()->playEffect("sse_036");
        return;
    }
    Window& window = windowOf(static_cast<Mode>(chatMode));
    // Tab buttons are tried first; a tap that changes the tab sends no message.
    if (goToTab(window, name)) return;
    for (const ChatTabData& tab : window.tabs) {
        // Cells are told apart by number alone, and another tab may use the same one, so only the
        // selected tab is searched.
        if (tab.type != window.selected) continue;
        for (const ChatCellData& cell : tab.cells) {
            bool isTapped = name == "Msg_Btn_" + std::to_string(cell.number);
            if (isTapped && cell.message != BattleChatMessages::None)
                return scene.showChatMessage(cell.message);
        }
    }
}

bool BattleChat::goToTab(Window& window, const std::string& buttonName) {
    auto tab = std::find_if(window.tabs.begin(), window.tabs.end(),
                            [&](const ChatTabData& one) { return one.buttonName == buttonName; });
    // False tells the caller that the name is no tab's and may still be a cell's.
    if (tab == window.tabs.end()) return false;
    window.tabView->setIndex(tab->index);
    // Enables the cells of all tabs in this window, not just of the one chosen.
    forEachCell(window.tabs, [](auto&, auto&, UINodeButton& button) { button.SetEnabled(true); });
    // Balloons belong to the text window; a change of stamp tab plays none.
    if (&window == &messages) playBalloons("BalloonOpenNoSound");
    return true;
}

// ---- Balloons ----

void BattleChat::OnEventCallback(Node*, const std::string& name) {
    // The names come from the animation's events and must match them letter for letter, odd
    // spelling included.
    if (name == "Baloon_1_Op") playBalloons("BalloonOpenNoSound");
    if (name == "baloon_All_Close") playBalloons("BalloonClose");
}

void BattleChat::playBalloons(const char* timeline) {
    forEachCell(messages.tabs, [timeline](const ChatTabData& tab, const ChatCellData& cell, auto&) {
        // The balloon is a layer beside its button: cell 3 has "Msg_3" and "Msg_Btn_3". As
        // forEachCell() goes by the button, a balloon without one isn't played.
        UILayer* balloon = tab.page->GetChildLayer("Msg_" + std::to_string(cell.number));
        if (balloon) balloon->playTimeline(timeline);
    });
}

// An empty string means that the message has no picture.
std::string BattleChat::getStampPicture(BattleChatMessages message) const {
    auto found = stampPictures.find(message);
    return found == stampPictures.end() ? "" : found->second;
}

// Looked up by the picture's path, not by the message, so getStampPicture() comes first. An empty
// string means no voice.
std::string BattleChat::getStampVoice(const std::string& picturePath) const {
    auto found = stampVoices.find(picturePath);
    return found == stampVoices.end() ? "" : found->second;
}

}  // namespace Battle

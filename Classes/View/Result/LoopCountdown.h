#pragma once

#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// Between two battles of a loop: counts down to the next one, and lets the player stop the loop.
class LoopCountdown : public Drelm::Framework::UI::IUIInputDelegate {
public:
    explicit LoopCountdown(Node* screen) : screen(screen) {}  // which has it as a member

    // It is the layout's child layer "countDwonLayer", hidden until `start`.
    void init(Drelm::Framework::UI::UILayer* whole);
    // Where others take the touches ahead of the scene graph's order.
    void setFixedPriority(int value);
    // One of the two is called. When the player stops it, the loop has ended already. `runs`: those behind
    // him.
    void start(std::function<void()> over, std::function<void()> stopped,
               int runs = AutoPlayModel::getLoopCount() - 1);
    void cancel();           // without a call
    bool isRunning() const;  // or waits for the player's answer
    void OnTouchEnded(Touch* touch, Node* button) override;

private:
    void setShown(bool on);
    void run();
    void tick();
    void stop();

    Node* screen;
    Drelm::Framework::UI::UILayer *layout = nullptr, *layer = nullptr;
    std::function<void()> over, stopped;
    float elapsed = 0;
    int priority = 0;
};

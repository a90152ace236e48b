#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// A card with a text and OK, for hints and lessons. Nothing behind it can be touched. With OK it plays its
// exit, tells who waits, and goes.
class CardLayer : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    void show();  // on the running scene
    void close();
    void setFixedPriority(int priority);  // 0: the usual one

    void OnTouchEnded(Touch* touch, Node* node) override { close(); }
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }

protected:
    bool initCard(const engine::Color4B& veil, const std::string& layout, std::function<void()> closed);
    void showText(const std::string& text);
    virtual int getZ() const = 0;  // where no scene keeps a list of its dialogs
    virtual void setButtonPriority(int priority);
    virtual void willClose() {}

    Drelm::Framework::UI::UILayer* card = nullptr;

private:
    void leave();

    std::function<void()> onClose;
    bool isLeaving = false;
    Quorvane::FixedPriorityListener shield;
};

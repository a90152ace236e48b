#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// Plus and minus below a thumbnail. It tells of each count at once, the first one included, and leaves with
// the next touch beside its buttons.
class CountSelector : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Changed = std::function<void(int count)>;

    // For the caller to put on the stage. Null without a thumbnail.
    static CountSelector* show(Node* thumbnail, int count, int most, const Changed& changed);
    bool init(Node* thumbnail, int count, int most, const Changed& changed);

    void setCount(int value);  // never more than there may be, be that less than none
    void setFixedPriority(int priority);
    // In a lesson only plus can be touched, until so many are chosen or there are no more. Then it leaves.
    void showTutorial(int wanted, std::function<void()> chosen);

    void OnPressed(Touch* touch, Node* node, int repeat) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void step(Node* button, int size);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Changed changed;
    int count = 0, most = 0;
    bool isGuided = false;
};

#pragma once

#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"

// Plus and minus below a thumbnail. It tells of each count at once, the first one included, and leaves with
// the next touch beside its buttons.
class ChargeEnergyItemDialogLayer::CountSelector : public engine::Layer,
                                                   public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Changed = std::function<void(int count)>;

    // For the caller to put on the stage. Null without a thumbnail.
    static CountSelector* show(Node* thumbnail, int count, int most, const Changed& changed);
    bool init(Node* thumbnail, int count, int most, const Changed& changed);

    void setCount(int value);
    // Without one it doesn't hear of touches beside its buttons.
    void setFixedPriority(int priority);

    void OnPressed(Touch* touch, Node* node, int repeat) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void step(Node* button, int size);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Changed changed;
    int count = 0, most = 0;
};

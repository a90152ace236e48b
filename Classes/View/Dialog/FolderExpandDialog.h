#pragma once

#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
class CountSlider;

// By how much to expand the unit folder: a step brings 5 places for 10 polygons. It buys nothing itself.
class FolderExpandDialog : public Quorvane::DialogLayerBase, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // `polygons`: what to spend; 0 when the player doesn't want to. Once, whichever way it is left.
    using Answered = std::function<void(bool expand, int polygons)>;

    static FolderExpandDialog* showDialog(const Answered& answered);
    bool init(const Answered& answered);

    void onEnter() override;
    void onKeyReleased(engine::KeyCode key, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    bool init(Ref* target, Selector selector) override { return DialogLayerBase::init(target, selector); }
    void updateLabels();
    void answer(bool expand);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    CountSlider* steps = nullptr;
    Answered answered;
    bool isAnswered = false;
};

#pragma once

#include "Classes/View/Profile/SelectCustomTitleView.h"
#include "platform/engine/node/Layer.h"

#include <functional>

// One title in the list. What the player hasn't earned keeps its name to itself.
class SelectCustomTitleView::Button : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static Button* create(CustomTitleModel* title) { return engine::make<Button>(title); }
    bool init(CustomTitleModel* shown);

    CustomTitleModel* getTitle() const { return title; }
    void setOn(bool value);
    void setDisabled(bool value);
    void setCallback(std::function<void(Button* button)> function) { callback = std::move(function); }
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void refresh();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    CustomTitleModel* title = nullptr;  // the screen's list holds it
    bool on = false, disabled = false;
    std::function<void(Button*)> callback;
};

#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

class StoryModel;

namespace Battle {

class LogList;

// What a story has told so far. Its button closes it, or a tap at the bottom of the screen.
class StoryLogLayer : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    bool init() override;
    virtual void updateLogMessages(StoryModel* story, int index);  // up to the line of this index

    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onTouchEnded(Touch* touch, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    LogList* list = nullptr;
};

}  // namespace Battle

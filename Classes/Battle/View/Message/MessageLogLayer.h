#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/node/Layer.h"

namespace Battle {

class LogList;

// What was said in the battle, the newest on top. A tap above the list closes it.
class MessageLogLayer : public engine::ColorLayer {
public:
    static bool isDisableState(int stateId);

    bool init() override;
    void updateLogMessages();
    // In front of dialogs: its touches come first. 0: as the scene draws it.
    void setFixedPriority(int priority);

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override { return true; }
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;

private:
    LogList* list = nullptr;
    Quorvane::FixedPriorityListener ahead;
};

}  // namespace Battle

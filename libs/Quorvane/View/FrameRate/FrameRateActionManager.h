#pragma once

#include "libs/Quorvane/View/FrameRate/FrameRate.h"
#include "platform/engine/action/ActionManager.h"

#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace Quorvane {

// The engine's action manager, which also asks for the frame rate that the running actions need. A handler
// knows the needs of one kind of action; containers hand their members back.
class FrameRateActionManager : public engine::ActionManager {
public:
    class ActionHandler {
    public:
        virtual ~ActionHandler() = default;
        virtual bool canHandleAction(const engine::Action* action) const = 0;
        // Raises the rate to what the action needs.
        virtual void updateFrameRateForAction(FrameRate& rate, engine::Action* action, engine::Node* target,
                                              FrameRateActionManager* manager) const = 0;
    };
    // For actions of one class and those derived from it.
    template <class T>
    class ActionHandlerTemplate : public ActionHandler {
    public:
        bool canHandleAction(const engine::Action* action) const override {
            return dynamic_cast<const T*>(action) != nullptr;
        }
        void updateFrameRateForAction(FrameRate& rate, engine::Action* action, engine::Node* target,
                                      FrameRateActionManager* manager) const override {
            updateFrameRateForAction(rate, static_cast<T*>(action), target, manager);
        }
        virtual void updateFrameRateForAction(FrameRate& rate, T* action, engine::Node* target,
                                              FrameRateActionManager* manager) const = 0;
    };

    FrameRateActionManager();
    ~FrameRateActionManager() override;

    // Asked after those that are there.
    void addActionHandler(std::unique_ptr<ActionHandler> handler);
    void updateFrameRateForAction(FrameRate& rate, engine::Action* action, engine::Node* target);

    void enableFrameRateAdjustments(bool on);
    void disableFrameRateAdjustments(bool off) { enableFrameRateAdjustments(!off); }

private:
    class Private;

    std::unique_ptr<Private> state;
};

}  // namespace Quorvane

#pragma once

#include "libs/Quorvane/View/FrameRate/FrameRate.h"

namespace engine {
class Node;
}

namespace Quorvane {

// Asks for the frame rate that the emitters on screen need.
class FrameRateNodeManager {
public:
    FrameRateNodeManager();
    ~FrameRateNodeManager();
    FrameRateNodeManager(const FrameRateNodeManager&) = delete;
    FrameRateNodeManager& operator=(const FrameRateNodeManager&) = delete;

    void enableFrameRateAdjustments(bool on);
    void disableFrameRateAdjustments(bool off) { enableFrameRateAdjustments(!off); }
    void update(float seconds);  // each frame while switched on

private:
    void walkNodes(const engine::Node* node);
    void inspect(const engine::Node* node);
    bool hasReachedMaximum() const;

    FrameRate needed;
};

}  // namespace Quorvane

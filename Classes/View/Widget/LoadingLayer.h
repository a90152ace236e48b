#pragma once

#include "libs/Quorvane/View/LoadingLayerBase.h"

// The game's loading indicator: somebody hops until the answer is there.
class LoadingLayer : public Quorvane::LoadingLayerBase {
public:
    // Shows it from when the owner is on the stage until the last copy is gone or the owner has left. Keep it
    // in a member, or let the callback that you wait for capture it.
    [[nodiscard]] static std::shared_ptr<void> hold(Node* owner) {
        return LoadingLayerBase::hold(owner, &LoadingLayer::showLoading);
    }
    // Until `hideLoading`, whoever calls that.
    static void showLoading();

    void onEnter() override;

private:
    void setPortraitLayout() override {}
    void setLandscapeLayout() override {}
};

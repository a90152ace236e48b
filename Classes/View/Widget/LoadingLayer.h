#pragma once

#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "platform/engine/base/Make.h"

// The game's loading indicator.
class LoadingLayer : public Quorvane::LoadingLayerBase {
public:
    static void showLoading() { engine::make<LoadingLayer>()->show(); }

private:
    void setPortraitLayout() override {}
    void setLandscapeLayout() override {}
};

#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The home screen.
class MyPageView {
public:
    // The strip of banners.
    class Banners : public engine::Layer {
    public:
        static Banners* create() { return engine::make<Banners>(); }
    };
};

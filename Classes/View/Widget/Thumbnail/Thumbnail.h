#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The picture of a unit, with its marks.
class Thumbnail : public engine::Layer {
public:
    static Thumbnail* create() { return engine::make<Thumbnail>(); }
    bool init() override {
        setContentSize(engine::Size(100, 100));
        return true;
    }
};

#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The picture of a unit in its frame, and nothing else.
class ThumbnailSimple : public engine::Layer {
public:
    static ThumbnailSimple* create() { return engine::make<ThumbnailSimple>(); }
    bool init() override {
        setContentSize(engine::Size(100, 100));
        return true;
    }
};

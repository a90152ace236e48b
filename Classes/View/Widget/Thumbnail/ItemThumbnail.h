#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The picture of an item, with its count.
class ItemThumbnail : public engine::Layer {
public:
    static ItemThumbnail* create() { return engine::make<ItemThumbnail>(); }
    bool init() override {
        setContentSize(engine::Size(100, 100));
        return true;
    }
};

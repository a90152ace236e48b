#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The picture of a weapon, with its marks.
class WeaponThumbnail : public engine::Layer {
public:
    static WeaponThumbnail* create() { return engine::make<WeaponThumbnail>(); }
    bool init() override {
        setContentSize(engine::Size(100, 100));
        return true;
    }
};

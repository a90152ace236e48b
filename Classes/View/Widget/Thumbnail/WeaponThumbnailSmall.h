#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The picture of a weapon where there is little room.
class WeaponThumbnailSmall : public engine::Layer {
public:
    static WeaponThumbnailSmall* create() { return engine::make<WeaponThumbnailSmall>(); }
    bool init() override {
        setContentSize(engine::Size(48, 48));
        return true;
    }
};

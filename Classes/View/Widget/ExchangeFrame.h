#pragma once

#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <string>

// Another picture for a stretched plate, which keeps its size and the borders of its corners. Either may be
// null.
inline void exchangeFrame(engine::NineSlice* plate, engine::SpriteFrame* frame) {
    if (!plate || !frame) return;
    const Rect insets = plate->getCapInsets();
    const Size size = plate->getContentSize();
    plate->setSpriteFrame(frame);
    plate->setCapInsets(insets);
    plate->setContentSize(size);
}

// From a sheet that is loaded.
inline void exchangeFrame(engine::NineSlice* plate, const std::string& frame) {
    exchangeFrame(plate, engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(frame));
}

#pragma once

#include "platform/engine/drawing/Sprite.h"

namespace Drelm::Framework::CCBI {

// Glows and flashes: drawn by adding its colours, whatever frame it shows.
class CCAddSprite : public engine::Sprite {
public:
    static CCAddSprite* create();

    using Sprite::setSpriteFrame;
    void setSpriteFrame(engine::SpriteFrame* frame) override;
};

}  // namespace Drelm::Framework::CCBI

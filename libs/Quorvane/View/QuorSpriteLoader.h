#pragma once

#include "libs/framework/CCBI/CCDownloadedImageLoader.h"

namespace Quorvane {

// Makes the sprites of layouts.
class QuorSpriteLoader
    : public Drelm::Framework::CCBI::CCDownloadedImageLoader::CCDownloadedImageSpriteLoader {
public:
    engine::Node* makeNode(engine::Node* parent, engine::LayoutReader* reader) override;
};

}  // namespace Quorvane

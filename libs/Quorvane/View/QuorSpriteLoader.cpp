/*
 * Gives layouts an empty `QuorSprite`, whatever the parent and the reader are.
 */
#include "libs/Quorvane/View/QuorSpriteLoader.h"

#include "libs/Quorvane/View/QuorSprite.h"

namespace Quorvane {

engine::Node* QuorSpriteLoader::makeNode(engine::Node*, engine::LayoutReader*) {
    return QuorSprite::create();
}

}  // namespace Quorvane

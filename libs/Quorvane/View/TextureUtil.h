#pragma once

namespace engine {
class Node;
class Sprite;
class Texture;
}  // namespace engine

namespace Quorvane {

// Makes one picture of a node and all it shows.
class TextureUtil {
public:
    static engine::Sprite* toSprite(engine::Node* node);    // empty for a node without size
    static engine::Texture* toTexture(engine::Node* node);  // null for one
};

}  // namespace Quorvane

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
    static engine::Texture* toTexture(engine::Node* node);  // null for one; nobody calls it yet
    // Those two draw the node where it stands and as large as it is shown, and cut off what lies outside.
    // This one draws it as its own space has it. Upside down, null for a node without size.
    static engine::Texture* toOwnTexture(engine::Node* node);
};

}  // namespace Quorvane

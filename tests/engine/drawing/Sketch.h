// Small pictures as text, so that a test shows what it expects.
#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace engine {
class Image;
class Sprite;
class Texture;
}  // namespace engine

// One letter a pixel, rows from the top: "." black or nothing, R G B Y W, "r g b" half as bright, "?"
// anything else.
std::string sketch(const engine::Image& image);
// The picture that such letters show; "." is transparent, "r g b" half transparent.
engine::Image* pictureOf(const std::string& letters);
engine::Texture* textureOf(const std::string& letters);
// Writes the picture as a PNG.
void savePicture(const std::string& letters, const std::string& path);
// A plain rectangle with its lower left corner at this place.
engine::Sprite* box(const engine::Color3B& color, Rect rect);

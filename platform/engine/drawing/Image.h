#pragma once

#include "platform/engine/base/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A decoded picture: RGBA, rows from the top, colours premultiplied by alpha. Decoding works on any thread.
class Image : public Ref {
public:
    static Image* create(int width, int height, std::vector<std::uint8_t> premultipliedPixels);

    bool initWithImageFile(const std::string& path);
    bool initWithImageData(const std::string& bytes);

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    const std::vector<std::uint8_t>& getData() const { return pixels; }
    std::vector<std::uint8_t>& getData() { return pixels; }
    bool saveToFile(const std::string& path, bool withAlpha = true) const;

private:
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

}  // namespace engine

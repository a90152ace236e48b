#pragma once

#include "platform/engine/base/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A decoded picture: RGBA, rows from the top, colours premultiplied by alpha. Files are told apart by
// content, not by name. Decoding works on any thread.
class Image : public Ref {
public:
    static Image* create(int width, int height, std::vector<std::uint8_t> premultipliedPixels);

    bool initWithImageFile(const std::string& path);
    bool initWithImageData(const std::string& bytes);
    // Only its size, many times faster: for pictures that nobody will see.
    bool measureImageFile(const std::string& path);
    // For pictures in a wrapper of the application's own: gets the bytes of a file that is no PNG and returns
    // the PNG in it, or "". Set once, before pictures are loaded.
    using Unwrapper = std::string (*)(const std::string& bytes);
    static void setUnwrapper(Unwrapper function);

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    const std::vector<std::uint8_t>& getData() const { return pixels; }
    std::vector<std::uint8_t>& getData() { return pixels; }
    // As PNG. Without alpha the picture lies on black.
    bool saveToFile(const std::string& path, bool withAlpha = true) const;

private:
    bool readFile(const std::string& path, bool withPixels);
    bool read(const std::string& bytes, bool withPixels);

    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

}  // namespace engine

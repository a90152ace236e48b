#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <cstdint>
#include <string>

namespace engine {

class Image;

// A picture that nodes share. It knows its size from the start; the GL texture is made when it is first drawn,
// and never without a display.
class Texture : public Ref {
public:
    static Texture* create(Image* image);
    // For atlases and render targets: empty pixels that are written later.
    static Texture* create(int width, int height);
    ~Texture() override;

    Size getContentSize() const { return {static_cast<float>(width), static_cast<float>(height)}; }
    int getPixelsWide() const { return width; }
    int getPixelsHigh() const { return height; }
    // The file it came from; "" for generated ones.
    const std::string& getPath() const { return path; }
    void setPath(const std::string& value) { path = value; }

    // Copies premultiplied RGBA rows into a rectangle (top-left origin).
    void updateRegion(int x, int y, int w, int h, const std::uint8_t* premultipliedPixels);
    // The pixels in memory; decoded again from the file when they have gone to the graphics card. May be null.
    Image* getImage();

    // The GL name, uploaded on demand. Only the renderer calls it, with a context.
    unsigned getGLName();

private:
    friend class RenderTexture;

    int width = 0, height = 0;
    unsigned glName = 0;
    bool dirty = true;
    std::string path;
    RefPtr<Image> image;
};

}  // namespace engine

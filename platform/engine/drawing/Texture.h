#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_set>

namespace engine {

class Image;
class SoftwareCanvas;
struct GLTarget;

enum class PixelFormat { RGBA8888, RGBA4444 };

// A picture that nodes share. It knows its size from the start; the GL texture is made when it is first
// drawn, and never without a display. Main thread only.
class Texture : public Ref {
public:
    static Texture* create(Image* image);
    // For atlases: transparent pixels that are written later. Null for an empty size.
    static Texture* create(int width, int height);
    ~Texture() override;

    Size getContentSize() const { return {static_cast<float>(width), static_cast<float>(height)}; }
    int getPixelsWide() const { return width; }
    int getPixelsHigh() const { return height; }
    // The file it came from; "" for generated ones.
    const std::string& getPath() const { return path; }
    void setPath(const std::string& value) { path = value; }
    // What was asked for when it was loaded. The pixels always keep 32 bits.
    PixelFormat getPixelFormat() const { return pixelFormat; }
    void setPixelFormat(PixelFormat value) { pixelFormat = value; }

    // Copies premultiplied RGBA rows into a rectangle (top-left origin). What lies outside is left out.
    void updateRegion(int x, int y, int w, int h, const std::uint8_t* premultipliedPixels);
    // The pixels in memory; decoded again from the file when they have gone to the graphics card. May be
    // null.
    Image* getImage();

    // Where a point of a part lies in the whole texture, from 0 to 1. The point counts from the part's upper
    // left corner as the part is shown, also when it is stored turned clockwise by 90 degrees.
    Vec2 coordinate(const Rect& part, bool rotated, Vec2 point) const {
        Vec2 inside = rotated ? Vec2(part.size.height - point.y, point.x) : point;
        return {(part.origin.x + inside.x) / static_cast<float>(width),
                (part.origin.y + inside.y) / static_cast<float>(height)};
    }

    // The GL name, uploaded on demand. 0 without a context.
    unsigned getGLName();
    // No pixel lets anything through. Known once the picture is on the graphics card; false before.
    bool isOpaque() const { return opaque; }
    // Parts of a sheet around which their own edge comes once more: scaled or turned, they read nothing
    // foreign.
    void addRimmedPart(const Rect& part) { rimmedParts.insert(keyOf(part)); }
    bool isRimmedPart(const Rect& part) const { return rimmedParts.count(keyOf(part)) != 0; }

private:
    friend class Renderer;
    friend class RenderTexture;
    friend class SoftwareCanvas;
    friend class TextureCache;

    Texture();
    void forgetGLName();
    static std::uint64_t keyOf(const Rect& part);  // whole pixels

    int width = 0, height = 0;
    PixelFormat pixelFormat = PixelFormat::RGBA8888;
    std::string path;
    RefPtr<Image> image;
    unsigned glName = 0, glContext = 0;     // the name counts only in the context that made it
    int changedTop = 0, changedBottom = 0;  // rows written since the last upload
    bool opaque = false;
    std::unordered_set<std::uint64_t> rimmedParts;

    // Render targets are drawn on one of these.
    std::unique_ptr<GLTarget> target;
    std::unique_ptr<SoftwareCanvas> canvas;
};

}  // namespace engine

// What the renderer hands on to be painted, inside this folder only.
#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/drawing/Texture.h"

#include <vector>

namespace engine {

struct BatchVertex {
    Vec3 position;  // in the target's points
    Vec2 uv;
    Color4B color;  // as the blend function wants it
    // The centres of the outermost texels of the quad's part. Without them, turned and scaled pictures would
    // show a rim of their neighbours on the sheet.
    Vec2 uvLow, uvHigh;
};

// Quads that share everything but their vertices: four each, in the order lower left, lower right, upper
// left, upper right.
struct Batch {
    std::vector<BatchVertex> vertices;
    RefPtr<Texture> texture;
    BlendFunc blend;
    RefPtr<Program> program;
    const UniformValues* uniforms = nullptr;
    bool isSolid = false;  // it covers whatever lies under it, so nothing need be blended
    // Which ways of reading the texture, each dearer than the last, its quads need.
    enum class Reading { texels, blended, limited } reading = Reading::texels;
    bool isTinted = false;  // some vertex isn't plain white
    bool isTurned = false;  // some quad doesn't stand upright
    bool isLarge = false;   // some upright quad is large
};

// In the target's pixels, from the lower left.
struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;

    PixelRect intersection(const PixelRect& o) const {
        int left = std::max(x, o.x), bottom = std::max(y, o.y);
        return {left, bottom, std::max(0, std::min(x + width, o.x + o.width) - left),
                std::max(0, std::min(y + height, o.y + o.height) - bottom)};
    }
};

}  // namespace engine

#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/base/Geometry.h"

#include <cstddef>
#include <memory>

namespace engine {

class Node;
class Texture;
struct GLTarget;
struct PixelRect;

struct Vertex {
    Vec2 position;  // in the drawing node's space
    Vec2 uv;        // 0 to 1, top-left origin
    Color4B color;  // not premultiplied; the renderer does that when the blend function asks for it
};

// Two triangles that share the edge from lower right to upper left.
struct Quad {
    Vertex bl, br, tl, tr;
};

// Where nodes draw. Node::visit pushes the node's transform; draw() hands over quads in the node's own space,
// and they are joined while texture, blend function and program stay equal. Without a target everything here
// is a cheap no-op. The same calls reach a window, an off-screen picture, or a plain pixel buffer (see
// RenderTexture).
class Renderer {
public:
    static Renderer& get();

    // False while nothing would be seen: draw() may return at once.
    bool isDrawing() const { return drawing; }

    void pushTransform(const Mat4& nodeToParent);
    void popTransform();
    const Mat4& getTransform() const;

    // A null texture fills with the plain colours. The node's program and uniforms are used.
    void drawQuads(const Quad* quads, std::size_t count, Texture* texture, BlendFunc blend, const Node* node);

    // Nested clips intersect. The rectangle is in the current node's space; its ancestors' rotation is
    // ignored.
    void pushClipRect(const Rect& rect);
    void popClipRect();

    // What is drawn between begin and end becomes a stencil for what follows until pop: its whole geometry
    // with a threshold of 1, else where the pictures' own alpha is above it. They nest, eight deep.
    void beginStencil(float alphaThreshold, bool inverted);
    void endStencil();
    void popStencil();

    void flush();

private:
    friend class GLSurface;
    friend class RenderTexture;

    Renderer();
    ~Renderer();

    // What follows goes to this target until the matching end. Render textures begin inside frames, too.
    void beginFrame(GLTarget& frame, const PixelRect& viewport, const Size& designSize);
    void beginTexture(Texture* texture);
    void endTarget();

    bool drawing = false;
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine

#include "platform/engine/drawing/Renderer.h"

namespace engine {

struct Renderer::State {
    Mat4 transform;
};

Renderer::Renderer() : state(new State) {}
Renderer::~Renderer() = default;

Renderer& Renderer::get() {
    static Renderer* renderer = new Renderer;
    return *renderer;
}

bool Renderer::isDrawing() const { return false; }
void Renderer::pushTransform(const Mat4& nodeToParent) {}
void Renderer::popTransform() {}
const Mat4& Renderer::getTransform() const { return state->transform; }
void Renderer::drawQuads(const Quad* quads, std::size_t count, Texture* texture, BlendFunc blend, const Node* node) {}
void Renderer::pushClipRect(const Rect& rect) {}
void Renderer::popClipRect() {}
void Renderer::beginStencil(float alphaThreshold, bool inverted) {}
void Renderer::endStencil() {}
void Renderer::popStencil() {}
void Renderer::flush() {}

}  // namespace engine

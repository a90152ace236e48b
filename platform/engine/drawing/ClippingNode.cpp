/*
 * Draws a node's children only inside a shape, with a clip rectangle where that is enough and a
 * stencil otherwise. Both visits set the clip under the node's own transform, take that transform
 * off again, draw through Node::visit and then undo the clip, so pushes and pops match on each
 * path. While the renderer isn't drawing, they visit without clipping.
 */
#include "platform/engine/drawing/ClippingNode.h"

#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/node/Layer.h"

#include <typeinfo>

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil) {
    ClippingNode* node = new ClippingNode;
    node->autorelease();
    if (!node->init()) return nullptr;
    node->setStencil(stencil);
    return node;
}

bool ClippingNode::isPlainRectangle() const {
    // The type must be ColorLayer exactly, since a subclass may draw something other than a filled
    // rectangle.
    return stencil && typeid(*stencil) == typeid(ColorLayer) && stencil->isVisible() &&
           stencil->getChildren().empty() && alphaThreshold >= 1 && !inverted;
}

void ClippingNode::visit() {
    Renderer& renderer = Renderer::get();
    if (!isStoredVisible()) return;
    if (!renderer.isDrawing()) return Node::visit();
    renderer.pushTransform(getNodeToParentTransform());
    if (isPlainRectangle()) {
        renderer.pushTransform(stencil->getNodeToParentTransform());
        const auto& m = renderer.getTransform().m;
        // Moving and scaling leave these four entries 0. A turn or skew does not, and a rectangle
        // with upright sides couldn't follow it.
        const bool isUpright = m[1] == 0 && m[4] == 0 && m[2] == 0 && m[6] == 0;
        if (isUpright) renderer.pushClipRect(Rect({}, stencil->getContentSize()));
        renderer.popTransform();
        if (isUpright) {  // much cheaper than a stencil
            renderer.popTransform();
            Node::visit();
            return renderer.popClipRect();
        }
    }
    renderer.beginStencil(alphaThreshold, inverted);
    if (stencil) stencil->visit();
    renderer.endStencil();
    renderer.popTransform();
    Node::visit();
    renderer.popStencil();
}

ClippingRectangleNode* ClippingRectangleNode::create(const Rect& region) {
    ClippingRectangleNode* node = new ClippingRectangleNode;
    node->autorelease();
    if (!node->init()) return nullptr;
    node->setClippingRegion(region);
    return node;
}

void ClippingRectangleNode::visit() {
    Renderer& renderer = Renderer::get();
    if (!isStoredVisible()) return;
    if (!clippingEnabled || !renderer.isDrawing()) return Node::visit();
    renderer.pushTransform(getNodeToParentTransform());
    renderer.pushClipRect(clippingRegion);
    renderer.popTransform();
    Node::visit();
    renderer.popClipRect();
}

}  // namespace engine

#include "platform/engine/drawing/ClippingNode.h"

#include "platform/engine/drawing/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil) {
    ClippingNode* node = new ClippingNode;
    node->autorelease();
    if (!node->init()) return nullptr;
    node->setStencil(stencil);
    return node;
}

void ClippingNode::visit() {
    Renderer& renderer = Renderer::get();
    if (!isStoredVisible()) return;
    if (!renderer.isDrawing()) return Node::visit();
    renderer.pushTransform(getNodeToParentTransform());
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

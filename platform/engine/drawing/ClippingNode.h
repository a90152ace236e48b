#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

// Shows its children only where the stencil is. The stencil is not a child, but sits in this node's space.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr);

    void setStencil(Node* node) { stencil = node; }
    Node* getStencil() const { return stencil; }
    // 1: the stencil's whole geometry; below: its pixels with more alpha than this.
    void setAlphaThreshold(float value) { alphaThreshold = value; }
    void setInverted(bool on) { inverted = on; }
    void visit() override;

private:
    bool isPlainRectangle() const;

    RefPtr<Node> stencil;
    float alphaThreshold = 1;
    bool inverted = false;
};

// Clips to a rectangle in its own coordinates.
class ClippingRectangleNode : public Node {
public:
    static ClippingRectangleNode* create(const Rect& region = {});

    void setClippingRegion(const Rect& region) { clippingRegion = region; }
    const Rect& getClippingRegion() const { return clippingRegion; }
    void setClippingEnabled(bool on) { clippingEnabled = on; }
    void visit() override;

private:
    Rect clippingRegion;
    bool clippingEnabled = true;
};

}  // namespace engine

#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/layout/LayoutHooks.h"
#include "platform/engine/node/Node.h"

namespace Drelm::Framework::CCBI {

// Shows its children as seen from a point in space. The layout says where that lies and what it looks at.
class CCCameraNode : public engine::Node,
                     public engine::LayoutMemberAssigner,
                     public engine::LayoutNodeListener {
public:
    static CCCameraNode* create();

    void UpdateCamera();  // after a change of the values
    const engine::Mat4& getCamera() const { return camera; }

    bool assignMember(Ref* target, const char* name, Node* node) override { return false; }
    void nodeLoaded(Node* node, engine::NodeLoader* loader) override;
    void visit() override;

private:
    engine::Vec3 eye{0, 0, 0.0001f}, centre;
    engine::Mat4 camera;
};

}  // namespace Drelm::Framework::CCBI

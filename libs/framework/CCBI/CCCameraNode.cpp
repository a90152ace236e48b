/*
 * Draws the children of a node through a view matrix made from an eye and a centre point.
 * nodeLoaded fills the points from the layout, UpdateCamera turns them into the matrix, and visit
 * only uses the stored result.
 */
#include "libs/framework/CCBI/CCCameraNode.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/layout/NodeLoader.h"

namespace Drelm::Framework::CCBI {

CCCameraNode* CCCameraNode::create() {
    return engine::make<CCCameraNode>();
}

void CCCameraNode::UpdateCamera() {
    // Up is fixed at +y, so the eye must not lie straight above or below the centre: the view
    // would have no sideways axis.
    camera = engine::Mat4::lookAt(eye, centre, {0, 1, 0});
}

void CCCameraNode::nodeLoaded(Node*, engine::NodeLoader* loader) {
    const std::pair<const char*, float*> values[] = {
        {"camPosX", &eye.x},       {"camPosY", &eye.y},       {"camPosZ", &eye.z},
        {"centerPosX", &centre.x}, {"centerPosY", &centre.y}, {"centerPosZ", &centre.z},
    };
    const ValueMap& custom = loader->customProperties();
    for (const auto& value : values) {
        auto given = custom.find(value.first);
        // A value that the layout leaves out keeps its default.
        if (given != custom.end()) *value.second = given->second.asFloat();
    }
    UpdateCamera();
}

// The camera works inside this node's own place, which the base applies after it.
void CCCameraNode::visit() {
    const engine::Mat4 place = getNodeToParentTransform();
    // The base multiplies by place next, which cancels the inverse: place * camera * inverse *
    // place = place * camera.
    engine::Renderer::get().pushTransform(place * camera * place.inverse());
    Node::visit();
    engine::Renderer::get().popTransform();
}

}  // namespace Drelm::Framework::CCBI

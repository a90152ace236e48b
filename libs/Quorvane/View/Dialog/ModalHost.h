#pragma once

namespace engine {
class Layer;
class Node;
}  // namespace engine

namespace Quorvane {

// A scene that keeps a list of the dialogs on it. A dialog shown while such a scene runs goes through it.
class ModalHost {
public:
    virtual ~ModalHost() = default;

    virtual void showModal(engine::Layer* layer) = 0;
    // On behalf of a screen: the dialog leaves and comes back with it.
    virtual void showModal(engine::Layer* layer, engine::Node* owner) = 0;
    virtual void closeModal(engine::Layer* layer) = 0;
};

}  // namespace Quorvane

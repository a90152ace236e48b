#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Drelm::Framework::UI {

// Hears the events of a layout's timelines.
class IUILayerDelegate {
public:
    virtual ~IUILayerDelegate() = default;
    virtual void OnEventCallback(Node* layer, const std::string& name) {}
};

}  // namespace Drelm::Framework::UI

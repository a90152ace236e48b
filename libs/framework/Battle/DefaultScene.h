#pragma once

#include "platform/engine/node/Layer.h"

#include <memory>
#include <string>

namespace Drelm::Framework::Battle {

class DefaultManager;

// A layer that runs a battle's manager with its own frames, and owns it.
class DefaultScene : public engine::Layer {
public:
    explicit DefaultScene(DefaultManager* manager);
    ~DefaultScene() override;
    bool init() override;
    void update(float seconds) override;

    // This scene has no named layers.
    virtual engine::Layer* GetLayer(const std::string& name) { return nullptr; }
    virtual engine::Layer* CreateLayer(const std::string& name, int zOrder) { return nullptr; }
    virtual engine::Layer* CreateUILayer(const std::string& name, int zOrder) { return nullptr; }

private:
    std::unique_ptr<DefaultManager> manager;
};

}  // namespace Drelm::Framework::Battle

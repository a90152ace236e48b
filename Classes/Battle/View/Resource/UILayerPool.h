#pragma once

#include "platform/engine/Names.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class ParticleSystem;
}

// Layers of one layout that a battle shows again and again. A layer is in use while it has a parent: add what
// you get, and let it leave its parent at its end.
class UILayerPool {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    explicit UILayerPool(std::string path);
    virtual ~UILayerPool();
    UILayerPool(const UILayerPool&) = delete;
    UILayerPool& operator=(const UILayerPool&) = delete;

    void setMaxPool(int limit);  // -1: no limit
    // One more, made in advance.
    UILayer* addPlayableUILayer();
    // A free one, as if new; above the limit one that isn't kept. Null when the layout can't be read.
    UILayer* getPlayableUILayer();

    const std::string& getPath() const { return path; }

    // All pools, for the debug screens. They are listed only between these two.
    static void startAllPooling();
    static void destroyPoolingList();
    static std::vector<UILayerPool*>* allPoolList;

private:
    struct PoolInfo {
        RefPtr<UILayer> layer;
        bool particlesSearched = false;
        std::vector<engine::ParticleSystem*> particles;  // inside the layer
    };

    UILayer* readLayer() const;
    bool isFull() const { return maxPool >= 0 && static_cast<int>(layers.size()) >= maxPool; }
    static void reset(PoolInfo& info);

    std::string path;
    std::vector<PoolInfo> layers;
    int maxPool = -1;
};

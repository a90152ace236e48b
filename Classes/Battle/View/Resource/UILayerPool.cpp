#include "Classes/Battle/View/Resource/UILayerPool.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>
#include <utility>

std::vector<UILayerPool*>* UILayerPool::allPoolList = nullptr;

namespace {

void collectParticles(const Node* node, std::vector<engine::ParticleSystem*>& found) {
    for (Node* child : node->getChildren()) {
        if (auto* particles = dynamic_cast<engine::ParticleSystem*>(child)) found.push_back(particles);
        collectParticles(child, found);
    }
}

}  // namespace

UILayerPool::UILayerPool(std::string path) : path(std::move(path)) {
    if (allPoolList) allPoolList->push_back(this);
}

UILayerPool::~UILayerPool() {
    if (!allPoolList) return;
    auto own = std::find(allPoolList->begin(), allPoolList->end(), this);
    if (own != allPoolList->end()) allPoolList->erase(own);
}

void UILayerPool::startAllPooling() {
    if (!allPoolList) allPoolList = new std::vector<UILayerPool*>;
}

void UILayerPool::destroyPoolingList() {
    delete std::exchange(allPoolList, nullptr);
}

void UILayerPool::setMaxPool(int limit) {
    maxPool = limit;
    if (limit >= 0 && static_cast<int>(layers.size()) > limit) layers.resize(static_cast<std::size_t>(limit));
}

UILayerPool::UILayer* UILayerPool::readLayer() const {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(path);
}

UILayerPool::UILayer* UILayerPool::addPlayableUILayer() {
    UILayer* layer = readLayer();
    if (layer && !isFull()) layers.push_back({layer, false, {}});
    return layer;
}

UILayerPool::UILayer* UILayerPool::getPlayableUILayer() {
    auto free = std::find_if(layers.begin(), layers.end(),
                             [](const PoolInfo& info) { return !info.layer->getParent(); });
    if (free == layers.end()) {
        const std::size_t count = layers.size();
        UILayer* fresh = addPlayableUILayer();
        if (layers.size() == count) return fresh;
        free = layers.end() - 1;
    }
    reset(*free);
    return free->layer;
}

void UILayerPool::reset(PoolInfo& info) {
    UILayer& layer = *info.layer;
    layer.stopAllActions();
    layer.setVisible(true);
    layer.setOpacity(255);
    layer.setUserData(nullptr);
    layer.setUserObject(nullptr);
    layer.setTimelineEndCallback(nullptr, nullptr);
    layer.setTimelineEndCallback(UILayer::TimelineEndFunction());  // its last user may be gone
    layer.setPosition(0, 0);
    layer.setScale(1);
    layer.setRotation(0);
    for (engine::ParticleSystem* particles : info.particles) particles->resetSystem();
    if (!std::exchange(info.particlesSearched, true)) collectParticles(&layer, info.particles);
}

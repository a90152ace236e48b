/*
 * Plays the effects of the watched nodes' statuses in turn, one visible layer at a time. An update
 * matches the statuses with the layers that exist, keeps those still needed, loads new ones and
 * removes the rest. From then on each timeline's end starts the next layer, so the round goes on
 * by itself until the effects are hidden or gone.
 */
#include "Classes/Battle/View/Status/StatusEffectUpdater.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;

namespace Battle {

StatusEffectUpdater::StatusEffectUpdater(engine::Node* parent, engine::Vec2 position)
    : parent(parent), position(position) {}

StatusEffectUpdater::~StatusEffectUpdater() {
    // The layers are children of the parent and may outlive this object, while their callbacks
    // point to it.
    for (const Effect& effect : effects) {
        effect.layer->stopAllActions();
        effect.layer->setTimelineEndCallback(nullptr);
    }
}

void StatusEffectUpdater::stop(const Effect& effect) {
    effect.layer->stopAllActions();
    effect.layer->setVisible(false);
}

// Moves a kept effect out of the list, so what remains there after an update has ended. Two
// statuses with one file get a layer each, as a layer can be taken only once.
StatusEffectUpdater::Effect StatusEffectUpdater::take(const std::string& file) {
    auto found =
        std::find_if(effects.begin(), effects.end(), [&](const Effect& one) { return one.file == file; });
    if (found != effects.end()) {
        Effect kept = std::move(*found);
        effects.erase(found);
        return kept;
    }
    constexpr float kScale = 0.5f;
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layer) return {};
    // Hidden until its turn comes.
    layer->setVisible(false);
    layer->setTimelineEndCallback([this](const std::string&) { endTimeLine(); });
    layer->setScale(kScale);
    layer->setPosition(position);
    parent->addChild(layer);
    return {file, layer};
}

void StatusEffectUpdater::updateStatus() {
    // Holds the layer even if its effect ends, so the comparison below can't meet a freed one.
    // Until `index` is set again at the end, it doesn't fit the changing list.
    const engine::RefPtr<UILayer> seen = effects.empty() ? nullptr : effects[index].layer.get();
    std::vector<Effect> next;
    for (NodeBase* node : nodes) {
        for (StatusNodeBase* status : node->GetChildren<StatusNodeBase>()) {
            const std::string file = EffectResourceManager::getInstance()->getStatusEffectFileName(
                status->getEffect(), status->getStatus());
            Effect effect = file.empty() ? Effect() : take(file);
            // An effect without a file or a layer is skipped, so every entry in the list has a
            // layer.
            if (effect.layer) next.push_back(std::move(effect));
        }
    }
    for (const Effect& ended : effects) {
        stop(ended);
        // A removed layer must not move the round on any more.
        ended.layer->setTimelineEndCallback(nullptr);
        ended.layer->removeFromParent();
    }
    effects = std::move(next);
    auto same =
        std::find_if(effects.begin(), effects.end(), [&](const Effect& one) { return one.layer == seen; });
    // If the seen layer was third and the first effect ended, the index goes from 2 to 1 and its
    // animation isn't cut short. Otherwise the round starts anew.
    if (same != effects.end() && seen->isVisible()) {
        index = static_cast<std::size_t>(same - effects.begin());  // it plays on
    } else {
        index = 0;
        startAnimation();
    }
}

void StatusEffectUpdater::startAnimation() {
    if (effects.empty() || !isVisible) return;
    effects[index].layer->setVisible(true);
    effects[index].layer->playTimeline("LOOP");
}

void StatusEffectUpdater::endTimeLine() {
    if (effects.empty()) return;
    stop(effects[index]);
    // Three effects go 0, 1, 2, 0; a single one follows itself and so repeats.
    index = (index + 1) % effects.size();
    startAnimation();
}

void StatusEffectUpdater::setEffectPos(engine::Vec2 place) {
    position = place;
    if (!effects.empty()) effects[index].layer->setPosition(place);
}

void StatusEffectUpdater::setEffectVisible(bool on) {
    // Setting the same value again changes nothing, so a running animation isn't restarted.
    if (std::exchange(isVisible, on) == on) return;
    index = 0;
    if (!on) {
        for (const Effect& effect : effects) stop(effect);
    } else {
        // Catches up with changes made meanwhile; as all layers are hidden, it starts from the
        // first.
        updateStatus();
    }
}

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// Plays the animations of the statuses on a unit or enemy over its layer, one after the other in one place.
class StatusEffectUpdater : public engine::Ref {
public:
    StatusEffectUpdater(engine::Node* parent, engine::Vec2 position);
    ~StatusEffectUpdater() override;

    void addNode(NodeBase* node) { nodes.push_back(node); }  // whose statuses; it lives longer
    void updateStatus();                                     // when they have changed
    void setEffectVisible(bool on);
    void setEffectPos(engine::Vec2 place);  // nobody calls it yet

private:
    struct Effect {
        std::string file;
        engine::RefPtr<Drelm::Framework::UI::UILayer> layer;
    };
    Effect take(const std::string& file);  // the one that plays already, or a new one
    void startAnimation();
    void endTimeLine();
    static void stop(const Effect& effect);

    engine::Node* parent;  // it owns this
    engine::Vec2 position;
    std::vector<NodeBase*> nodes;
    std::vector<Effect> effects;
    std::size_t index = 0;  // the one that is seen
    bool isVisible = true;
};

}  // namespace Battle

#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
class ThumbnailSimple;
class TotalWarCorpsModel;

// One of the player's corps at an enemy's screen: its name, and the main unit of each union unit, marked if
// that can't fight.
class TotalWarEnemyCorpsPanel : public engine::Layer {
public:
    static TotalWarEnemyCorpsPanel* create() { return engine::make<TotalWarEnemyCorpsPanel>(); }
    bool init() override;

    // `nothingFormed`: none of the player's teams can fight yet.
    void updateUI(TotalWarCorpsModel* corps, bool nothingFormed);

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::vector<ThumbnailSimple*> thumbnails;  // tagged with the union unit's number
};

#pragma once

#include "Classes/models/ItemStore/StoreCurrency.h"
#include "platform/engine/node/Node.h"

#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class QuorSprite;
}

// A picture as large as the side allows, whatever size it has: items have larger ones than purses. Without a
// file nothing shows.
void showFitted(Quorvane::QuorSprite* sprite, const std::string& file, float side);

// What the player has to pay with, at the lower right of a screen. Several currencies take turns.
class PurseBar : public engine::Node {
public:
    bool init() override;
    void show(const std::vector<StoreCurrency>& currencies);

private:
    void showOne(const StoreCurrency& currency);

    Drelm::Framework::UI::UILayer* layout = nullptr;
};

#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include <cstdint>
#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// Hit points, attack, heal and defence as tabs, and how strong the player's folder is in the chosen one. The
// screens about its shares have the choice in common; it is kept.
//
// The layout has the layers "tabs" and "totalStatus".
class StatusTabs {
public:
    using Type = TotalWarUnionStatusType;
    static constexpr Type kTypes[] = {Type::HP, Type::ATTACK, Type::HEAL, Type::DEFENSE};

    StatusTabs(Drelm::Framework::UI::UILayer* layout, std::function<void()> tapped);

    Type getType() const { return type; }
    // Each time when the screen comes to the stage: another one may have changed choice and folder.
    void refresh();

private:
    void choose(Type chosen);
    void loadInitialStatusView();
    void saveInitialStatusView() const;
    void updateTab() const;
    void updateTotalStatus() const;

    Drelm::Framework::UI::UILayer* const layout;
    Type type = Type::HP;
};

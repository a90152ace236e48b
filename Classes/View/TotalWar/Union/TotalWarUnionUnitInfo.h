#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class ThumbnailSimple;

// Tells what a unit would bring into a place of a union unit: figures, kind and weapons, or what it can do.
class TotalWarUnionUnitInfo {
public:
    // Null without "unit_thumb" in the layout.
    static std::unique_ptr<TotalWarUnionUnitInfo> create(Drelm::Framework::UI::UILayer* layout);

    // By their folder numbers; 0, or one that the player has no more: nobody. The second one's weapons are
    // shown.
    void setUp(TotalWarUnionSlotType slot, int unitSeq, int weaponUnitSeq);
    void initialize();  // nobody, in the same place

private:
    TotalWarUnionUnitInfo(Drelm::Framework::UI::UILayer* layout, ThumbnailSimple* thumbnail)
        : layout(layout), thumbnail(thumbnail) {}
    void showFigures(UnitModel* unit);
    void showText(TotalWarUnionSlotType slot, UnitModel* unit);

    Drelm::Framework::UI::UILayer* const layout;
    ThumbnailSimple* const thumbnail;
    TotalWarUnionSlotType slot = TotalWarUnionSlotType::MAIN;
};

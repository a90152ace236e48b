/*
 * Shows a union unit's main unit in a thumbnail, or clears the thumbnail.
 */
#include "Classes/View/TotalWar/Corps/MainUnitThumbnail.h"

#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

void showMainUnit(ThumbnailSimple* thumbnail, TotalWarUnionUnitModel* unionUnit) {
    constexpr auto kMain = TotalWarUnionSlotType::MAIN;
    UnitModel* unit = unionUnit->getUnitFromSlotType(kMain);
    // This changes the model, not just the picture: the main slot is set to null, even when there
    // is no thumbnail.
    if (!unit) unionUnit->setUnitFromSlotType(kMain, nullptr);
    if (thumbnail) unit ? thumbnail->set(unit) : thumbnail->clear();
}

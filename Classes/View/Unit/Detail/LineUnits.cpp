/*
 * Collects the player's units that share a base unit id and lays them out as a grid of thumbnails
 * inside a given node. The two steps are separate, so a caller can look at the collection before
 * showing it.
 */
#include "Classes/View/Unit/Detail/LineUnits.h"

#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"

Vector<UnitModel*> unitsOfLine(int baseUnitId) {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        if (unit->getBaseUnitId() == baseUnitId) units.pushBack(unit);
    }
    return units;
}

void showUnitsOfLine(const Vector<UnitModel*>& units, Node* place) {
    constexpr int kColumns = 4;
    constexpr float kStep = 120;
    const Size room = place->getContentSize();
    const UnitRows rows{kColumns, Size(kStep, kStep), 1, kStep * kColumns, room.height, room.height, false};
    Vector<ThumbnailViewModel*> models;
    for (UnitModel* unit : units) models.pushBack(ThumbnailViewModel::create(unit));
    Node* list = dialogUnits(
        models, rows, [](UnitModel* unit) { DefaultTransition::pushTo(UnitDetailView::create(unit), true); });
    // Centres the grid: it is 4 * 120 = 480 wide, so in a room of 600 it starts at 60.
    list->setPositionX((room.width - rows.width) / 2);
    // Lets the same place be filled again without piling up lists.
    place->removeAllChildren();
    place->addChild(list);
}

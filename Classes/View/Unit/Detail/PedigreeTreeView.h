#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include <functional>

namespace Quorvane {
class ThumbnailSprite;
}

// A unit's family on a map: the first form above, and below it row by row what becomes of it. Those that the
// player never had are grey. `tapped` hears of taps on them; a tap beside the map ends it.
class UnitDetailView::PedigreeTreeView : public LayoutDialog {
public:
    using Tapped = std::function<void(Quorvane::ThumbnailSprite*)>;

    static PedigreeTreeView* show(UnitDetailView* screen, UnitModel* unit, Tapped tapped);
    bool init(UnitModel* unit, Tapped tapped);
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    using Units = Vector<UnitModel*>;

    void addTree(UnitModel* root);
    Node* createForm(UnitModel* unit, bool standsForMore);
    // So many beside each other; more than three are one picture.
    void addRow(const Units& units, int row);
    void addMap(int rows, std::size_t widest);

    Node* tree = nullptr;
    Node* map = nullptr;
    Tapped tapped;
};

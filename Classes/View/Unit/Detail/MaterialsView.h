#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Unit/UnitAwakeness.h"

// What it takes to awaken a unit: a page for each form that it can become.
class UnitDetailView::MaterialsView : public LayoutDialog {
public:
    // A long press on a form opens its detail in the same way as the one below.
    struct Way {
        bool statusMax, rental, weaponResult;
    };

    static MaterialsView* show(UnitDetailView* screen, UnitModel* unit, Way way);
    bool init(UnitModel* unit, Way way);

private:
    class Pager;

    void showPage(std::size_t index);

    Vector<UnitModel::Awakeness*> awakes;
    Vector<Node*> dots;
    Pager* pager = nullptr;
};

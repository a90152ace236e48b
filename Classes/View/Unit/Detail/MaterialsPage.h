#pragma once

#include "Classes/View/Unit/Detail/MaterialsView.h"

// One awakening: who it was, who it becomes, and up to five materials.
class UnitDetailView::MaterialsPage : public engine::Layer {
public:
    static MaterialsPage* create(UnitModel::Awakeness* awakeness, MaterialsView::Way way) {
        return engine::make<MaterialsPage>(awakeness, way);
    }
    bool init(UnitModel::Awakeness* awakeness, MaterialsView::Way way);

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    static void showForm(UILayer* layout, const char* name, UnitModel* unit, MaterialsView::Way way);
    static void showMaterials(UILayer* layout, const UnitModel::Awakeness& awakeness);
};

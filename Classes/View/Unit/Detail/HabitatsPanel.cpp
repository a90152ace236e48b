/*
 * Shows a unit as a thumbnail together with the first stage of its habitats. Its init may run
 * repeatedly, so one panel can be filled anew.
 */
#include "Classes/View/Unit/Detail/HabitatsPanel.h"

#include "Classes/View/Unit/Habitat.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

bool UnitDetailView::HabitatsPanel::init(UnitModel* unit) {
    // Drops the layout of an earlier call, which would otherwise stay beneath the new one.
    removeAllChildren();
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Habitat.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* mark : {"QuestReservation_ON", "QuestReservation_OFF"}) layout->setShown(mark, false);
    // No unit is a valid state: the panel then keeps its bare layout, with both reservation marks
    // already hidden.
    if (!unit) return true;
    auto* shown = ThumbnailViewModel::create(unit);
    shown->setEnabled(false);
    if (unit->isEnhanceMaterial() || unit->isAwakeMaterial())
        shown->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
    layout->GetUIComponentAtAll<Thumbnail>("Unit_Thumb")->set(shown);
    const auto& stages = unit->getHabitats();
    // With no stages, fillHabitat gets a null stage.
    fillHabitat(layout, unit, stages.empty() ? nullptr : stages.front());
    return true;
}

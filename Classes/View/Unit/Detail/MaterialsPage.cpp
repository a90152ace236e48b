/*
 * Fills the page of a single awakening: the frame for its kind, the thumbnails of the unit before
 * and after, and the cells of its materials. Both forms go through showForm, which makes them lead
 * to their own detail, opened in the mode that way describes. Each material cell is a
 * HabitatsPanel from the layout, filled again here with the unit that is needed.
 */
#include "Classes/View/Unit/Detail/MaterialsPage.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/HabitatsPanel.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

using Page = UnitDetailView::MaterialsPage;

namespace {

constexpr int kCells = 5;

UnitDetailView* createDetail(UnitModel* unit, UnitDetailView::MaterialsView::Way way) {
    // The flags are tried in this order, so the first one set wins; with none set the ordinary
    // detail opens.
    if (way.statusMax) return UnitDetailView::createStatusMax(unit);
    if (way.rental) return UnitDetailView::createRental(unit);
    if (way.weaponResult) return UnitDetailView::createForWeaponResult(unit, nullptr);
    return UnitDetailView::create(unit);
}

}  // namespace

bool Page::init(UnitModel::Awakeness* awakeness, MaterialsView::Way way) {
    if (!Layer::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Detail_Materials.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(engine::Director::getInstance()->getWinSize()) * 0.5f);
    addChild(layout);
    for (const auto& [kind, type] :
         {std::pair("N", AwakeType::Normal), {"S", AwakeType::Super}, {"EX", AwakeType::ExAwake}}) {
        // The parts exist once per kind, and those of the other kinds are hidden. For Super,
        // bgi_ItemCell_S is shown while bgi_ItemCell_N and bgi_ItemCell_EX are not.
        for (const char* part : {"bgi_ItemCell_", "txt_WindowName_", "NecessaryArousal_Arrow_"})
            layout->setShown(std::string(part) + kind, awakeness->type == type);
    }
    showForm(layout, "BeforeUnit_Thumb", awakeness->getBase(), way);
    showForm(layout, "AfterUnit_Thumb", awakeness->getAwaked(), way);
    showMaterials(layout, *awakeness);
    return true;
}

void Page::showForm(UILayer* layout, const char* name, UnitModel* unit, MaterialsView::Way way) {
    auto* picture = layout->GetUIComponentAtAll<Thumbnail>(name);
    if (!picture || !unit) return;
    auto* shown = ThumbnailViewModel::create(unit);
    shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    picture->set(shown);
    // The callback holds its own reference to the unit, since it runs after this method is done.
    picture->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit), way](Quorvane::ThumbnailSprite*) {
        auto* events = engine::Director::getInstance()->getEventDispatcher();
        // Asks the dialogs underneath to close before the new detail is pushed; MaterialsView
        // leaves on the first of these events.
        events->dispatchCustomEvent("materialview_close_event");
        events->dispatchCustomEvent("pedigreeTreeView_close_event");
        DefaultTransition::pushTo(createDetail(unit, way), true);
    });
}

// Of stacked materials a cell says how many it takes; of others there is one cell each.
void Page::showMaterials(UILayer* layout, const UnitModel::Awakeness& awakeness) {
    int cell = 0;
    auto add = [&](UnitModel* unit) {
        // Cells are named from 1, hence the increment before the name is built.
        auto* panel = layout->GetUIComponentAtAll<HabitatsPanel>("Unit_" + std::to_string(++cell));
        if (panel) panel->init(unit);
    };
    for (const UnitModel::Material* material : awakeness.materials) {
        UnitModel* unit = UnitModel::createFromId(material->characterId);
        // A material whose unit can't be created takes up no cell.
        if (!unit) continue;
        const bool isStacked = unit->isEnhanceMaterial() || unit->isAwakeMaterial();
        unit->setBug(isStacked ? 1 : material->bug);
        // With bug 2 and count 3, a stacked material fills one cell with the count 6, while
        // another fills three cells, each with bug 2. Whatever goes beyond the fifth cell is left
        // out.
        if (isStacked) unit->setCount(material->bug * material->count);
        for (int i = 0; i < (isStacked ? 1 : material->count) && cell < kCells; ++i) add(unit);
    }
    for (int i = 1; i <= kCells; ++i) layout->setShown("Unit_" + std::to_string(i), i <= cell);
}

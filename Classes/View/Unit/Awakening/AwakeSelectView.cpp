/*
 * Shows the base unit at the head of a screen and below it a table with a row for each form it can
 * take. init keeps the controller, fills the head and hangs the table in its anchor; from then on
 * the table calls back for the row count, the cells and the taps. A row's index is also the
 * position in getAwakes(), so that list has to keep its order while the table is in use. A tap
 * stores the chosen awakeId in the controller before the pager is made from it.
 */
#include "Classes/View/Unit/Awakening/AwakeSelectView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakePagerView.h"
#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using View = UnitAwakeningView::AwakeSelectView;

namespace {

// Places for materials in a row, named from 1 to 5; what goes beyond them is not drawn.
constexpr std::size_t kPlaces = 5;

// A long press tells all about it.
void showUnit(UILayer* layout, const std::string& place, ThumbnailViewModel* shown) {
    auto* thumbnail = layout->GetUIComponent<Thumbnail>(place);
    if (!thumbnail) return;
    thumbnail->set(shown);
    // The callback keeps its own reference to the unit, because the press can come long after this
    // view model has been let go.
    thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(shown->getUnit())](auto*) { lookAtUnit(unit); });
}

void showNamed(UILayer* layout, const std::string& place, UnitModel* unit) {
    constexpr float kNameWidth = 400;
    showUnit(layout, place, ThumbnailViewModel::create(unit));
    layout->setText("txt_UnitName", unit->getName());
    if (auto* name = layout->GetUIComponent<engine::Label>("txt_UnitName"))
        ViewHelper::unitLabelShorten(name, kNameWidth);
    if (auto* bugs = layout->GetUIComponent<BugIcon>("Bug")) bugs->show(unit);
}

}  // namespace

bool View::init(UnitAwakeningKeeper* server) {
    // Without a base unit the screen is not built at all, which is why the other methods use
    // getBaseUnit() without a check.
    if (!ViewBase::init() || !server->getBaseUnit()) return false;
    // Has to be set before showBase and before the table exists, since both reach the unit through
    // it.
    keeper = server;
    auto* layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_S-ArousalList.ccbi");
    if (!layout) return false;
    addChild(layout);
    showBase(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    auto* table = ResponsiveTableView::create(this, place->getContentSize());
    table->setDelegate(this);
    place->addChild(table);
    return true;
}

void View::showBase(UILayer* layout) {
    UnitModel* unit = keeper->getBaseUnit();
    showNamed(layout, "Thumbnail", unit);
    layout->setText("txt_HP", Number::toString(unit->getHpTotal()));
    layout->setText("txt_Attack", Number::toString(unit->getAttackTotal()));
    layout->setText("txt_Heal", Number::toString(unit->getHealTotal()));
    layout->setText("txt_Defense", Number::toString(unit->getDefenseTotal()));
    layout->setText("txt_HP_Plus", Number::format(unit->getHpPlusCount(), "+%d"));
    layout->setText("txt_Attack_Plus", Number::format(unit->getAttackPlusCount(), "+%d"));
    layout->setText("txt_Heal_Plus", Number::format(unit->getHealPlusCount(), "+%d"));
}

UnlockContentsModel::Function View::getUnlockCriteria() const {
    return unlockOf(keeper);
}

void View::onEnter() {
    ViewBase::onEnter();
    showAwakeningBars(keeper, "AWAKE_UNIT_SELECT", "SELECT_CAPTION");
}

// ---- One row a form ----

long View::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(keeper->getBaseUnit()->getAwakes().size());
}

engine::TableViewCell* View::tableCellAtIndex(engine::TableView* table, long index) {
    constexpr int kOnlyWithExtendedOnes = 1008;  // they go if the player agrees
    const auto& ways = keeper->getBaseUnit()->getAwakes();
    const UnitModel::Awakeness* way = ways[static_cast<std::size_t>(index)];
    auto [cell, row, root] = listRow(table, index, "View/Unit_S-ArousalList_Item.ccbi");
    // The last row gets the end piece of the arrow, the others the normal one; with three ways
    // that is index 2.
    const bool isLast = index + 1 == static_cast<long>(ways.size()), isSuper = way->type == AwakeType::Super;
    row->setShown("ico_ArousalListArrow_Normal", !isLast);
    row->setShown("ico_ArousalListArrow_End", isLast);
    for (const char* part : {"bgi_ItemCell", "lab_ItemCell"}) {
        row->setShown(std::string(part) + "_S", isSuper);
        row->setShown(std::string(part) + "_N", !isSuper);
    }
    if (UnitModel* form = keeper->getAwaked(way->awakeId)) showNamed(row, "Thumbnail_After", form);
    // Zero means that nothing stands in the way. Any other code but 1008 shows the row's BO part,
    // yet tableCellTouched doesn't ask for the code, so such a row still opens its page.
    const int code = keeper->canAwakening(keeper->getBaseUnit(), way->awakeId);
    row->setShown("bgi_S-ArousalList_Item_BO", code != 0 && code != kOnlyWithExtendedOnes);
    showMaterials(row, way->materials);
    return cell;
}

// A stack takes one place, of others each unit.
void View::showMaterials(UILayer* row, const Vector<UnitModel::Material*>& materials) {
    std::size_t place = 0;
    for (const UnitModel::Material* material : materials) {
        // Example: a stack of 10 and then 2 ordinary units fill place 1 with the count 10, then
        // places 2 and 3. When all five are taken, the remaining materials pass through without a
        // turn of this loop.
        for (int i = 0; i < material->count && place < kPlaces; ++i) {
            UnitModel* unit = UnitModel::createFromId(material->characterId);
            // An id that gives no unit takes no place, so the next material moves up.
            if (!unit) break;
            // Raised before use, since the names count from 1; afterwards place is the number of
            // places filled.
            const std::string number = std::to_string(++place);
            const bool isStack = unit->isEnhanceMaterial() || unit->isAwakeMaterial();
            unit->setCount(isStack ? material->count : 1);
            ThumbnailViewModel* shown = ThumbnailViewModel::create(unit);
            if (isStack) shown->setStatus(ThumbnailViewModel::IndicateStatuses::Count);
            showUnit(row, "Thumbnail_" + number, shown);
            row->setText("Bug_" + number, Number::format(material->bug, "b%d"));
            // The label appears from b2 upwards; one bug is the plain case and needs no mark.
            row->setShown("Bug_" + number, material->bug > 1);
            if (isStack) break;
        }
    }
    // Every place is switched on or off, not just the filled ones, so a row that held more
    // materials before doesn't keep the surplus.
    for (std::size_t i = 1; i <= kPlaces; ++i)
        row->setShown("nod_MaterialUnit_" + std::to_string(i), i <= place);
}

void View::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    keeper->setAwakeId(
        keeper->getBaseUnit()->getAwakes()[static_cast<std::size_t>(cell->getIndex())]->awakeId);
    DefaultTransition::pushTo(AwakePagerView::create(keeper), true);
}

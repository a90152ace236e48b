#include "Classes/View/Unit/Skin/UnitSkinDictionaryView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Folder/DictionaryView.h"
#include "Classes/View/Unit/Skin/UnitSkinListView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>

using Quorvane::ISimpleThumbnail;
using Dictionary = UnitSkinView::UnitSkinDictionaryView;

bool Dictionary::init(UnitSkinKeeper* given, int item) {
    if (!ViewBase::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = given;
    skinItemId = item;
    UnitGrid::Settings settings = DictionaryView::settingsFor(getViewId());
    settings.first = SortOrder::Cost;
    settings.resetAscending = false;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    return true;
}

void Dictionary::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "SKIN_UNIT_DICTIONARY",
         Quorvane::Localized::textOf("UnitSkinView", "CAPTION_DICTIONARY")}
        .show();
    grid->showButtons();
}

UnitGrid::Entries Dictionary::makeEntries() {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        const auto skins = unit->getValidSkins();
        if (std::any_of(skins.begin(), skins.end(),
                        [this](const UnitSkinModel* skin) { return skin->getItemId() == skinItemId; }))
            units.pushBack(unit);
    }
    layout->setText("lab_UnitCount", std::to_string(units.size()));
    layout->setText("lab_UnitCountMax", std::to_string(My::player()->getFolderSize()));
    layout->setText("lab_BugMAXUnitCount", std::to_string(My::player()->getBugmaxUnitsCount()));
    for (UnitModel* unit : UnitModel::getUnitsBySkinInDictionary(skinItemId)) units.pushBack(unit);
    UnitGrid::Entries entries = UnitGrid::entriesOf(units);
    for (ISimpleThumbnail* entry : entries)
        static_cast<ThumbnailViewModel*>(entry)->setGrayout(UnitGrid::unitOf(entry)->getSeq() <= 0);
    return entries;
}

void Dictionary::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
    engine::sortByKey(
        shown, [](ISimpleThumbnail* entry) { return static_cast<ThumbnailViewModel*>(entry)->isGrayout(); });
}

ThumbnailViewModel::IndicateStatuses Dictionary::statusOf(SortOrder order) {
    return DictionaryView::statusWithoutLevel(order);
}

void Dictionary::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    keeper->setBaseUnit(UnitGrid::unitOf(thumbnail));
    DefaultTransition::pushTo(UnitSkinListView::createWithSelected(keeper, skinItemId), true);
}

void Dictionary::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    DefaultTransition::pushTo(UnitDetailView::create(unit), unit->getSeq() > 0);
}

#include "Classes/View/Unit/Weapon/TutorialUnitEquipWeaponView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/TutorialCustomDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/LessonWords.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Quorvane::HierarchicalScene;
using Quorvane::ISimpleThumbnail;
using Lesson = TutorialUnitEquipWeaponView;

namespace {

constexpr const char* kSection = "UnitEquipWeaponView";

std::string text(const char* key) {
    return Quorvane::Localized::textOf(kSection, key);
}

void goToMenu() {
    DefaultTransition::transitTo(TransitViews::Unit, DefaultTransition::kAlone);
}

bool isLentItem(ISimpleThumbnail* cell) {
    const auto* item = dynamic_cast<ItemThumbnailViewModel*>(cell);
    return item && item->getGrantWeapon() && item->getGrantWeaponCategoryPriority() < 0;
}

bool isLentUnit(ISimpleThumbnail* cell) {
    const UnitModel* unit = UnitGrid::unitOf(cell);
    return unit && unit->getSeq() < 0;
}

long placeOf(const Quorvane::SimpleThumbnailTableView::Thumbnails& cells,
             bool (*isMeant)(ISimpleThumbnail*)) {
    long place = 0;
    for (ISimpleThumbnail* cell : cells) {
        if (isMeant(cell)) return place;
        ++place;
    }
    return -1;
}

}  // namespace

// ---- The item ----

bool Lesson::init() {
    visit = std::make_unique<LessonVisit>(LessonVisit::Function::EquipAccessor,
                                          TutorialWeaponEditKeeper::cleanup);
    keeper = TutorialWeaponEditKeeper::create();
    keeper->setDelegate(this);
    keeper->prepare1st();
    return UnitEquipWeaponView::init(nullptr);
}

void Lesson::onEnter() {
    UnitEquipWeaponView::onEnter();
    HierarchicalScene::whenStill(this, [this] { begin(); });
}

void Lesson::begin() {
    constexpr int kExperienced = 100;
    if (placeOf(getWeaponItems(), isLentItem) < 0) {  // the master data lack it
        LessonVisit::complete();
        return goToMenu();
    }
    if (hasAnswered || My::player()->getRank() < kExperienced) return guide();
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        hasAnswered = true;
        if (button == DialogLayer::Button1) return guide();
        loading = LoadingLayer::hold(this);
        keeper->skipTutorial();
    };
    DialogLayer::showTwoButtonDialog(text("TUTORIAL_DIALOG_MESSAGE"), text("TUTORIAL_DIALOG_BUTTON_1"),
                                     text("TUTORIAL_DIALOG_BUTTON_2"), engine::whileAlive(this, answered));
}

void Lesson::guide() {
    sayInLesson(this, kSection, {"TUTORIAL_1", "bgi_Tutorial_accessor1", false},
                [this] { GuidedTap::row(this, tableView, placeOf(getWeaponItems(), isLentItem)); });
}

void Lesson::thumbnailTapped(int index, ISimpleThumbnail* thumbnail) {
    if (!isLentItem(thumbnail)) return;
    UnitEquipWeaponView::thumbnailTapped(index, thumbnail);
    GuidedTap::button(this, layout, "btn_ok");
}

void Lesson::successSkipTutorial() {
    loading = nullptr;
    LessonVisit::complete();
    DialogLayer::showOKDialog(text("TUTORIAL_SKIP"), [](auto*, auto) { goToMenu(); });
}

// He may leave, or begin the lesson by himself.
void Lesson::failSkipTutorial(int code) {
    giveUp(loading, code);
}

// ---- The unit ----

// The lent one comes first, whatever the player has chosen for his own lists.
UnitGrid::Settings Lesson::TutorialSelectUnitView::getSettings() const {
    UnitGrid::Settings settings;
    settings.filter = settings.order = {"", ""};
    settings.first = SortOrder::Seq;
    settings.ascending = true;
    return settings;
}

void Lesson::TutorialSelectUnitView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
}

void Lesson::TutorialSelectUnitView::onEnter() {
    SelectUnitView::onEnter();
    HierarchicalScene::whenStill(this, [this] {
        if (UnitTab* tab = grid->getTab()) tab->setIndex(0);
        grid->updateContents();
        sayInLesson(this, kSection, {"TUTORIAL_2"}, [this] {
            GuidedTap::row(this, grid->getTable(), placeOf(grid->getShown(), isLentUnit));
        });
    });
}

void Lesson::TutorialSelectUnitView::thumbnailTapped(int index, ISimpleThumbnail* thumbnail) {
    if (isLentUnit(thumbnail)) SelectUnitView::thumbnailTapped(index, thumbnail);
}

// ---- The weapon ----

void Lesson::TutorialSelectEquipWeaponView::onEnter() {
    SelectEquipWeaponView::onEnter();
    HierarchicalScene::whenStill(this, [this] {
        sayInLesson(this, kSection, {"TUTORIAL_3"}, [this] { GuidedTap::row(this, weaponTable, 0); });
    });
}

void Lesson::TutorialSelectEquipWeaponView::tableCellTouched(engine::TableView* table,
                                                             engine::TableViewCell* cell) {
    if (!selectedInfos.empty()) return;
    SelectEquipWeaponView::tableCellTouched(table, cell);
    sayInLesson(this, kSection, {"TUTORIAL_4"}, [this] { GuidedTap::button(this, layoutLayer, "btn_ok"); });
}

void Lesson::TutorialSelectEquipWeaponView::askToSettle(const std::string& question,
                                                        const DialogLayer::Callback& answered) {
    auto* dialog = DialogLayer::showYesNoDialog(question, answered, this);
    if (auto* lesson = dynamic_cast<TutorialCustomDialogLayer*>(dialog)) lesson->showTutorial();
}

void Lesson::TutorialSelectEquipWeaponView::successEdit() {
    loading = nullptr;
    LessonVisit::complete();
    goToMenu();
}

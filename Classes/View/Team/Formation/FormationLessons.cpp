#include "Classes/View/Team/Formation/FormationLessons.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/TeamView.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <functional>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::ISimpleThumbnail;

namespace {

void tell(const char* key, std::function<void()> then) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("TeamFormationView", key), std::move(then),
                                    kVeil);
}

// In later versions of the tutorial the new friend leads.
bool changesLeader() {
    return AreaModel::getTutorialVersion(true) > 4;
}

bool canBeChosen(ISimpleThumbnail* entry) {
    auto* thumbnail = dynamic_cast<ThumbnailViewModel*>(entry);
    return thumbnail && thumbnail->getUnit() && thumbnail->isEnabled();
}

bool canTakeWeapon(UnitModel* unit) {
    const auto& slots = unit->getWeaponSlots();
    return unit->getWeapons().empty() && !slots.empty() &&
           slots.front()->getType() == UnitModel::WeaponSlotType::Free;
}

}  // namespace

bool isFirstTeamLesson() {
    return AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted();
}

bool isWeaponLesson() {
    return TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor;
}

// ---- A newcomer's team ----

void TutorialTeamFormationView::nodeActivated(bool returned) {
    if (returned) return showComplete();
    tell("TUTORIAL_SELECT_LEAVE_UNIT", engine::whileAlive(this, [this] {
             GuidedTap::button(this, getShownPage()->getLayout(), changesLeader() ? "Slot_1" : "Slot_2");
         }));
}

void TutorialTeamFormationView::showComplete() {
    constexpr int kAboveAll = 1000;
    touches = TouchInterceptor::hold(this);
    completeLayer =
        CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_tutorial_complete.ccbi");
    if (completeLayer) {
        completeLayer->setPosition(Vec2(engine::Director::getInstance()->getWinSize()) * 0.5f);
        addChild(completeLayer, kAboveAll);
    }
    Drelm::Framework::UI::playTimelineThen(completeLayer, "Default Timeline",
                                           engine::whileAlive(this, [this] { timelineEnded(); }));
}

void TutorialTeamFormationView::timelineEnded() {
    touches = nullptr;
    if (completeLayer) completeLayer->removeFromParent();
    completeLayer = nullptr;
    if (!isRunning()) return;
    tell("TUTORIAL_COMPLETE", engine::whileAlive(this, [] { DefaultTransition::popToPrevious(true); }));
}

// Whoever stands in the team or costs too much is no target. Without anybody else the player may go back.
void TutorialTeamFormationView::TutorialUnitListView::nodeActivated(bool) {
    auto point = [this] {
        long target = -1, index = 0;
        for (ISimpleThumbnail* entry : grid->getShown()) {
            if (canBeChosen(entry) && (target < 0 || !changesLeader())) target = index;
            ++index;
        }
        GuidedTap::row(this, grid->getTable(), target);
    };
    tell("TUTORIAL_SELECT_ENTER_UNIT", engine::whileAlive(this, point));
}

// ---- Room for a weapon ----

void TutorialWeaponTeamFormationView::nodeActivated(bool returned) {
    if (!returned)
        GuidedTap::button(this, getShownPage()->getLayout(), "Slot_1");
    else if (CaptionBar* bar = CaptionBar::getInstance())
        GuidedTap::button(this, bar->getBackButton());
}

// All show their weapons, whatever the player else wants to see.
bool TutorialWeaponTeamFormationView::TutorialUnitListView::init(TeamFormationKeeper* given) {
    if (!UnitListView::init(given)) return false;
    if (UnitTab* tab = grid->getTab()) tab->setIndex(0);  // the player may have left it at his materials
    if (IndicateStatusSwitcher* switcher = grid->getSwitcher()) {
        switcher->setVisible(false);
        switcher->setIndicateStatus(ThumbnailViewModel::SubIndicateStatuses::Access);
    }
    grid->updateContents();
    return true;
}

void TutorialWeaponTeamFormationView::TutorialUnitListView::nodeActivated(bool) {
    tell("TUTORIAL_WEAPON", engine::whileAlive(this, [this] { guide(); }));
}

// Who leads now may do so: then the way back is open, too.
void TutorialWeaponTeamFormationView::TutorialUnitListView::guide() {
    const Entries& shown = grid->getShown();
    if (std::none_of(shown.begin(), shown.end(), canBeChosen)) return;
    if (!GuidedTap::list(this, grid->getTable())) return;
    TeamModel* team = getSelectedTeam();
    CaptionBar* bar = CaptionBar::getInstance();
    if (bar && team && team->getLeader() && canTakeWeapon(team->getLeader()))
        bar->setBackButtonTouchPriority(TouchInterceptor::getPriority() - 1);
}

void TutorialWeaponTeamFormationView::TutorialUnitListView::onExit() {
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setBackButtonTouchPriority(0);
    UnitListView::onExit();
}

void TutorialWeaponTeamFormationView::TutorialUnitListView::thumbnailTapped(int index,
                                                                            ISimpleThumbnail* entry) {
    if (!canBeChosen(entry)) return;
    GuidedTap::end();
    UnitListView::thumbnailTapped(index, entry);
}

UnitGrid::Entries TutorialWeaponTeamFormationView::TutorialUnitListView::filterByTab(const Entries& all,
                                                                                     int tab) {
    Entries kept;
    for (ISimpleThumbnail* entry : UnitListView::filterByTab(all, tab)) {
        UnitModel* unit = UnitGrid::unitOf(entry);
        if (!unit || tab == 1 || canTakeWeapon(unit)) kept.pushBack(entry);
    }
    return kept;
}

// Nobody who could be chosen is hidden, and the filter of the player's other lists stays as it is.
UnitGrid::Settings TutorialWeaponTeamFormationView::TutorialUnitListView::getSettings() const {
    UnitGrid::Settings settings;
    settings.filter = {"", ""};
    return settings;
}

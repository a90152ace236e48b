/*
 * Builds the menu from which the unit screens open, with one form for ordinary players and one for
 * newcomers. `UnitView::create` chooses between them. The newcomer's form takes over the same rows
 * and then leaves only the first one enabled. While the menu is on stage, `onEnter` and `onExit`
 * change the footer and caption bar as a pair, so whatever one switches the other must switch
 * back. A newcomer who comes back to this menu has his progress set, and the footer carries the
 * tutorial on.
 */
#include "Classes/View/Unit/Folder/UnitView.h"

#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"
#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/TutorialFooter.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Unit/Enhance/EnhanceMenuView.h"
#include "Classes/View/Unit/Folder/BugmaxEffectView.h"
#include "Classes/View/Unit/Folder/DictionaryView.h"
#include "Classes/View/Unit/Folder/FolderView.h"
#include "Classes/View/Unit/Folder/MaterialFolderView.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"
#include "Classes/View/Unit/Skin/UnitSkinView.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <iterator>

namespace {

// Something new to do with a unit's growth has opened, and the player hasn't seen it yet.
bool hasNewGrowth() {
    using Function = UnlockContentsModel::Function;
    constexpr Function kWays[] = {Function::UnitEnhance,           Function::UnitEnhanceSkill,
                                  Function::UnitEnhanceLimitbreak, Function::UnitAwake,
                                  Function::UnitExAwake,           Function::Accessor};
    // One way in the state `Pending` is enough, and the search stops there. The result becomes the
    // attention mark on the row ENHANCE.
    return std::any_of(std::begin(kWays), std::end(kWays), [](Function way) {
        return UnlockContentsModel::getState(way) == UnlockContentsModel::State::Pending;
    });
}

}  // namespace

UnitView* UnitView::create() {
    // Both conditions must hold: with tutorial version 3 or below even a player who hasn't
    // completed the tutorial gets the ordinary menu.
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return engine::make<TutorialUnitView>();
    return engine::make<UnitView>();
}

void UnitView::addRows() {
    // This row must stay first: `TutorialUnitView` enables only the front item and points at row
    // 0.
    add("FORMATION", "06_Unit/ico_UnitFormation.png",
        opening([] { return TeamFormationView::create(nullptr); }));
    add("ENHANCE", "06_Unit/ico_UnitPowerup.png", opening(EnhanceMenuView::create))->attention =
        hasNewGrowth();
    // The keeper is made inside the lambda, not while the rows are added, so each run of it gives
    // the new view its own keeper.
    add("DISPOSAL", "06_Unit/ico_UnitSell.png",
        opening([] { return UnitDisposalView::create(UnitDisposalKeeper::create()); }));
    add("FOLDER", "06_Unit/ico_UnitFolder.png", opening(FolderView::create));
    add("MATERIAL_FOLDER", "06_Unit/ico_AwakeningFolder.png", opening(MaterialFolderView::create));
    add("SKIN", "06_Unit/ico_UnitSkin.png",
        opening([] { return UnitSkinView::create(UnitSkinKeeper::create()); }));
    add("CATALOG", "06_Unit/ico_MenuUnitCatalog.png", opening(DictionaryView::create));
    add("BUGMAX_EFFECT", "06_Unit/ico_BugMaxEF.png", opening(BugmaxEffectView::create));
}

Bars UnitView::getBars() const {
    return {Footer::Unit, "UNITS", text("CAPTION"), false};
}

void UnitView::onEnter() {
    MenuListView::onEnter();
    // The button leads to this very screen, so it is disabled until `onExit` enables it again.
    // Footer, caption bar and scene may each be null here, hence the checks.
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Unit, false);
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(true);
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
}

void UnitView::onExit() {
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(false);
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Unit, true);
    MenuListView::onExit();
}

// ---- For newcomers ----

// All ways are there to be seen, one can be gone.
void TutorialUnitView::addRows() {
    // The base must run first, because it fills `items`. `front` is read only inside the loop, so
    // an empty list is never asked for it.
    UnitView::addRows();
    for (BasicMenuList::BasicMenuListItem* item : items) {
        item->enabled = item == items.front();
        // This also takes back the mark that `hasNewGrowth` may have put on ENHANCE, so that
        // nothing draws the eye to a disabled row.
        item->attention = false;
    }
}

void TutorialUnitView::nodeActivated(bool returned) {
    // On the first arrival the guide points at row 0 and no progress is set. Only coming back
    // reaches the lines below.
    if (!returned) {
        GuidedTap::row(this, list, 0);
        return;
    }
    My::player()->setTutorialProgress(TutorialStep::TeamReady);
    // The cast gives null both when there is no footer and when it is of another kind; the
    // progress has been set by then in either case.
    if (auto* footer = dynamic_cast<TutorialFooter*>(Footer::getInstance())) footer->startTutorial();
}

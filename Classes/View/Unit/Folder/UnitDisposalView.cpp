/*
 * Lets the player pick units, shows what they bring and sells them after a confirmation. The
 * choice is a list of unit numbers in the order of picking, and whatever changes it calls
 * updateTotal, which derives totals, buttons, numbers and grey from it. disposal collects warnings
 * and asks; on OK the units go to the keeper, which answers through the success and fail methods.
 * The loading layer is held from the request until an answer.
 */
#include "Classes/View/Unit/Folder/UnitDisposalView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Folder/ConfirmDialog.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/CCNodeUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::ISimpleThumbnail;
using Quorvane::Number;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDisposalView", key);
}

// Sums what the units bring, for the panel and the confirmation alike, so both show the same
// figures. Without units both sums are 0.
struct Proceeds {
    explicit Proceeds(const Vector<ThumbnailViewModel*>& units) {
        for (const ThumbnailViewModel* entry : units) {
            bits += entry->getUnit()->getPrice();
            ghosts += entry->getUnit()->getGhosts();
        }
    }
    long long bits = 0, ghosts = 0;
};

}  // namespace

bool UnitDisposalView::init(UnitDisposalKeeper* given) {
    if (!given || !ViewBase::init()) return false;
    keeper = given;
    // The keeper's answers come back to this view.
    keeper->setDelegate(this);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Tiling_tab_Disposal.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const auto& [label, key] : {std::pair("lab_Caption1", "LABEL_BIT"),
                                     {"lab_Caption2", "LABEL_GHOST"},
                                     {"lab_Caption3", "LABEL_UNIT"}})
        layout->setText(label, text(key));
    layout->whenTapped("btn_Decision", [this] { disposal(); });
    layout->whenTapped("btn_Clear", [this] { clear(); });
    layout->whenTapped("btn_Collectively", [this] { chooseMany(); });

    UnitGrid::Settings settings;
    settings.spaceBelow = 200;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    grid->keepTouchesOf(layout->GetUIComponent("SubWindow"));
    moveCounts();
    // Only possible once the grid exists, because it reads and redraws the grid's entries.
    updateTotal();
    return true;
}

// On the panel with the totals.
void UnitDisposalView::moveCounts() {
    constexpr float kBesideTheOther = -128.7f;
    const struct {
        const char *part, *holder;
        float x;
    } kMoves[] = {{"UnitCount", "UnitCountHolderExternal", 0},
                  {"BugMAXUnitCount", "UnitCountHolderExternal", kBesideTheOther},
                  {"status_switcher", "StatusSwitcherHolderExternal", 0}};
    for (const auto& [part, holder, x] : kMoves) {
        Node* node = layout->GetUIComponent(part);
        // The anchor goes to the lower left corner, so x is measured from there. The two counts
        // share a holder, at 0 and at -128.7, and so don't cover each other.
        node->setAnchorPoint(Vec2());
        Quorvane::CCNodeUtil::moveInto(layout->GetUIComponent(holder), node, Vec2(x, 0));
    }
}

void UnitDisposalView::onEnter() {
    ViewBase::onEnter();
    // The view is entered again on the way back from a unit's detail, so the totals are worked out
    // anew.
    updateTotal();
    Bars{Footer::Unit, "DISPOSAL_UNIT", text("CAPTION")}.show();
    grid->showButtons();
}

void UnitDisposalView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    auto* tapped = dynamic_cast<ThumbnailViewModel*>(thumbnail);
    if (!tapped || !tapped->getUnit()) return;
    // Asked before isEnabled: mark disables units on a board too, so in the other order the tap
    // would end without the explanation.
    if (tapped->getUnit()->isUsedTraversal(-1, -1, -1)) {
        DialogLayer::showOKDialog(text("ERROR_USED_TRAVERSAL"), nullptr);
        return;
    }
    if (!tapped->isEnabled()) return;
    const int seq = tapped->getUnit()->getSeq();
    const auto found = std::find(chosen.begin(), chosen.end(), seq);
    // A tap on a chosen unit takes it back, and those after it move up: with 40, 7, 12 chosen, a
    // tap on 7 makes 12 the second. When kMost are chosen, a tap on another unit adds nothing.
    if (found != chosen.end()) {
        chosen.erase(found);
    } else if (chosen.size() < kMost) {
        chosen.push_back(seq);
    }
    updateTotal();
}

// Works for units that can't be sold as well. The detail gets just this unit, and enhancing is
// turned off there.
void UnitDisposalView::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit) return;
    auto* detail = UnitDetailView::create(unit);
    detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}

// ---- What it brings ----

void UnitDisposalView::updateTotal() {
    const Proceeds proceeds(getChosen());
    layout->setText("lab_Count1", Number::separate(proceeds.bits));
    layout->setText("lab_Count2", Number::separate(proceeds.ghosts));
    layout->setText("lab_Count3", std::to_string(chosen.size()));
    const bool isAny = !chosen.empty();
    for (const auto& [button, cover] :
         {std::pair("btn_Decision", "btn_Decision_Disable"), {"btn_Clear", "btn_Clear_Disabled"}}) {
        // Button and cover are never shown together: with nobody chosen the cover stands in the
        // button's place.
        layout->setShown(button, isAny);
        layout->setShown(cover, !isAny);
    }
    // Numbers and grey are written into the thumbnails first; redraw then brings them to the
    // screen.
    number(grid->getEntries());
    grid->redraw();
}

void UnitDisposalView::clear() {
    // Nothing would change, so the redraw is spared.
    if (chosen.empty()) return;
    chosen.clear();
    updateTotal();
}

// What the player may regret is said first.
void UnitDisposalView::disposal() {
    const Vector<ThumbnailViewModel*> units = getChosen();
    if (units.empty()) return;
    const struct {
        const char* key;
        // A plain function pointer is enough, since none of the tests captures anything.
        bool (*isSo)(UnitModel& unit);
    } kWarnings[] = {
        {"CONFIRM_LIMIT_EXTENDED_DISPOSAL", [](UnitModel& unit) { return unit.getPlusLimit() > 99; }},
        {"CONFIRM_EQUIP_WEAPON_DISPOSAL", [](UnitModel& unit) { return !unit.getWeapons().empty(); }},
        {"CONFIRM_UNLOCKED_SLOT_DISPOSAL", [](UnitModel& unit) { return unit.getUnlockedSlotCount() > 0; }},
        {"CONFIRM_UNLOCKED_POTENTIAL_DISPOSAL", [](UnitModel& unit) { return unit.getPotentialPoint() > 0; }},
        {"CONFIRM_RARE_DISPOSAL", [](UnitModel& unit) { return unit.getEggRarity() > 3; }},
    };
    std::string message;
    // A warning appears once, however many units it fits, and several can follow each other in the
    // table's order. A plus limit of 99 gives none, 100 does; rarity 3 gives none, 4 does.
    for (const auto& warning : kWarnings) {
        if (std::any_of(units.begin(), units.end(),
                        [&](const ThumbnailViewModel* entry) { return warning.isSo(*entry->getUnit()); }))
            message += text(warning.key);
    }
    const Proceeds proceeds(units);
    message += Quorvane::String::format(std::to_string(units.size()), Number::separate(proceeds.bits),
                                        Number::separate(proceeds.ghosts), text("CONFIRM_DISPOSAL"));
    // units is captured by value: what is sold is what the dialog showed, even if the choice
    // changes meanwhile.
    auto answered = [this, units](DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        Vector<UnitModel*> sold;
        for (const ThumbnailViewModel* entry : units) sold.pushBack(entry->getUnit());
        // Held before the request, so an answer that came at once would still find it to let go.
        loading = LoadingLayer::hold(this);
        keeper->disposal(sold);
    };
    ConfirmDialog::showDialog(units, message, engine::whileAlive(this, answered));
}

// ---- The controller's answers ----

void UnitDisposalView::successDisposal() {
    loading = nullptr;
    Quorvane::AudioManager::getInstance()->playEffect("ChangeManaSE");
    // Emptied before the reload, because the sold units may have no entry afterwards and getChosen
    // would throw on their numbers.
    chosen.clear();
    grid->reload();
    updateTotal();
    showUnitNewsThen(this, keeper->exchange, "UnitDisposalView", [] {});
}

// The choice stays as it was, so the player can try again without picking anew.
void UnitDisposalView::failDisposal(int code) {
    giveUp(loading, code);
}

void UnitDisposalView::failFatally(int) {
    loading = nullptr;
    DialogLayer::showFatalErrorDialog();
}

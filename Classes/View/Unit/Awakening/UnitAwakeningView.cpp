#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakeLesson.h"
#include "Classes/View/Unit/Awakening/AwakePagerView.h"
#include "Classes/View/Unit/Awakening/AwakeSelectView.h"
#include "Classes/View/Unit/Awakening/AwakeUnits.h"
#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitAwakeningView", key);
}

}  // namespace

Quorvane::ViewBase* UnitAwakeningView::create() {
    if (auto* lesson = createAwakeLesson()) return lesson;
    return engine::make<UnitAwakeningView>();
}

engine::Layer* UnitAwakeningView::createFor(UnitModel* unit) {
    if (auto* lesson = createAwakeLesson()) return lesson;
    UnitAwakeningKeeper* keeper = UnitAwakeningKeeper::create();
    keeper->load();
    keeper->setBaseUnit(AwakeUnitModel::createFrom(unit));
    engine::Layer* paths = createPaths(keeper);
    return paths ? paths : UnitExAwakeningView::createFor(unit);
}

engine::Layer* UnitAwakeningView::createPaths(UnitAwakeningKeeper* keeper) {
    if (!keeper->getBaseUnit()) return nullptr;
    const Vector<UnitModel::Awakeness*>& ways = keeper->getBaseUnit()->getAwakes();
    if (ways.empty()) return nullptr;
    if (ways.size() > 1) return AwakeSelectView::create(keeper);
    keeper->setAwakeId(ways.front()->awakeId);
    return AwakePagerView::create(keeper);
}

bool UnitAwakeningView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = UnitAwakeningKeeper::create();
    keeper->setDelegate(this);
    keeper->load();
    grid = UnitGrid::create(this, layout, getSettings());
    if (!grid) return false;
    addChild(grid);
    // Where materials drop is told with the quests' state.
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, false);
    return true;
}

UnlockContentsModel::Function UnitAwakeningView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::UnitAwake;
}

void UnitAwakeningView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "AWAKE_UNIT_BASE", text("CAPTION")}.show();
    grid->showButtons();
    if (keeper->getDelegate() == this) return;
    keeper->setDelegate(this);
    keeper->load();
}

// ---- Who is listed ----

void UnitAwakeningView::successLoad() {
    if (grid) grid->reload();
}

void UnitAwakeningView::failLoad(int code) {
    showFailure(code);
}

Vector<UnitModel*> UnitAwakeningView::getCandidates(const AwakeStateMap&) const {
    return AwakeUnitModel::createAll();
}

UnitAwakeningView::AwakeStateMap UnitAwakeningView::getAwakeStateMap() const {
    return getAwakeStateMapCore({AwakeType::Normal, AwakeType::Super});
}

UnitGrid::Entries UnitAwakeningView::makeEntries() {
    constexpr int kOnlyWithExtendedOnes = 1008;  // they are taken if the player agrees
    const AwakeStateMap states = getAwakeStateMap();
    UnitGrid::Entries entries = UnitGrid::entriesOf(getCandidates(states));
    const auto canAwake = [&](UnitModel* unit) {
        const auto& ways = unit->getAwakes();
        return std::any_of(ways.begin(), ways.end(), [&](UnitModel::Awakeness* way) {
            const int code = keeper->canAwakening(unit, way->awakeId);
            return code == 0 || code == kOnlyWithExtendedOnes;
        });
    };
    for (Quorvane::ISimpleThumbnail* shown : entries) {
        auto* entry = static_cast<ThumbnailViewModel*>(shown);
        UnitModel* unit = entry->getUnit();
        const auto state = states.find(unit->getId());
        if (state == states.end()) {
            entry->setDeepGray(true);
            entry->setEnabled(false);
        } else {
            const bool isReady =
                state->second == AwakeState::SelfMaterial
                    ? canAwake(unit)
                    : state->second == AwakeState::Ready && unit->getLevel() >= unit->getLevelMax();
            entry->setHighlight(isReady);
            entry->setGrayout(!isReady);
        }
        if (!unit->isUsedTraversal(-1, -1, -1)) continue;
        markUsedOnBoard(entry);
        entry->setGrayout(true);
    }
    markThoseInTeams(entries);
    return entries;
}

void UnitAwakeningView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    UnitGrid::Screen::sort(shown, order, ascending);
    engine::sortByKey(shown, [](Quorvane::ISimpleThumbnail* entry) {
        const auto* unit = static_cast<ThumbnailViewModel*>(entry);
        return unit->isHighlight() ? 0 : unit->isDeepGray() ? 2 : 1;
    });
}

ThumbnailViewModel::IndicateStatuses UnitAwakeningView::statusOf(SortOrder order) {
    return order == SortOrder::UsedTraversal ? ThumbnailViewModel::IndicateStatuses::Level
                                             : UnitGrid::Screen::statusOf(order);
}

// ---- Taps ----

void UnitAwakeningView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    const auto* entry = dynamic_cast<ThumbnailViewModel*>(thumbnail);
    if (!entry || !entry->isEnabled()) return;
    if (entry->getUnit()->isUsedTraversal(-1, -1, -1)) {
        DialogLayer::showOKDialog(text(getUsedOnBoardText()), nullptr, this);
        return;
    }
    keeper->setBaseUnit(entry->getUnit());
    DefaultTransition::pushTo(createPaths(keeper), true);
}

void UnitAwakeningView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    if (UnitModel* unit = UnitGrid::unitOf(thumbnail)) lookAtUnit(unit);
}

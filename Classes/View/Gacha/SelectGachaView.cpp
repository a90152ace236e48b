#include "Classes/View/Gacha/SelectGachaView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gacha/SelectGachaConfirmDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Folder/DictionaryView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;

bool SelectGachaView::init(GachaModel* model, GachaKeeper* server, int count) {
    if (!ViewBase::init()) return false;
    gacha = model;
    keeper = server;
    keeper->setDelegate(this);
    wanted = static_cast<std::size_t>(std::max(0, count));
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Gacha_Select_Tiling.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* part : {"filter", "zozorodoz"}) layout->GetChildLayer(part)->setVisible(false);
    for (const UnitModel* unit : My::folder()) ownedLines.insert(unit->getBaseUnitId());
    loading = LoadingLayer::hold(this);
    return true;
}

std::string SelectGachaView::text(const char* key) const {
    return Quorvane::Localized::textOf(getViewId(), key);
}

void SelectGachaView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Gacha, Quorvane::Number::format(static_cast<int>(wanted), text("TIPS")), text("CAPTION")}
        .show();
    if (grid) showButtons();
    NotificationChecker::check(NotificationChecker::Gacha, std::to_string(gacha->getId()));
}

void SelectGachaView::transitEnter(Node*, Node* to, engine::Action* done) {
    to->setScale(0);
    to->runAction(engine::Sequence::create(engine::ScaleTo::create(0.12f, 1.1f),
                                           engine::ScaleTo::create(0.04f, 1), done));
}

// ---- Whom there is ----

void SelectGachaView::candidatesArrived() {
    loading = nullptr;
    if (isOver()) return;
    for (const char* part : {"filter", "zozorodoz"}) layout->GetChildLayer(part)->setVisible(true);
    const int count = static_cast<int>(wanted);
    layout->setText("txt_description", Quorvane::Number::format(count, count, text("ZOZORODOZ_MESSAGE")));
    UnitGrid::Settings settings;
    settings.filter = settings.order = {};
    settings.offered = {SortOrder::Id,     SortOrder::Base, SortOrder::Color,   SortOrder::Type,
                        SortOrder::Tribe,  SortOrder::Cost, SortOrder::Rarity,  SortOrder::Hp,
                        SortOrder::Attack, SortOrder::Heal, SortOrder::Defense, SortOrder::DefragBonus};
    settings.first = SortOrder::Id;
    settings.ascending = true;
    settings.countsFolder = false;
    settings.tabs = std::nullopt;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return;
    addChild(grid);
    mark();
    if (isRunning()) showButtons();
}

void SelectGachaView::candidatesFailed(int code) {
    loading = nullptr;
    showFailure(code, [] { DefaultTransition::popToPrevious(true); });
}

UnitGrid::Entries SelectGachaView::makeEntries() {
    UnitGrid::Entries entries;
    for (UnitModel* unit : getCandidates()) {
        ThumbnailViewModel* entry = ThumbnailViewModel::create(unit);
        if (ownedLines.count(unit->getBaseUnitId()) != 0) markOwned(entry);
        entries.pushBack(entry);
    }
    return entries;
}

ThumbnailViewModel::IndicateStatuses SelectGachaView::statusOf(SortOrder order) {
    return DictionaryView::statusWithoutLevel(order);
}

// Who is chosen has a number. Grey are those whose turn it isn't.
void SelectGachaView::mark() {
    const bool isComplete = chosen.size() >= wanted;
    for (Quorvane::ISimpleThumbnail* entry : grid->getEntries()) {
        auto* unit = static_cast<ThumbnailViewModel*>(entry);
        const long place = chosen.getIndex(unit->getUnit());
        unit->setNumber(place < 0 ? -1 : static_cast<int>(place) + 1);
        unit->setGrayout((place < 0) == isComplete);
    }
    grid->redraw();
}

// ---- The choice ----

void SelectGachaView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    const bool isChosen = unit && chosen.contains(unit);
    if (!unit || (!isChosen && chosen.size() >= wanted)) return;
    isChosen ? chosen.eraseObject(unit) : chosen.pushBack(unit);
    mark();
    if (chosen.size() >= wanted && !isOver()) confirm(text("DIALOG_CAPTION"));
}

void SelectGachaView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    DefaultTransition::pushTo(UnitDetailView::create(grid->getShown(), thumbnail), true);
}

bool SelectGachaView::isOver() {
    if (Quorvane::DateTime::now(true) <= gacha->getEndDate()) return false;
    DialogLayer::showOKDialog(text("GACHA_CLOSED"),
                              [](auto*, auto) { DefaultTransition::popToPrevious(true); });
    return true;
}

void SelectGachaView::confirm(const std::string& message) {
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        button == DialogLayer::Button1 ? decided() : startAnew();
    };
    ConfirmDialog::showDialog(this, message, chosen, ownedLines, lastWords(), whileAlive(this, answered));
}

void SelectGachaView::startAnew() {
    chosen.clear();
    if (grid) mark();
}

/*
 * Shows the boards of one difficulty, one size at a time, and takes the player from a cell to its
 * battle. Almost everything drawn depends on lineType, the board on display, and on currentLine,
 * the board the player has got to. updateLineType is the one way to switch or redraw: it builds a
 * board's layout on first use, hides the others and refreshes tabs, buttons, frames and cells from
 * the models. Starting a board is a request to the keeper, whose answer comes back through
 * successChallenge or failChallenge.
 */
#include "Classes/View/Traversal/TraversalTopView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Traversal/BoardDialogs.h"
#include "Classes/View/Traversal/CellFrame.h"
#include "Classes/View/Traversal/CellReset.h"
#include "Classes/View/Traversal/TraversalResultListView.h"
#include "Classes/View/Traversal/TraversalRewardListView.h"
#include "Classes/View/Unit/Folder/TraversalFolderView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <set>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;
using LineType = TraversalTopView::LineType;

namespace {

// Kept from the smallest to the largest: chooseBoard takes the first match as the current board
// and the one after it as the next.
constexpr LineType kLines[] = {LineType::Three, LineType::Four, LineType::Five};
std::string text(const std::string& key) {
    return Localized::textOf("TraversalTopView", key);
}

// The enumerators have to count up from zero with Three first, since the result goes into layout
// and text names: Four must give 4 for "View/Traversal_4_4.ccbi" and "CAPTION_4".
int sideOf(LineType line) {
    return static_cast<int>(line) + 3;
}

Vector<GuidanceModel*> helpOf(const TraversalTopView* screen) {
    return GuidanceModel::createFromDisplayPlace(screen->getViewId(), My::player()->getRank());
}

}  // namespace

TraversalTopView* TraversalTopView::create(TraversalKeeper* keeper, StageModel* completed) {
    return engine::make<TraversalTopView>(keeper, completed);
}

TraversalTopView::TraversalTopView() = default;
TraversalTopView::~TraversalTopView() = default;

UnlockContentsModel::Function TraversalTopView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Traversal;
}

bool TraversalTopView::init(TraversalKeeper* given, StageModel* completed) {
    constexpr float kDown = 95, kLowDown = 23, kWithoutTabs = 30;
    if (!ViewBase::init()) return false;
    keeper = given;
    completedStage = completed;
    // At least one board has to exist. Otherwise chooseBoard would step back from the end of an
    // empty list and read nothing.
    if (std::none_of(std::begin(kLines), std::end(kLines),
                     [this](LineType line) { return keeper->getAreaOf(line); }))
        return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Traversal_Top.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* base = layout->GetUIComponent("base_node");
    base->setPositionY(base->getPositionY() - (isWindowLow() ? kLowDown : kDown));
    if (isWindowLow()) base->setScale(kLowScale);
    // After a reset the same board is drawn again, so that the cell loses its clear look and the
    // buttons follow the new state.
    cellReset = CellReset::create(keeper, [this] { updateLineType(lineType); });
    addChild(cellReset);
    addButtons();
    // Needs the layout, because it also hides the tabs when there is a single board; the check
    // below reads that result. It sets currentLine too, which the first updateLineType draws.
    chooseBoard(completed);
    if (!layout->GetChildLayer("tab")->isVisible())
        layout->setPositionY(layout->getPositionY() + kWithoutTabs);
    updateLineType(currentLine);
    return true;
}

// The board on which the player has just won, else the first that isn't clear, else the last one.
void TraversalTopView::chooseBoard(const StageModel* completed) {
    std::vector<LineType> lines;
    for (LineType line : kLines) {
        if (keeper->getAreaOf(line)) lines.push_back(line);
    }
    // The board just won counts even when that win has cleared it. If Three was won and Four
    // exists, currentLine is Three and nextLine is Four. Without a completed stage, a clear Three
    // is passed over and an unfinished Four is chosen.
    const auto isHere = [&](LineType line) {
        return (completed && keeper->getAreaOf(line)->getAreaId() == completed->getAreaId()) ||
               !isClear(line);
    };
    auto chosen = std::find_if(lines.begin(), lines.end(), isHere);
    // Every board is clear, so the last one is taken. nextLine then stays empty, as it does
    // whenever the chosen board is the largest there is.
    if (chosen == lines.end()) --chosen;
    currentLine = *chosen;
    if (++chosen != lines.end()) nextLine = *chosen;
    layout->setShown("tab", lines.size() > 1);
}

void TraversalTopView::addButtons() {
    // Wraps a maker of a screen into a tap handler. The board is selected in the keeper first,
    // because the new screen is given only the keeper to find it by. Board and lineType are read
    // at the time of the tap, not when the buttons are set up.
    auto open = [this](auto make) {
        return [this, make] {
            keeper->selectArea(getBoard());
            DefaultTransition::pushTo(make(), true);
        };
    };
    for (const char* button : {"reward_btn2", "reward_btn3", "reward_s_btn2"})
        layout->whenTapped(button, open([this] { return TraversalRewardListView::create(keeper); }));
    for (const char* button : {"clearParty_btn2", "clearParty_btn3"})
        layout->whenTapped(button,
                           open([this] { return TraversalResultListView::create(keeper, lineType); }));
    layout->whenTapped("usedUnit_btn3", open([this] { return TraversalFolderView::create(keeper); }));
    layout->whenTapped("challenge_btn2", [this] { askForChallenge(490, 290); });
    UILayer* tab = layout->GetChildLayer("tab");
    tab->whenTapped("btn_left", [this] { tapTab(LineType::Three); });
    tab->whenTapped("btn_center", [this] { tapTab(LineType::Four); });
    tab->whenTapped("btn_right", [this] { tapTab(LineType::Five); });
}

void TraversalTopView::onEnter() {
    ViewBase::onEnter();
    // Claimed on every entry, as another screen working with the same keeper may have put itself
    // there in the meantime.
    keeper->setDelegate(this);
    Bars{Footer::Quest, "SELECT_STAGE", text("CAPTION_" + std::to_string(sideOf(lineType)))}.show();
    CaptionBar* bar = CaptionBar::getInstance();
    if (isWindowLow()) {
        if (Header* header = Header::getInstance()) header->setVisible(false);
        if (bar) bar->setVisible(true, true, true);
    }
    if (bar) bar->hideHintButton();  // the screen has its own
    // The help button appears only when there is a caption bar to hold it and guidance for this
    // screen at the player's rank.
    const Vector<GuidanceModel*> help = helpOf(this);
    auto* button = bar && !help.empty()
                       ? CCBManager::getInstance()->readFile<UILayer>("View/Quest_Help_item_s.ccbi")
                       : nullptr;
    if (button) {
        button->whenTapped("manual_s", [help] { GuidanceDialogLayer::show(help, false, 0); });
        bar->setCustomView(button);
    }
    updateLineType(lineType);  // the models may have changed
    // Comes after the redraw, so that the show plays over cells that are up to date.
    showCompletedStageAnime();
}

void TraversalTopView::onExit() {
    // The scene may already be gone when the screen leaves. The member is emptied before the modal
    // is closed, so nothing reached from closeModal finds the old layer in it, while the local
    // reference keeps the layer alive until the call is done.
    MainScene* scene = MainScene::currentScene();
    if (const RefPtr<UILayer> layer = std::exchange(played, nullptr); layer && scene)
        scene->closeModal(layer);
    ViewBase::onExit();
}

bool TraversalTopView::isWindowLow() {
    constexpr float kHigh = 1136;
    return engine::Director::getInstance()->getWinSize().height < kHigh;
}

// ---- The board on display ----

bool TraversalTopView::isClear(LineType line) const {
    // A size without a board counts as not clear, so callers that mean a missing board have to ask
    // getAreaOf themselves.
    TraversalAreaModel* area = keeper->getAreaOf(line);
    return area && area->getStatus() == QuestStatus::Clear;
}

bool TraversalTopView::isOpen() const {
    // With Four as currentLine, Three is open if it is clear, and Five is closed.
    return lineType == currentLine || isClear(lineType);
}

// Loads one board's layout and ties its buttons and thumbnails to the stages in their order. The
// board must exist in the keeper. On a failed load null is returned and stored, so the next
// updateLineType tries again.
TraversalTopView::UILayer* TraversalTopView::setupBorad(LineType line) const {
    const std::string side = std::to_string(sideOf(line));
    auto* layer =
        CCBManager::getInstance()->readFile<UILayer>("View/Traversal_" + side + "_" + side + ".ccbi");
    if (!layer) return nullptr;
    Node* place = layout->GetUIComponent("Borads");
    layer->setPosition(Vec2(place->getContentSize()) * 0.5f);
    place->addChild(layer);
    std::size_t index = 0;
    for (StageModel* stage : keeper->getAreaOf(line)->getStages()) {
        const std::string number = std::to_string(index + 1);
        // The index counts from 0, the names in the layout from 1. tapCell looks the index up in
        // the board on display, which fits because the layers of the other boards are hidden.
        layer->whenTapped("btn" + number,
                          [self = const_cast<TraversalTopView*>(this), index] { self->tapCell(index); });
        UILayer* cell = layer->GetChildLayer("thumbnail" + number);
        // Counted before the check, so that a cell missing from the layout doesn't shift the
        // numbers of those after it.
        ++index;
        if (!cell) continue;
        auto* thumbnail = cell->GetUIComponent<Thumbnail>("thumbnail");
        thumbnail->set(CellReset::pictureOf(stage));
        thumbnail->setBackWhite(true);
    }
    return layer;
}

void TraversalTopView::updateLineType(LineType line) {
    // lineType has to change first: getBoard, showTabs, showButtons and showFrames all read it.
    // The old value only tells whether this is a switch or a redraw of the same board.
    const bool isAnother = std::exchange(lineType, line) != line;
    // A reference into the map, so a newly built layer is stored for the next visit.
    UILayer*& layer = boards[line];
    if (!layer) layer = setupBorad(line);
    board = layer;
    for (const auto& [other, shown] : boards) {
        if (shown) shown->setVisible(other == line);
    }
    showTabs();
    showButtons();
    // During init the screen isn't running yet, and onEnter sets the caption itself. A mere redraw
    // leaves it alone.
    if (CaptionBar* bar = CaptionBar::getInstance(); bar && isRunning() && isAnother)
        bar->setCaption(text("CAPTION_" + std::to_string(sideOf(line))), false, 150);
    if (!board) return;
    showFrames();
    int number = 0;
    for (StageModel* stage : getBoard()->getStages()) {
        UILayer* cell = board->GetChildLayer("thumbnail" + std::to_string(++number));
        if (cell) cell->playTimeline(stage->getStatus() == QuestStatus::Clear ? "clear" : "Default Timeline");
        // Cells of a clear board take no taps. Those of a closed board still do, as tapCell
        // answers them with what must be cleared first.
        if (auto* button = board->GetUIComponent<UIInputComponent>("btn" + std::to_string(number)))
            button->setTouchEnabled(!isClear(line));
    }
}

// Each size has its colour. A closed board says which one comes first.
void TraversalTopView::showFrames() {
    // Three has nothing before it, so it is never shown as locked and the frame nodes below are
    // left alone for it.
    const bool canOpen = lineType != LineType::Three, isLocked = canOpen && !isOpen();
    const auto count = static_cast<int>(getBoard()->getStages().size());
    for (int number = 1; number <= count; ++number) {
        if (UILayer* cell = board->GetChildLayer("thumbnail" + std::to_string(number)))
            showCellFrame(cell, isLocked ? std::nullopt : std::optional(lineType));
    }
    if (!canOpen) return;
    board->setShown("Flame", !isLocked);
    board->setShown("Flame_lock", isLocked);
    if (lineType != LineType::Five) return;
    // The title names the board that comes before: 4x4 when there is one, else 3x3.
    const bool hasFour = keeper->getAreaOf(LineType::Four);
    board->setShown("tit_lock_3x3", !hasFour);
    board->setShown("tit_lock_4x4", hasFour);
}

// A board is locked while the one before it isn't clear.
bool TraversalTopView::isLocked(LineType line) const {
    // Goes from the larger to the smaller and lets the first existing board below decide. For Five
    // that is Four, or Three if there is no Four; for Three nothing matches and it is open.
    for (LineType before : {LineType::Four, LineType::Three}) {
        if (before < line && keeper->getAreaOf(before)) return !isClear(before);
    }
    return false;
}

void TraversalTopView::showTabs() {
    UILayer* tab = layout->GetChildLayer("tab");
    const struct {
        LineType line;
        const char *button, *mark, *lock;
    } kTabs[] = {{LineType::Three, "btn_left", "tab_right", nullptr},
                 {LineType::Four, "btn_center", "tab_center", "ico_lock_4"},
                 {LineType::Five, "btn_right", "tab_left", "ico_lock_5"}};
    for (const auto& each : kTabs) {
        const bool isThere = keeper->getAreaOf(each.line);
        tab->setShown(each.button, isThere);
        tab->setShown(each.mark, each.line == lineType);
        if (each.lock) tab->setShown(each.lock, isThere && isLocked(each.line));
    }
}

void TraversalTopView::showButtons() {
    const TraversalAreaModel* area = getBoard();
    std::set<std::string> shown;
    // The order matters: a clear board is told apart first, then one in progress, then an open one
    // still to be started. What is left is closed and offers just a look at the rewards.
    if (isClear(lineType))
        shown = {"reward_btn2", "clearParty_btn2"};
    else if (area->getInProgress())
        shown = {"reward_btn3", "usedUnit_btn3", "clearParty_btn3"};
    else if (isOpen())
        shown = {"reward_btn2", "challenge_btn2"};
    else
        shown = {"reward_s_btn2"};
    for (const char* button : {"reward_btn2", "reward_btn3", "reward_s_btn2", "usedUnit_btn3",
                               "challenge_btn2", "clearParty_btn2", "clearParty_btn3"})
        layout->setShown(button, shown.count(button) > 0);
    // The number of lines a square board can have: its rows, its columns and two diagonals. Size 3
    // gives 8, size 4 gives 10 and size 5 gives 12.
    const int most = 2 * sideOf(lineType) + 2;
    for (const char* button : {"btn2", "btn3"}) {
        layout->setText(std::string("tit_nowBoost_") + button, std::to_string(area->getMaxCompleteLine()));
        layout->setText(std::string("tit_maxBoost_") + button, std::to_string(most));
    }
}

// ---- Taps ----

// What has to be cleared first.
std::string TraversalTopView::lockText() const {
    const bool needsThree = lineType == LineType::Four || !keeper->getAreaOf(LineType::Four);
    return text(needsThree ? "LOCK_TRAVERSAL_3" : "LOCK_TRAVERSAL_4");
}

// A closed one can be looked at.
void TraversalTopView::tapTab(LineType line) {
    if (!keeper->getAreaOf(line)) return;
    updateLineType(line);
    // The message is left out when currentLine is itself clear. After Three has just been cleared,
    // a tap on Four shows the board without asking for Three.
    if (!isOpen() && !isClear(currentLine)) DialogLayer::showOKDialog(lockText(), nullptr);
}

// Each check lets the tap through to the next: the board must be open, then started, the cell not
// yet cleared, and the folder not over its size. Only then does the battle get its stage. The
// index must be one of the board's stages, as set up by setupBorad.
void TraversalTopView::tapCell(std::size_t index) {
    TraversalAreaModel* area = getBoard();
    StageModel* stage = area->getStages()[index];
    if (!isOpen()) return void(DialogLayer::showOKDialog(lockText(), nullptr));
    if (!area->getInProgress()) return askForChallenge(450, 260);
    if (stage->getStatus() == QuestStatus::Clear)
        return cellReset->offer(dynamic_cast<TraversalStageModel*>(stage), false);
    // A folder that is exactly full still passes; one unit more stops the player here.
    if (static_cast<int>(My::folder().size()) > My::player()->getFolderSize()) {
        if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
            dialog->setCloseButtonVisible(true);
        return;
    }
    // One battle object serves all cells, so both area and stage are set anew before the dialog
    // reads them.
    battle->setArea(area);
    battle->setStage(stage);
    TraversalQuestDetailDialogLayer::showDialog(battle, keeper, this);
}

void TraversalTopView::askForChallenge(float height, float pictureY) {
    constexpr float kWidth = 500;
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::OK) challenge();
    };
    // Fills the text with the energy the player has and the energy this board costs.
    const std::string question = Quorvane::Number::format(
        My::player()->getEnergy(), getBoard()->getChallengeEnergy(), text("CONFIRM_CHALLENGE"));
    // An answer that comes after the screen has gone is dropped, since challenge would use its
    // members.
    auto* dialog = DialogLayer::showOKCancelDialog(question, engine::whileAlive(this, answered));
    if (!dialog) return;
    auto* picture = engine::Sprite::create("05_quest/Traversal/bgi_TraversalDialog_item.png");
    picture->setPosition(kWidth / 2, pictureY);
    auto* content = Node::create();
    content->setContentSize(Size(kWidth, height));
    content->addChild(picture);
    dialog->setContent(content);
}

void TraversalTopView::challenge() {
    // Held until the keeper answers; both successChallenge and failChallenge let go of it, so each
    // new way out of the request has to do so too.
    loading = LoadingLayer::hold(this);
    keeper->setDelegate(this);
    keeper->challenge(getBoard());
}

void TraversalTopView::successChallenge() {
    loading = nullptr;
    showStartAnime();
}

void TraversalTopView::failChallenge(int code) {
    loading = nullptr;
    // Given the code, the cost and a way to try again. A retry runs through challenge as a whole,
    // so the loading layer and the delegate are set up afresh.
    payBoardAgain(code, getBoard()->getChallengeEnergy(), engine::whileAlive(this, [this] { challenge(); }));
}

/*
 * Builds the top screen of the quests and turns taps on its tiles into new screens. init loads the
 * layout and registers the buttons; onEnter sets up the bars around the screen and starts the
 * keeper, and onExit puts the bars back. A tap goes through tapped, which checks for a full
 * folder, to choose, which opens the screen behind the button or, as long as the quest list is
 * missing or being fetched, stores the button in pendingTouch. questListUpdated replays that tap
 * and failRetrieveQuestList drops it; both release the loading layer that was held meanwhile.
 */
#include "Classes/View/Quest/Top/QuestView.h"

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Quest/Top/TileLock.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::DelayTime;
using engine::ScaleTo;
using engine::Sequence;
using Quorvane::DateTime;
using Function = UnlockContentsModel::Function;
using ListType = AreaListKeeper::AreaListType;

namespace {

// In the order in which they come in
constexpr std::pair<const char*, Function> kTiles[] = {{"Story", Function::Story},
                                                       {"Event", Function::Event},
                                                       {"Special", Function::Special},
                                                       {"Daily", Function::Daily}};

// On lower windows the tiles need the header's place.
bool hasRoomForHeader() {
    constexpr float kLowest = 1100;
    return engine::Director::getInstance()->getWinSize().height >= kLowest;
}

}  // namespace

bool QuestView::init(QuestKeeper* given) {
    if (!Layer::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    tileLayer = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Top_Tile.ccbi");
    if (!tileLayer) return false;
    addChild(tileLayer);
    Node* base = tileLayer->GetUIComponent("base_node");
    // With the header on screen the tiles move down by 70; on lower windows onEnter hides the
    // header and they stay where the layout has them.
    if (hasRoomForHeader()) base->setPosition(base->getPosition() - Vec2(0, 70));
    const std::pair<const char*, const char*> buttons[] = {{"Story", "btn_story"},
                                                           {"Event", "btn_event"},
                                                           {"Event", "btn_event_page"},
                                                           {"Special", "btn_special"},
                                                           {"Daily", "btn_daily"}};
    // The event tile has two buttons, so it comes up twice. The names must match those in choose,
    // where an unknown one does nothing.
    for (const auto& [tile, name] : buttons) {
        UILayer* layer = tileLayer->GetChildLayer(tile);
        layer->AddInputDelegate(name, this);
        // Buttons of another class give null here and still report their taps.
        if (auto* button = layer->GetUIComponent<ResponsiveUINodeButton>(name)) {
            button->setAlwaysUpdateHighlight(true);
        }
    }
    return true;
}

// Help waits for whatever else opens by itself here: features that burst open, and their lessons.
bool QuestView::canDisplayGuidance() const {
    using Lesson = TutorialModel::Function;
    for (Lesson lesson : {Lesson::Accessor, Lesson::LockQuest}) {
        if (TutorialModel::getState(lesson) == TutorialModel::State::Available) return false;
    }
    return std::none_of(std::begin(kTiles), std::end(kTiles), [](const auto& tile) {
        return UnlockContentsModel::getState(tile.second) == UnlockContentsModel::State::Pending;
    });
}

void QuestView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "QUESTS", Quorvane::Localized::textOf("QuestView", "CAPTION"), false}.show();
    if (!hasRoomForHeader()) {
        if (Header* header = Header::getInstance()) header->setVisible(false);
        if (CaptionBar* caption = CaptionBar::getInstance()) caption->setVisible(true, true, true);
    }
    // The footer button of this very screen is off while it is shown; onExit turns it on again.
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Quest, false);
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(true);
    keeper->init();
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    // This shows what is known so far; questListUpdated refreshes the tiles when the list arrives.
    updateButtons(true);
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
}

void QuestView::onExit() {
    if (CaptionBar* caption = CaptionBar::getInstance()) {
        caption->setVisible(true);
        caption->setCustomView(nullptr);
        caption->setGuideMissionButtonVisible(false);
    }
    // The header is shown again whether or not onEnter hid it.
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Quest, true);
    ViewBase::onExit();
}

void QuestView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    constexpr float kApart = 0.04f, kGrowth = 0.12f;
    float delay = 0;
    for (const auto& [name, feature] : kTiles) {
        UILayer* tile = tileLayer->GetChildLayer(name);
        // feature is a structured binding, which a lambda can't portably capture by plain [=],
        // hence the named copy.
        auto reveal = [=, feature = feature] { revealTile(tile, feature); };
        tile->setScale(0);
        tile->runAction(Sequence::create(DelayTime::create(delay), ScaleTo::create(kGrowth, 1.1f),
                                         ScaleTo::create(0.04f, 0.95f), engine::CallFunc::create(reveal)));
        delay += kApart;
    }
    // The tiles start at 0, 0.04, 0.08 and 0.12. After the loop delay is 0.16, so done runs at
    // 0.28, just when the last tile has finished: 0.12 + 0.12 + 0.04. This fits only while kApart
    // equals the length of the second scaling step.
    runAction(Sequence::create(DelayTime::create(delay + kGrowth), done));
}

void QuestView::revealTile(UILayer* tile, Function function) {
    revealTileLockState(tileLayer, tile, function);
}

void QuestView::updateButtons(bool withLockState) {
    updateStoryButtons();
    updateDailyButtons();
    updateEventButtons();
    updateSpecialButtons(withLockState);
    // A list update passes false and so leaves the locks on the tiles alone.
    if (!withLockState) return;
    for (const auto& [name, feature] : kTiles) applyTileLockState(tileLayer->GetChildLayer(name), feature);
}

// ---- The list of quests ----

void QuestView::showOnInit() {
    // The flag isn't reset, so the list is requested here only once. After a failure it is choose
    // that asks again, at the next tap.
    if (questListRequested) return;
    isFolderTooFull([this] { keeper->init(); });  // the list comes all the same
    questListRequested = true;
    keeper->requestQuestList();
}

void QuestView::questListUpdated() {
    // exchange returns the old value, so isFirst is true for the first list only. The flag must be
    // set before choose runs, which would otherwise put the tap back to wait.
    const bool isFirst = !std::exchange(questListReceived, true);
    loading = nullptr;
    // The stored tap is emptied before it is replayed, so that choose may store it anew. It goes
    // to choose and not to tapped because the folder was already checked when the tap came.
    if (!pendingTouch.empty()) choose(std::exchange(pendingTouch, ""));
    updateButtons(false);
    if (isFirst) updateSpecialButtons(true);  // until now nothing was known to be open
}

void QuestView::failRetrieveQuestList(int code) {
    loading = nullptr;
    // Otherwise a later list would open a screen for a tap that had already ended in a failure
    // message.
    pendingTouch.clear();
    showFailure(code);
}

bool QuestView::isFolderTooFull(std::function<void()> retry) {
    constexpr int kTooManyUnits = 2003;
    // Any other code counts as not too full, and the caller goes on.
    if (keeper->canExplore() != kTooManyUnits) return false;
    if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false)) {
        dialog->setCloseButtonVisible(true);
        // retry runs only if the expansion reports 0. The result is true even when no dialog could
        // be shown, so a tap ends here in that case too.
        dialog->setFolderExpandedCallback(engine::whileAlive(this, [retry](int code) {
            if (code == 0) retry();
        }));
    }
    return true;
}

// ---- Taps ----

void QuestView::OnTouchEnded(Touch*, Node* node) {
    tapped(UIInputComponent::nameOf(node));
}

// Again after the folder was expanded, which may not have been enough.
void QuestView::tapped(const std::string& button) {
    // The lambda keeps its own copy of the name, since the caller's string is gone by the time the
    // dialog answers.
    if (!button.empty() && !isFolderTooFull([this, button] { tapped(button); })) choose(button);
}

void QuestView::choose(const std::string& button) {
    const bool isUnderWay = keeper->getStatus() == Quorvane::KeeperState::Requesting;
    // A tap also waits while a list that was received before is being fetched again. A second tap
    // replaces the first in pendingTouch, and a new request goes out only if none is under way.
    if (isUnderWay || !questListReceived) {
        loading = LoadingLayer::hold(this);
        pendingTouch = button;
        if (!isUnderWay) keeper->requestQuestList();
        return;
    }
    // The event's page is no quest list, so it skips the lock check that the tiles go through.
    if (button == "btn_event_page") return openEventPage();
    const struct {
        const char* button;
        Function feature;
        ListType list;
        std::function<Node*(AreaListKeeper*)> open;
    } ways[] = {
        {"btn_story", Function::Story, ListType::Normal,
         [](AreaListKeeper* list) { return StoryAreaCategoryView::create(list, false); }},
        {"btn_event", Function::Event, ListType::Event,
         [](AreaListKeeper* list) { return AreaListView::create(list); }},
        {"btn_special", Function::Special, ListType::Normal,
         [](AreaListKeeper* list) { return SpecialAreaCategoryView::create(list); }},
        {"btn_daily", Function::Daily, ListType::Daily,
         [](AreaListKeeper* list) { return AreaListView::create(list); }},
    };
    for (const auto& way : ways) {
        // The name is compared first because mayOpen may show a dialog; the other way round, a tap
        // would bring up the dialogs of other locked tiles.
        if (button != way.button || !mayOpen(way.feature)) continue;
        AreaListKeeper* list = AreaListKeeper::create(keeper->getBattleInformationModel());
        // The type is set before the view is created around this keeper.
        list->setAreaListType(way.list);
        DefaultTransition::pushTo(way.open(list), true);
    }
}

bool QuestView::showUnlockCriteria(Function function) {
    // Pending doesn't count as locked, so such a feature can be opened.
    if (UnlockContentsModel::getState(function) != UnlockContentsModel::State::Locked) return false;
    UnlockCriteriaDialogLayer::showDialog(UnlockContentsModel::createFrom(function), nullptr, false);
    return true;
}

void QuestView::openEventPage() {
    const DateTime now = DateTime::now(true);
    // Both ends belong to the period: a notice is still open at exactly its start and its end.
    if (!eventInformation || eventInformation->start > now || eventInformation->end < now) {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf(2902), nullptr);
        return;
    }
    if (eventInformation->browserType == "default_browser") {
        Quorvane::BrowserWrapper::showDefaultBrowser(eventInformation->url);
    } else if (eventInformation->browserType == "webview") {
        Quorvane::BrowserWrapper::showWebView(eventInformation->url);
    }
    // showEventPage reads this key at the next update; until then the badge has to be hidden by
    // hand.
    TemporaryStoreModel::setBoolForKey("EVENT_PAGE_DISPLAYED_" + eventInformation->id, true);
    if (eventBadge) eventBadge->setVisible(false);
}

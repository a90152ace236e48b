#include "Classes/View/Menu/JukeBoxView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::SettingsStore;
using Quorvane::AudioManager;

namespace {

constexpr const char *kListMode = "JUKEBOX_LIST_MODE", *kRepeatMode = "JUKEBOX_REPEAT_MODE";
constexpr const char* kNothing = "Tips_TextOnly_monthly.ccbi";
constexpr float kSecondsPerLook = 0.5f;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("JukeBoxView", key);
}

AudioManager* audio() {
    return AudioManager::getInstance();
}

engine::Vector<GuidanceModel*> guidances() {
    return GuidanceModel::createFromDisplayPlace("JukeBoxView", My::player()->getRank());
}

}  // namespace

bool JukeBoxView::init() {
    if (!ViewBase::init()) return false;
    initPlayList();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Mypage_jukebox.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* button : {"backBtn", "sortBtn", "repeatBtn", "hint"})
        layout->AddInputDelegate(button, this);
    constexpr float kWidth = 720, kHeight = 1136;
    const Size window = engine::Director::getInstance()->getWinSize();
    Node* background = layout->GetUIComponent("topBg");
    if (window.width > kWidth) background->setScale(window.width / kWidth);
    if (window.height > kHeight) background->setScale(window.height / kHeight);
    keepOffEdges(layout, {"top_object", "center_object"}, {"under_object", "under_cover"});
    title = layout->GetUIComponent<Quorvane::MarqueeLabel>("selectedTitleLabel");
    title->setMarqueeMode(Quorvane::MarqueeMode::Always);
    showTitle(text("MESSAGE_PLEASE_SELECT"));
    layout->GetChildLayer("sortBtnCcb")->playTimeline(showsAll ? "sort_all" : "sort_favo");
    layout->GetChildLayer("repeatBtnCcb")->playTimeline(repeatsOne ? "rep_one" : "rep_all");
    layout->setShown("hint", !guidances().empty());
    addList();
    return true;
}

void JukeBoxView::addList() {
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    place->setContentSize(fitBetweenMargins(place));
    table = ResponsiveTableView::create(this, place->getContentSize());
    table->setDelegate(this);
    scrollBar = placeList(place, table);
}

void JukeBoxView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    audio()->stopBackgroundMusic();
    layout->GetChildLayer("usagi")->playTimeline("usagi_off");
    layout->setShown("offBlack", true);
    updateCurrent();
}

void JukeBoxView::onExit() {
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) footer->setVisible(true);
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setVisible(true);
    ++requests;
    current = nullptr;
    currentPath.clear();
    unschedule(&JukeBoxView::monitorPlaying);
    showTitle(text("MESSAGE_PLEASE_SELECT"));
    audio()->playCurrentBgm();
    ViewBase::onExit();
}

// ---- The list ----

void JukeBoxView::initPlayList() {
    showsAll = SettingsStore::getBool(kListMode, true);
    repeatsOne = SettingsStore::getBool(kRepeatMode, true);
    list.clear();
    for (JukeBoxModel* tune : JukeBoxModel::getPlaylist()) {
        if (showsAll || tune->getIsFavorite()) list.pushBack(tune);
    }
}

void JukeBoxView::updateCurrent() {
    initPlayList();
    table->updateContentsFromTop();
    scrollBar->resetPosition();
    ResponsiveTableViewTransitions::transit(table, nullptr);
    removeChildByName(kNothing);
    if (showsAll || !list.empty()) return;
    auto* nothing = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNothing);
    if (!nothing) return;
    constexpr float kScale = 0.9f;
    nothing->setScale(kScale);
    nothing->setText("NaviText", text("MESSAGE_NO_ITEM"));
    const Node* place = layout->GetUIComponent("scrollViewAnchor");
    nothing->setPositionY(place->getPositionY() + place->getContentSize().height / 2 -
                          nothing->getContentSize().height / 2);
    addChild(nothing, 0, kNothing);
}

engine::TableViewCell* JukeBoxView::tableCellAtIndex(engine::TableView* of, long index) {
    ListRow row = listRow(of, index, "View/Mypage_jukebox_listbtn.ccbi");
    JukeBoxModel* tune = list.at(static_cast<std::size_t>(index));
    row.content->AddInputDelegate("favStarBtn", this);
    row.content->GetUIComponent("favStarBtn")->setTag(static_cast<int>(index));
    row.content->GetChildLayer("favStar")->playTimeline(tune->getIsFavorite() ? "favo_on" : "favo_off");
    changeComponentVisibility(tune, row.content);
    return row.cell;
}

void JukeBoxView::changeComponentVisibility(JukeBoxModel* tune, UILayer* row) {
    const bool plays = isCurrent(tune), ends = !tune->getEndDate().isUnlimited();
    tune->setIsPlaying(plays);
    for (const char* state : {"on", "off"}) {
        const bool isShown = (state == std::string("on")) == plays;
        auto part = [state](const char* name) { return std::string(state) + name; };
        row->setShown(part("Base"), isShown);
        row->setShown(part("Title"), isShown);
        row->setShown(part("InfoMark"), isShown && ends);
        row->setShown(part("Timelimit"), isShown && ends);
        row->setText(part("Title"), tune->getTuneTitle());
        row->setText(part("Timelimit"), tune->getEndDate().toDisplayString(text("TUNE_PERIOD")));
    }
}

void JukeBoxView::updateCells() {
    for (std::size_t i = 0; i < list.size(); ++i) {
        engine::TableViewCell* cell = table->cellAtIndex(static_cast<long>(i));
        Node* root = cell ? cell->getChildByTag(ResponsiveRootNode::kTag) : nullptr;
        auto* row = root ? dynamic_cast<UILayer*>(root->getChildByTag(ResponsiveRootNode::kTag)) : nullptr;
        if (row) changeComponentVisibility(list[i], row);
    }
}

// ---- Buttons ----

void JukeBoxView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "backBtn") DefaultTransition::popToPrevious(true);
    if (name == "sortBtn") toggleList();
    if (name == "repeatBtn") toggleRepeat();
    if (name == "hint") GuidanceDialogLayer::show(guidances(), false, 0);
    if (name != "favStarBtn") return;
    const auto index = static_cast<std::size_t>(node->getTag());
    if (index >= list.size()) return;
    for (Node* parent = node->getParent(); parent; parent = parent->getParent()) {
        if (auto* row = dynamic_cast<UILayer*>(parent)) return toggleFavorite(list[index], row);
    }
}

void JukeBoxView::toggleFavorite(JukeBoxModel* tune, UILayer* row) {
    tune->setIsFavorite(!tune->getIsFavorite());
    tune->save();
    row->GetChildLayer("favStar")->playTimeline(tune->getIsFavorite() ? "favo_on" : "favo_off");
    if (!showsAll) ResponsiveTableViewTransitions::transitOut(table, [this] { updateCurrent(); });
}

void JukeBoxView::toggleList() {
    showsAll = !showsAll;
    layout->GetUIComponent<ResponsiveUINodeButton>("sortBtn")->setHighlight(false);
    layout->GetChildLayer("sortBtnCcb")->playTimeline(showsAll ? "sort_all" : "sort_favo");
    SettingsStore::setBool(kListMode, showsAll);
    SettingsStore::flush();
    ResponsiveTableViewTransitions::transitOut(table, [this] { updateCurrent(); });
}

void JukeBoxView::toggleRepeat() {
    repeatsOne = !repeatsOne;
    layout->GetUIComponent<ResponsiveUINodeButton>("repeatBtn")->setHighlight(false);
    layout->GetChildLayer("repeatBtnCcb")->playTimeline(repeatsOne ? "rep_one" : "rep_all");
    constexpr int kEndless = -1;
    audio()->setLoopCount(repeatsOne ? kEndless : 0);
    SettingsStore::setBool(kRepeatMode, repeatsOne);
    SettingsStore::flush();
}

// ---- Music ----

void JukeBoxView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    BackgroundCommunicator::getInstance()->completeClientEvent("play_juke_box", nullptr,
                                                               [](int code) { showFailure(code); });
    JukeBoxModel* tune = list.at(static_cast<std::size_t>(cell->getTag()));
    const bool stops = isCurrent(tune);
    // In turn, nothing but the next tune is to be heard; one for ever plays on until the next is there.
    if (stops || !repeatsOne) endTunePlay();
    if (!stops) fetch(tune);
    updateCells();
}

// It may have to come from the server. Whoever taps another one meanwhile wants only that.
void JukeBoxView::fetch(JukeBoxModel* tune) {
    showBackground(tune);
    auto arrived = [this, tune = RefPtr<JukeBoxModel>(tune), request = ++requests](const std::string& path) {
        if (request == requests && isRunning()) play(tune, path);
    };
    ImageStore::getTunePath(tune->getTuneFilename(), engine::whileAlive(this, arrived));
}

void JukeBoxView::play(JukeBoxModel* tune, const std::string& path) {
    if (path.empty() || !Quorvane::File::isExist(path)) {
        DialogLayer::showOKDialog(text("MISSING_FILE"), nullptr);
        if (current && audio()->isBackgroundMusicPlaying(currentPath.c_str()) == 1)
            showBackground(current);
        else
            endTunePlay();
        return updateCells();
    }
    if (!current) {
        layout->setShown("offBlack", false);
        // The band plays on for as long as there is music.
        layout->setTimelineEndCallback([this](const std::string& ended) {
            if (ended == "start") layout->GetChildLayer("usagi")->playTimeline("usagi_on");
            layout->playTimeline("ensoutyu");
        });
        layout->playTimeline("start");
    }
    current = tune;
    currentPath = path;
    audio()->playBackgroundMusic(path.c_str(), repeatsOne);
    unschedule(&JukeBoxView::monitorPlaying);
    schedule(&JukeBoxView::monitorPlaying, kSecondsPerLook);
    showTitle(tune->getTuneTitle());
    updateCells();
}

void JukeBoxView::monitorPlaying(float) {
    if (currentPath.empty() || audio()->isBackgroundMusicPlaying(currentPath.c_str()) != 0) return;
    for (std::size_t i = 0; i < list.size(); ++i) {
        if (!isCurrent(list[i])) continue;
        currentPath.clear();  // until the next one plays
        return fetch(list[(i + 1) % list.size()]);
    }
    endTunePlay();
    updateCells();
}

void JukeBoxView::endTunePlay() {
    ++requests;
    unschedule(&JukeBoxView::monitorPlaying);
    audio()->stopBackgroundMusic();
    showTitle(text("MESSAGE_PLEASE_SELECT"));
    if (!current) return;
    current = nullptr;
    currentPath.clear();
    layout->GetChildLayer("usagi")->playTimeline("usagi_off");
    layout->setTimelineEndCallback([this](const std::string&) { layout->setShown("offBlack", true); });
    layout->playTimeline("end");
}

void JukeBoxView::showBackground(const JukeBoxModel* tune) {
    std::string picture = ImageStore::getBackgroundImage(tune->getImageFilename());
    if (picture == "00_common/noimage_bg.png") picture = "03_mypage/jukebox/jukebox_usa/bgi_jubg.png";
    if (auto* background = layout->GetUIComponent<Quorvane::QuorSprite>("topBg"))
        background->setTexture(
            picture, [] {}, true);
}

void JukeBoxView::showTitle(const std::string& shown) {
    constexpr float kSize = 25;
    title->setStringWithColor(shown, kSize, engine::Color3B::white);
}

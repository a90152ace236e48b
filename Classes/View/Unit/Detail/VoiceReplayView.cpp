/*
 * Lists the voice lines of a unit's two skills and plays the one that is tapped, in a layout
 * borrowed from the music player. init collects the voices once and builds a table over them; the
 * table then asks back for its rows and reports the taps. A tap goes through a short schedule to
 * replayVoice, which stops the old voice and starts the new one. currentVoice holds the name of
 * what is heard, empty for silence, and is written only in setCurrent, which brings the title
 * plate and the rows in line with it.
 */
#include "Classes/View/Unit/Detail/VoiceReplayView.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::AudioManager;
using View = UnitDetailView::VoiceReplayView;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

}  // namespace

std::vector<View::Voice> View::voicesOf(UnitModel* unit) {
    SkillModel* skill = unit->getSkill();
    CrashSkillModel* crash = unit->getCrashSkill();
    // The null checks stand first, so the lines are read only from skills that exist.
    if (!skill || !crash || skill->getSerifs().empty() || crash->getSerifs().empty()) return {};
    const UnitSkinModel* skin = unit->getCurrentSkin();
    // With skin id 12 a line with id "5" gets the name "12-5"; without a skin it is just "5".
    const std::string prefix = skin ? std::to_string(skin->getSkinId()) + "-" : "";
    std::vector<Voice> voices;
    for (const SerifModel* line : skill->getSerifs())
        voices.push_back({prefix + line->getSerifId(), text("SKILL_VOICE")});
    // The crash skill's titles are numbered from 1 in the order of its lines, while all titles of
    // the first skill are the same text without a number.
    int number = 0;
    for (const SerifModel* line : crash->getSerifs())
        voices.push_back({prefix + line->getSerifId(), text("CRASH_SKILL_VOICE") + std::to_string(++number)});
    // One voice that fails this check empties the whole result, so a caller gets the full list or
    // none of it.
    const bool areHeard = std::all_of(voices.begin(), voices.end(), [](const Voice& voice) {
        return AudioManager::getInstance()->isCloudCkSound(voice.name);
    });
    return areHeard ? voices : std::vector<Voice>();
}

// The music player's own layout, with the unit in place of its band.
bool View::init(UnitModel* unit) {
    if (!unit || !ViewBase::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Mypage_jukebox.ccbi");
    if (!layout) return false;
    addChild(layout);
    // Has to be filled before the table is made, because the table takes its row count from it. It
    // doesn't change afterwards, so a row index stays good for as long as the view lives.
    voices = voicesOf(unit);
    setUnitSprite(unit);
    for (const char* button : {"sortBtn", "repeatBtn"}) layout->setShown(button, false);
    layout->whenTapped("backBtn", [] { DefaultTransition::popToPrevious(true); });
    // Picked by this view's id and the player's rank. With nothing to tell, the hint button is
    // hidden; otherwise the tap's lambda keeps its own copy, as this local is gone by then.
    const auto help = GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank());
    layout->setShown("hint", !help.empty());
    layout->whenTapped("hint", [help] { GuidanceDialogLayer::show(help, false, 0); });

    coverWindow(layout->GetUIComponent("topBg"));
    keepOffEdges(layout, {"top_object", "center_object", "offBlack"}, {"under_object", "under_cover"});
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    // The anchor gets its final size first, since the table is created with exactly that size.
    place->setContentSize(fitBetweenMargins(place));
    table = ResponsiveTableView::create(this, place->getContentSize());
    table->setDelegate(this);
    placeList(place, table);
    title = layout->GetUIComponent<Quorvane::MarqueeLabel>("selectedTitleLabel");
    title->setMarqueeMode(Quorvane::MarqueeMode::Never);
    return true;
}

void View::setUnitSprite(UnitModel* unit) {
    constexpr float kMostWidth = 420, kMostHeight = 280, kFeet = -20;
    UILayer* stage = layout->GetChildLayer("usagi");
    stage->setShown("off_body", false);
    auto* picture = Quorvane::QuorSprite::create();
    // Anchored at the middle of the lower edge, so scaling leaves the feet where they are.
    picture->setAnchorPoint(Vec2(0.5f, 0));
    picture->setPosition(0, kFeet);
    stage->addChild(picture);
    auto fit = [picture] {
        const Size size = picture->getContentSize();
        // Shrinks and never enlarges: a picture of 840 by 400 gets min(1, 0.5, 0.7) = 0.5, one of
        // 300 by 200 stays at 1.
        picture->setScale(std::min({1.0f, kMostWidth / size.width, kMostHeight / size.height}));
    };
    // The scaling is handed over as a callback because it reads the size that the texture gives.
    // whileAlive ties it to the picture, which it holds as a plain pointer.
    picture->setTexture(unit->getFullImage(), engine::whileAlive(picture, fit), false);
}

void View::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    layout->GetChildLayer("usagi")->playTimeline("usagi_off");
    layout->playTimeline("Normal");
    // onExit stops the sound but leaves currentVoice as it was, so coming back has to reset the
    // plate, the title and the rows to silence.
    setCurrent("");
}

void View::onExit() {
    if (!currentVoice.empty()) AudioManager::getInstance()->stopEffect(currentVoice);
    ViewBase::onExit();
}

// ---- The list ----

engine::TableViewCell* View::tableCellAtIndex(engine::TableView* of, long index) {
    ListRow row = listRow(of, index, "View/Mypage_jukebox_listbtn.ccbi");
    const Voice& voice = voices[static_cast<std::size_t>(index)];
    const bool isHeard = voice.name == currentVoice;
    // The row has one set of parts for "on" and one for "off". Both are written on each call, so
    // the outcome doesn't depend on what the row showed before. The first pair names std::string
    // outright, which fixes the type of the list and lets state be joined with the part names.
    for (const auto& [state, on] : {std::pair(std::string("on"), isHeard), {"off", !isHeard}}) {
        row.content->setText(state + "Title", voice.title);
        for (const char* part : {"Base", "Title"}) row.content->setShown(state + part, on);
        for (const char* part : {"Timelimit", "InfoMark"}) row.content->setShown(state + part, false);
    }
    row.content->setShown("favStarBtn", false);
    return row.cell;
}

void View::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto index = static_cast<std::size_t>(cell->getTag());
    // A negative tag is caught here as well: -1 becomes the largest size_t and so lies beyond the
    // list.
    if (index >= voices.size()) return;
    // The tap's own sound comes first.
    constexpr float kDelay = 0.02f;
    // The lambda takes a copy of the name, since it runs after this method has returned.
    scheduleOnce([this, name = voices[index].name](float) { replayVoice(name); }, kDelay,
                 "UnitDetailView::VoiceReplayView::replayVoice");
}

// ---- Voices ----

void View::replayVoice(const std::string& name) {
    constexpr int kMostAtOnce = 2;
    constexpr float kFade = 0.2f;
    // A copy is needed, as setCurrent overwrites currentVoice before the old voice is stopped.
    // Tapping A, then B, stops A and plays B; tapping B again finds before equal to name and only
    // stops it.
    const std::string before = currentVoice;
    const bool stops = before == name;
    // Set before the stop, so that if the old voice reports its end now, it no longer matches
    // currentVoice and can't clear the new one.
    setCurrent(stops ? "" : name);
    if (!before.empty()) AudioManager::getInstance()->stopEffect(before);
    if (stops) return;
    auto ended = [this, name] {
        // The end of a voice counts only while it is still the current one. Off the stage nothing
        // is redrawn, as onEnter resets the display anyway.
        if (currentVoice == name && isRunning()) setCurrent("");
    };
    AudioManager::getInstance()->playEffect(name.c_str(), kMostAtOnce, true, kFade, true, kFade,
                                            engine::whileAlive(this, ended), false);
}

void View::setCurrent(const std::string& name) {
    constexpr float kSize = 28;
    currentVoice = name;
    const auto heard = std::find_if(voices.begin(), voices.end(),
                                    [&name](const Voice& voice) { return voice.name == name; });
    // A name that isn't among the voices, such as the empty one for silence, hides the plate and
    // clears the title.
    layout->setShown("titlePlate", heard != voices.end());
    title->setStringWithColor(heard == voices.end() ? "" : heard->title, kSize, engine::Color3B::white);
    // Both the row that was heard and the one that is heard now have to change their look.
    table->updateAllUsedCells();
}

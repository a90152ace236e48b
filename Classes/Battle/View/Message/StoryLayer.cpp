/*
 * Tells a story line by line, with windows, backdrops, portraits, sounds and music that follow
 * each line's frame and speaker. onStorySkillStart shows the first line. From then on showNext
 * closes the current line, and onSerifClosed opens the next or ends the story once the closing
 * timeline is through. index is the line on screen, isClosing holds back further steps during that
 * timeline, and isOver lets the end happen only once. The background music and volume found at the
 * start are kept aside and brought back at the end.
 */
#include "Classes/Battle/View/Message/StoryLayer.h"

#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Message/StoryLogLayer.h"
#include "Classes/View/Widget/Button/PressFeedback.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Story/StoryModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <limits>
#include <utility>

using engine::Director;
using engine::Label;
using engine::Sprite;
using Quorvane::AudioManager;
using Quorvane::Localized;
using Quorvane::MultiColorLabel;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

constexpr const char* kFolder = "asset/interface/ui/";
constexpr const char* kDefault = "Default Timeline";
constexpr const char* kAuto = "StoryLayer::Auto";
constexpr const char* kLog = "storyLogLayer";
constexpr const char* kEmotions[] = {"angry", "exclamation", "impatience", "heart", "question", "flash"};
constexpr float kCaptionWidth = 300;

// Layout parts may be missing, so null is accepted here and callers needn't check.
void show(Node* node, bool on) {
    if (node) node->setVisible(on);
}

}  // namespace

// A line of the story, or the nobody before the first and after the last one.
class StoryLayer::Line {
public:
    // An unknown frame name counts as Normal. Without a serif the style stays Styles, which stands
    // for no window at all.
    explicit Line(const StoryModel::StorySerifModel* serif = nullptr) : serif(serif) {
        if (!serif) return;
        const std::string& frame = serif->getFrame();
        style = frame == "monologue"         ? Monologue
                : frame == "movie"           ? Movie
                : frame == "movie_monologue" ? MovieMonologue
                                             : Normal;
    }

    explicit operator bool() const { return serif; }
    const StoryModel::StorySerifModel* operator->() const { return serif; }
    bool isMovie() const { return style == Movie || style == MovieMonologue; }
    // The frame names are compared, not the styles: two different unknown names are both Normal
    // and still don't match. Nobody matches no line, not even another nobody, so the first and
    // last lines always get their full opening and closing.
    bool hasStyleOf(const Line& other) const {
        return serif && other && serif->getFrame() == other->getFrame();
    }
    bool isSpokenAs(const Line& other) const {
        return serif && other && serif->getCharacterId() == other->getCharacterId();
    }
    // Two lines without a picture match as well, since both names are empty; callers check for an
    // empty name themselves.
    bool hasPictureOf(const Line& other) const {
        return serif && other && serif->getOptionalImageFileName() == other->getOptionalImageFileName();
    }

    const StoryModel::StorySerifModel* serif;
    Style style = Styles;
};

// ---- Making it ----

StoryLayer* StoryLayer::create(int groupId, int storyId) {
    return create(StoryModel::create(groupId, storyId));
}

StoryLayer* StoryLayer::create(StoryModel* story) {
    auto layer = RefPtr<StoryLayer>::adopt(new StoryLayer);
    // On failure the RefPtr lets go of the layer, and its destructor runs even though init didn't
    // finish.
    if (!layer->init(story)) return nullptr;
    return engine::pooled(layer);
}

StoryLayer::~StoryLayer() {
    // Covers a layer that goes away in the middle of the story. Only the volume returns here; the
    // former music is started again in closeStorySkillAnimation.
    AudioManager::getInstance()->setBackgroundMusicVolume(formerVolume, false);
}

bool StoryLayer::init(StoryModel* told) {
    // Music and volume are noted before anything can fail, because the destructor sets the volume
    // back after a failed init too.
    auto* audio = AudioManager::getInstance();
    formerMusic = audio->getPlayingBGMName();
    formerVolume = audio->getBackgroundMusicVolume();
    story = told;
    if (!engine::Layer::init() || !readLayouts()) return false;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    // Otherwise the story would go on by itself once the app is back. The player has to switch it
    // on again.
    auto* leaves = engine::CustomEventListener::create("NOTICE_APP_DID_ENTER_BACKGROUND", [this](auto*) {
        if (isAuto) setAuto(false);
    });
    Director::getInstance()->getEventDispatcher()->addListener(leaves, this);
    return true;
}

bool StoryLayer::readLayouts() {
    auto read = [](const char* name) {
        return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(std::string(kFolder) +
                                                                                    name);
    };
    dialog = read("duv_BattleDialogPart.ccbi");
    UILayer* monologue = read("duv_Battle_Dialog_monologue.ccbi");
    UILayer* movie = read("duv_Battle_Dialog_movie.ccbi");
    // These three layouts are required. Whatever is looked up inside them may be missing.
    if (!dialog || !monologue || !movie) return false;
    addChild(dialog, 10);
    addChild(monologue, 30);
    addChild(movie, 40);
    // The normal window is a part of the dialog, while the other two are layers of their own above
    // it. Both movie styles share one window, see windowOf.
    windows[Normal] = makeWindow(part("normal"));
    windows[Monologue] = makeWindow(monologue);
    windows[Movie] = makeWindow(movie);

    for (const char* name : {"movie_bg", "movie_black", "character", "monologue", "movie", "item"}) {
        show(part(name), false);
    }
    for (const char* name : kEmotions) show(part(name), false);
    show(dialog->GetUIComponent("monologue_bg"), false);
    play("background", "open");
    const Size window = Director::getInstance()->getWinSize();
    constexpr float kWidth = 720, kHeight = 1136;
    // The height decides first, and the width counts only if the height fits: 1420 high gives
    // 1.25, and so does 900 wide at a height of 1136. Pictures are never made smaller.
    const float scale = window.height > kHeight ? window.height / kHeight
                        : window.width > kWidth ? window.width / kWidth
                                                : 1;
    for (const char* name : {"background", "movie_bg"}) {
        if (UILayer* picture = part(name)) picture->setScale(scale);
    }
    for (const char* name : {"btn_log", "btn_pause", "btn_skip_auto", "bgi_dialog_footer"}) {
        Node* button = dialog->GetUIComponentAtAll(name);
        if (button) button->setPositionY(button->getPositionY() + DeviceWrapper::getMarginBottom());
        dialog->AddInputDelegate(name, this);
    }
    setButtonCaption();
    return true;
}

StoryLayer::Window StoryLayer::makeWindow(UILayer* layer) {
    Window window;
    if (!layer) return window;
    window.layer = layer;
    window.skipIcon = layer->GetChildLayer("skip_icon");
    window.caption = layer->getOptionalComponent("caption");
    // The layout's label only marks the place and look; the text that is shown later is a
    // MultiColorLabel put there instead. If the layout has no such label, window.text isn't set
    // and its users skip it.
    if (auto* look = layer->GetUIComponentAtAll<Label>("description")) {
        window.text = MultiColorLabel::createInPlaceOf(look);
        window.text->setLineMargin(10);
    }
    layer->setVisible(false);
    return window;
}

StoryLayer::UILayer* StoryLayer::part(const char* name) const {
    return dialog->GetChildLayer(name);
}

void StoryLayer::play(const char* name, const char* timeline) {
    play(part(name), timeline);
}

void StoryLayer::play(UILayer* layer, const char* timeline) {
    if (layer) layer->playTimeline(timeline);
}

StoryLayer::Line StoryLayer::lineAt(int place) const {
    const auto& serifs = story->getStorySerifs();
    // Any place outside the story gives nobody, so the neighbours at index - 1 and index + 1 can
    // be asked for at both ends.
    const bool isThere = place >= 0 && place < static_cast<int>(serifs.size());
    return Line(isThere ? serifs[static_cast<std::size_t>(place)] : nullptr);
}

StoryLayer::Window& StoryLayer::windowOf(const Line& line) {
    // The line must be a real one, since nobody's style is no window.
    return windows[line.isMovie() ? Movie : line.style];
}

// ---- From line to line ----

void StoryLayer::onStorySkillStart(std::function<void()> finished) {
    onEnd = std::move(finished);
    // A story without lines ends at once, so `finished` is called before this returns.
    if (story->getStorySerifs().empty()) return closeStorySkillAnimation();
    showNext();
}

void StoryLayer::showNext() {
    // Taps and the timer may come while a line is closing or after the end. They are dropped, not
    // saved up.
    if (isClosing || isOver) return;
    // A negative index means that no line is open yet, so there is nothing to close first.
    if (index < 0) return showStorySerif();
    closeStorySerif();
}

void StoryLayer::showStorySerif() {
    ++index;
    const Line line = lineAt(index), before = lineAt(index - 1);
    Window& window = windowOf(line);
    // The same speaker in the same frame goes on talking: the window stays open, only its content
    // changes, and no entrance has to be waited for.
    if (line.hasStyleOf(before) && line.isSpokenAs(before)) return setStorySerif(line, 0);

    const bool isOtherSpeaker = line.hasStyleOf(before) && line.style == Normal;
    float delay = 0;
    if (line.style == Normal) {
        UILayer* character = part("character");
        const engine::Timeline* entrance = character ? character->getTimeline(kDefault) : nullptr;
        // Text and sound wait until the portrait's entrance has played. Other styles start at
        // once.
        if (entrance) delay = entrance->duration;
    }
    setStorySerif(line, delay);
    play(window.layer, isOtherSpeaker ? "enterNextTextNewCharacter" : "open");
    play(window.skipIcon, "open");
    // The line before was a normal one too, so the backdrop is already there.
    if (isOtherSpeaker) return;
    if (line.isMovie()) {
        UILayer* back = part("movie_bg");
        if (back) show(back->GetUIComponent("grayout"), line.style == Movie);
        // From one movie line to the next the backdrop stays open and must not play its opening
        // again. Only the grey cover above is set for each line, as a movie monologue goes without
        // it.
        if (before.isMovie()) return;
        for (const char* name : {"movie_bg", "movie_black"}) {
            show(part(name), true);
            play(name, "open");
        }
    } else if (!before || before.isMovie()) {
        play("background", "open");
    }
}

void StoryLayer::setStorySerif(const Line& line, float delay) {
    if (const std::string sound = line->getSE(); !sound.empty()) {
        // The sound's name is copied into the action, which runs only after the delay.
        runAction(
            engine::Sequence::create(engine::DelayTime::create(delay), engine::CallFunc::create([sound] {
                                         auto* audio = AudioManager::getInstance();
                                         audio->playEffect(sound.c_str(), 2, audio->isCloudCkSound(sound),
                                                           0.2f, false, 1, nullptr, false);
                                     })));
    }
    // The windows of other styles would otherwise keep showing their last text.
    for (Window& other : windows) show(other.text, false);
    Window& window = windowOf(line);
    const std::string text = GameUtility::parsePlayerInformations(line->getSerif());
    if (window.text) {
        // Both movie styles use the same label, so alignment, anchor and position are set for
        // every line. With a text area 600 wide, a centred text is anchored in its middle at 300
        // and a left one at its edge at 0.
        const bool isCentred = line.style == MovieMonologue;
        if (line.isMovie()) {
            window.text->setHorizontalAlignment(isCentred ? engine::HAlign::center : engine::HAlign::left);
            window.text->setAnchorPoint({isCentred ? 0.5f : 0, 0.5f});
            window.text->setPositionX(isCentred ? window.text->getDimensions().width / 2 : 0);
        }
        window.text->setString(text);
        window.text->setVisible(true);
        window.text->showWithAnimation(delay);
    }
    if (auto* caption = dynamic_cast<Label*>(window.caption)) {
        caption->setString(line.style == MovieMonologue ? "" : line->getCharacterName());
        ViewHelper::unitLabelShorten(caption, kCaptionWidth);
    }
    const Size size = getContentSize();
    if (line.style != Normal && window.layer)
        window.layer->setPosition(size.width * 0.5f, size.height * 0.42f);
    // A normal line without text hides its window, so it can bring just a sound, a picture or
    // music.
    show(window.layer, line.style != Normal || !text.empty());
    Node* veil = dialog->GetUIComponent("monologue_bg");
    // Normal and movie lines leave the veil alone here, because closeStorySerif has already dealt
    // with it.
    if (line.style == Monologue) show(veil, !text.empty());
    if (line.style == MovieMonologue) show(veil, true);

    UILayer* character = part("character");
    auto* picture = character ? character->GetUIComponentAtAll<Quorvane::QuorSprite>("character") : nullptr;
    const Line before = lineAt(index - 1);
    // With no portrait to load, the second half follows directly. Otherwise emotion, item, music
    // and volume wait in showPicture until the portrait is there.
    if (!picture || line->getCharacterId() <= 0) return showPicture(line, before);
    // The picture may come later, or when the layer has gone.
    ImageStore::applyUnitImage(picture, line->getCharacterId(), false,
                               [self = engine::WeakPtr<StoryLayer>(this), line, before, shown = index] {
                                   if (self && self->index == shown) self->showPicture(line, before);
                               });
}

void StoryLayer::showPicture(const Line& line, const Line& before) {
    show(part("character"), line->getCharacterId() > 0);
    // The entrance plays only for a new speaker, even if the frame has changed.
    if (!line.isSpokenAs(before)) play("character", kDefault);
    showEmotion(line->getEmotion());
    // An empty name leaves the item alone; closeStorySerif has played its closing by then.
    if (const std::string& name = line->getOptionalImageFileName(); !name.empty()) {
        UILayer* item = part("item");
        auto* picture = item ? item->GetUIComponentAtAll<Sprite>("item") : nullptr;
        if (picture) picture->setTexture(ImageStore::getImage(name));
        show(item, true);
        if (!line.hasPictureOf(before)) play(item, kDefault);
    }
    auto* audio = AudioManager::getInstance();
    // A line without music of its own lets the current one play on.
    if (!line->getBgm().empty()) {
        audio->playBackgroundMusic(ImageStore::getBattleBgm(line->getBgm()).c_str(), true);
    }
    // The line's volume is a share of the one from before the story, so shares don't pile up: 0.5
    // of 0.8 gives 0.4, and 1.5 of 0.8 is cut from 1.2 to 1.
    const float volume = std::clamp(line->getVolume() * formerVolume, 0.0f, 1.0f);
    if (volume != audio->getBackgroundMusicVolume()) audio->setBackgroundMusicVolume(volume, false);
}

StoryLayer::UILayer* StoryLayer::getEmotion(const std::string& name) const {
    // Only the listed names are looked up, so a name from the story's data can't fetch some other
    // part of the dialog.
    const bool isKnown = std::find(std::begin(kEmotions), std::end(kEmotions), name) != std::end(kEmotions);
    return isKnown ? part(name.c_str()) : nullptr;
}

// Beside the speaker's head, but on the screen.
void StoryLayer::showEmotion(const std::string& name) {
    // The old mark goes first. If the new name is empty or unknown, none is shown.
    show(emotion, false);
    emotion = getEmotion(name);
    if (!emotion) return;
    emotion->setVisible(true);
    play(emotion, kDefault);
    UILayer* character = part("character");
    auto* picture = character ? character->GetUIComponentAtAll<Sprite>("character") : nullptr;
    Node* marks = dialog->GetUIComponent("emotion");
    if (!picture || !marks) return;
    constexpr float kShare = 0.65f, kMargin = 100;
    const Size window = Director::getInstance()->getWinSize(), size = picture->getContentSize();
    const float scale = picture->getParent()->getScale() * kShare;
    // The place is counted from the middle of the window. With 720 by 1136, a character at 0, 0
    // and a picture of 500 by 600 at scale 1, it comes to 685, 958; the margin of 100 then pulls x
    // back to 620.
    const Vec2 place = character->getPosition() +
                       Vec2(window.width / 2 + size.width * scale, window.height / 2 + size.height * scale);
    marks->setPosition(std::min(place.x, window.width - kMargin), std::min(place.y, window.height - kMargin));
}

void StoryLayer::closeStorySerif() {
    const Line line = lineAt(index), next = lineAt(index + 1);
    Window& window = windowOf(line);
    // Three ways to close: the same speaker in the same frame keeps the window, another speaker in
    // that frame changes over, and all else closes fully. A monologue closes fully for another
    // speaker as well.
    const char* closing = "close";
    if (next.hasStyleOf(line)) {
        if (next.isSpokenAs(line)) {
            closing = "dummy close";
        } else if (line.style != Monologue) {
            closing = "toNextTextNewCharacter";
        }
    }
    // Comparing with a std::string compares the characters; two plain pointers would compare
    // addresses.
    if (closing != std::string("dummy close")) play(window.skipIcon, "close");

    Node* veil = dialog->GetUIComponent("monologue_bg");
    // Backdrops change only between movie and other lines. After the last line a movie's backdrop
    // closes, while the ordinary one stays.
    if (line.isMovie()) {
        for (const char* name : {"movie_bg", "movie_black"}) {
            if (!next.isMovie()) play(name, "close");
        }
    } else if (next.isMovie()) {
        play("background", "close");
    }
    // The veil stays only for another line of the same style. Between the two monologue styles it
    // goes here, and setStorySerif brings it back.
    if (line.style == Monologue || line.style == MovieMonologue) show(veil, next.style == line.style);
    if (!next.isSpokenAs(line)) play("character", "close");
    if (emotion && !line->getEmotion().empty()) play(emotion, "close");
    if (!line->getOptionalImageFileName().empty() && !next.hasPictureOf(line)) play("item", "close");

    // Set before the timeline starts, because onSerifClosed does nothing without it.
    isClosing = true;
    Drelm::Framework::UI::playTimelineThen(window.layer, closing, [self = engine::WeakPtr<StoryLayer>(this)] {
        if (self) self->onSerifClosed();
    });
}

void StoryLayer::onSerifClosed() {
    // The flag falls before the next line opens, so that line can be closed in turn.
    if (!isClosing || isOver) return;
    isClosing = false;
    if (lineAt(index + 1)) return showStorySerif();
    closeStorySkillAnimation();
}

void StoryLayer::closeStorySkillAnimation() {
    // Everything below must happen once, above all the call to onEnd.
    if (isOver) return;
    isOver = true;
    auto* audio = AudioManager::getInstance();
    if (!formerMusic.empty()) audio->playBackgroundMusic(formerMusic.c_str(), true);
    audio->setBackgroundMusicVolume(formerVolume, false);
    // The callback may remove the layer, so this reference keeps it alive until the last line
    // here.
    const RefPtr<StoryLayer> self = this;
    // onEnd is emptied before the call, so it can't be called again from within.
    if (onEnd) std::exchange(onEnd, nullptr)();
    removeFromParent();
}

// ---- Touches ----

void StoryLayer::goOn() {
    // While the story runs by itself, steps by hand are ignored.
    if (isClosing || isAuto) return;
    for (Window& window : windows) {
        // The first step only completes a text that is still appearing; it takes another to go on.
        if (window.text && window.text->isRunningAnimation()) return window.text->stopAnimation();
    }
    showNext();
}

void StoryLayer::OnTouchEnded(Touch*, Node* node) {
    // The footer is registered as well but has no branch here, so touching it does nothing.
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "btn_log") {
        openStoryLogLayer();
    } else if (name == "btn_pause") {
        setAuto(!isAuto);
    } else if (name == "btn_skip_auto") {
        // A line that is closing is the last one then.
        index = static_cast<int>(story->getStorySerifs().size()) - 1;
        // With the index on the last line, nobody comes next and onSerifClosed ends the story. If
        // a line is closing already, its own onSerifClosed comes to the same end.
        if (!isClosing && !isOver) closeStorySerif();
    }
}

void StoryLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    // An open log takes the back key first, and the story behind it doesn't move.
    if (Node* log = getChildByName(kLog)) return log->removeFromParent();
    if (isClosing || isAuto) {
        return DeviceWrapper::showSystemMessage(Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
    }
    goOn();
}

void StoryLayer::openStoryLogLayer() {
    auto* log = engine::make<StoryLogLayer>();
    // The log gets the index as well as the story, as it stood when the button was pressed.
    log->updateLogMessages(story, index);
    log->setName(kLog);
    addChild(log, 50);
}

void StoryLayer::setAuto(bool on, float firstSeconds) {
    isAuto = on;
    for (Window& window : windows) show(window.skipIcon, !on);
    auto* scheduler = Director::getInstance()->getScheduler();
    if (on) {
        // The timer calls showNext directly, since goOn refuses while isAuto is set. It doesn't
        // wait for a text that is still appearing, and a tick during a closing is simply lost. The
        // first tick has a delay of its own, and the later ones follow every kReadingSeconds.
        scheduler->schedule(
            this, kAuto, [this](float) { showNext(); }, kReadingSeconds, std::numeric_limits<unsigned>::max(),
            firstSeconds);
    } else {
        scheduler->unschedule(this, kAuto);
    }
    setButtonCaption();
}

void StoryLayer::setButtonCaption() {
    // The sheet has to be loaded before the button's frames are asked for by name below.
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/ui/Battle_DialogPart/Battle_DialogPart.plist");
    const engine::Color3B color = isAuto ? engine::Color3B::black : engine::Color3B::white;
    if (auto* caption = dialog->GetUIComponentAtAll<Label>("btn_pause_text_auto")) caption->setColor(color);
    if (auto* caption = dialog->GetUIComponentAtAll<Label>("btn_pause_text_on")) {
        // The caption names what a press will do next, so it says stop while the story runs by
        // itself.
        caption->setString(Localized::textOf("BattleScene", isAuto ? "STORY_STOP_AUTO" : "STORY_START_AUTO"));
        caption->setColor(color);
        caption->setOpacity(isAuto ? 125 : 190);
    }
    if (auto* button = dialog->GetUIComponentAtAll<Sprite>("btn_pause")) {
        button->setSpriteFrame(isAuto ? "btn_battlelog_DialogPart_White.png"
                                      : "btn_battlelog_DialogPart.png");
        button->setOpacity(isAuto ? 175 : 255);
        // The frame has just changed, so a highlight kept from the previous one must go.
        if (auto* glowing = dynamic_cast<PressFeedback*>(button)) glowing->clearHighlightCache();
    }
}

}  // namespace Battle

/*
 * Acts like a finger at random, one step per frame. play() counts frames down while goOn() moves a
 * drag, then lifts whatever is held and pauses, and once nothing is held begin() chooses the next
 * act. At most one of finger, back key and background is held at a time. All choices draw from one
 * generator, so an added or moved draw changes everything that follows for a given seed.
 * whyStuck() watches alongside and tells when the program no longer gets anywhere.
 */
#include "Classes/debug/RandomFinger.h"

#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/debug/OnScreen.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"

namespace input = engine::input;
using engine::Application;

namespace {

constexpr const char* kLinks[] = {"mypage",        "gift",
                                  "mission",       "guide_mission",
                                  "menu",          "jukebox",
                                  "settings",      "quest",
                                  "quest_raid",    "unit",
                                  "folder",        "enhance",
                                  "awakening",     "item_store",
                                  "ghost_store",   "defrag",
                                  "shop",          "gacha",
                                  "friends",       "information",
                                  "helper_select", "quest_raid_bosslist"};

}  // namespace

// Most often on a button. A lesson may wait for a tap on something else.
engine::Vec2 RandomFinger::somewhere() {
    // A lesson's target gets one tap in four. Otherwise upTo(9) < 8 holds for 8 of 10 values, so
    // 80% go to a button if there is one, and the rest anywhere in the window.
    const engine::Node* wanted = TutorialGrayoutLayer::getTarget();
    if (wanted && upTo(3) == 0) return OnScreen::middleOf(wanted);
    const auto buttons = OnScreen::buttons();
    if (!buttons.empty() && upTo(9) < 8) return OnScreen::middleOf(buttons[random() % buttons.size()]);
    const engine::Size window = engine::Director::getInstance()->getWinSize();
    // Braces fix the order of evaluation: x is drawn before y, so a seed gives the same point
    // everywhere.
    return {static_cast<float>(upTo(static_cast<int>(window.width))),
            static_cast<float>(upTo(static_cast<int>(window.height)))};
}

void RandomFinger::play() {
    // An act given N frames gets N calls of goOn() and is ended by the call after them. Acts that
    // hold nothing set no frames, so the next one may begin in the very next frame.
    if (frames-- > 0) return goOn();
    if (isDown) {
        input::touchEnded(0, point);
        isDown = false;
    } else if (isBackDown) {
        input::backKey(false);
        isBackDown = false;
    } else if (isAway) {
        Application::current()->enterForeground();
        isAway = false;
    } else {
        return begin();
    }
    constexpr int kPause = 30;
    // In three of four cases a pause of 0 to 30 frames follows, else the next act comes at once.
    frames = upTo(3) ? upTo(kPause) : 0;
}

void RandomFinger::begin() {
    constexpr int kTap = 5, kDrag = 20, kHold = 70;
    // From 0 to 99, so each number is one percent. An act whose condition fails falls through to a
    // touch: 7 without openLink becomes a drag, as it is below 25.
    const int act = upTo(99);
    if (engine::TextReceiver* field = input::getTextReceiver(); field && act < 40) {
        input::typeText(upTo(1) ? "Fox 7" : "\u6f22\U0001f98a");
        if (upTo(1)) field->editKey(engine::EditKey::enter);
    } else if (act < 5 && OnScreen::topScreen() != "TitleView") {  // there it would end the program
        input::backKey(true);
        isBackDown = true;
        frames = upTo(kTap);
    } else if (act == 7 && openLink && upTo(7) == 0) {  // else it never gets far
        openLink(std::string("com.morrowick.tessarune://event/") + kLinks[random() % std::size(kLinks)]);
    } else if (act == 8 && Application::current()) {
        Application::current()->enterBackground();
        isAway = true;
        frames = upTo(kHold);
    } else if (act == 9 && disturbAnswers) {
        disturbAnswers();
    } else {
        const bool isDrag = act < 25;
        // Below 25 it drags, from 25 to 29 it holds for 70 frames, and from 30 it taps for up to
        // 5. A drag needs at least one frame, because the way is divided by the frames: in 10
        // frames it makes ten steps of a tenth and arrives at the second point.
        frames = isDrag ? 1 + upTo(kDrag) : act < 30 ? kHold : upTo(kTap);
        point = somewhere();
        way = isDrag ? (somewhere() - point) * (1.0f / static_cast<float>(frames)) : engine::Vec2();
        input::touchBegan(0, point);
        isDown = true;
    }
}

void RandomFinger::goOn() {
    // Also reached during pauses and while the back key or the background is held, when there is
    // nothing to move.
    if (!isDown || way == engine::Vec2()) return;
    point += way;
    input::touchMoved(0, point);
}

void RandomFinger::letGo() {
    // With no frames left play() releases what is held at once. The check matters: with nothing
    // held, play() would begin a new act instead.
    frames = 0;
    if (isDown || isBackDown || isAway) play();
}

RandomFinger::Moment RandomFinger::now() const {
    return {engine::Director::getInstance()->frameClock(), realClock()};
}

// Both clocks must have run: 90 game seconds that pass in 10 real ones don't count yet, since an
// answer may still be on its way.
bool RandomFinger::isOver(const Moment& since, double gameSeconds) const {
    constexpr double kRealSeconds = 60;
    return now().game > since.game + gameSeconds && now().real > since.real + kRealSeconds;
}

std::string RandomFinger::whyStuck() {
    constexpr double kBlocked = 90, kSame = 300;  // seconds
    const std::string blockers = OnScreen::blockers();
    const std::string screen = OnScreen::topScreen() + OnScreen::dialogText();
    // Restarts at each call without a blocker, so only an unbroken block adds up. The first call
    // sets both moments, which makes it valid to read them below.
    if (blockers.empty() || !blockedSince) blockedSince = now();
    // The dialog's text is part of the comparison, so a new dialog on the same screen counts as
    // progress.
    if (screen != lastScreen || !sameSince) sameSince = now();
    lastScreen = screen;
    screens.insert(OnScreen::topScreen());
    if (isOver(*blockedSince, kBlocked)) return blockers + " has stayed";
    if (isOver(*sameSince, kSame)) return "nothing leads away";
    return "";
}

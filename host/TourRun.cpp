/*
 * Plays a script of taps, keys and waits against the running game, read from a file or, when live,
 * from standard input. readLine turns a line into a Step, whose function comes from understand;
 * beforeFrame calls that function frame after frame until it returns true. `next` is the current
 * step, and `begun` the game time at which it started, negative between steps. Steps leave in
 * `problem` what they wait for, and giveUp prints it when patience runs out. load has to succeed
 * before the first beforeFrame.
 */
#include "host/TourRun.h"

#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/debug/OnScreen.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/ScrollView.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <memory>
#include <optional>
#include <sstream>

using engine::Director;

namespace {

constexpr double kPatience = 60, kLivePatience = 10, kBattlePatience = 600;  // seconds of game time
constexpr char kUntil[] = " until ";
// Downloads and threads need real time, of which a minute of game time may take one second.
constexpr double kRealPatience = 60;

// Also drops the \r of files with Windows line ends. In "  tap x " the first character kept is at
// 2 and the last at 6, so 5 are taken.
std::string trim(const std::string& text) {
    const std::size_t first = text.find_first_not_of(" \t\r");
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// A bare pair of quotes doesn't count, as there would be no text to look for.
bool isQuoted(const std::string& text) {
    return text.size() > 2 && text.front() == '"' && text.back() == '"';
}

std::string withoutQuotes(const std::string& text) {
    return isQuoted(text) ? text.substr(1, text.size() - 2) : text;
}

// Exactly two numbers: "10" and "10 20 30" both give nothing.
std::optional<Vec2> readPoint(const std::string& text) {
    std::istringstream words(text);
    Vec2 point;
    std::string more;
    if (!(words >> point.x >> point.y) || words >> more) return std::nullopt;
    return point;
}

double clockNow() {
    return Director::getInstance()->frameClock();
}

// Takes 14 calls: the touch begins at frame 0, moves in frames 1 to 12, the last of which reaches
// `to`, and ends at frame 13. The count lives in the returned function, so one function makes one
// drag.
std::function<bool()> drag(Vec2 from, Vec2 to) {
    return [from, to, frame = 0]() mutable {
        constexpr int kFrames = 12;
        if (frame == 0) {
            engine::input::touchBegan(0, from);
        } else if (frame <= kFrames) {
            engine::input::touchMoved(0, from.lerp(to, static_cast<float>(frame) / kFrames));
        } else {
            engine::input::touchEnded(0, to);
        }
        return ++frame > kFrames + 1;
    };
}

}  // namespace

double TourRun::realSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

const char* TourRun::helpText() {
    return "A tour's lines:\n"
           "  tap NAME [N]    the N-th visible node of that name, counted from the top of the screen\n"
           "                  (default: the first), as soon as a tap can reach it\n"
           "  tap \"TEXT\"      the label that shows TEXT: for rows, whose places change\n"
           "  tap ... until \"TEXT\"   and again each second, until a label shows TEXT\n"
           "  drag X Y X Y    from one place to another; the lower left corner is 0 0, the screen 640 wide\n"
           "  scroll          each list on the screen to its end, as soon as there is one\n"
           "  press X Y       put a finger there, until 'release'\n"
           "  move X Y        the pressing finger, to there\n"
           "  back            the back key, as soon as nothing blocks it\n"
           "  back now        ... at once, as in a lesson or while a screen changes\n"
           "  type TEXT       into the open text field\n"
           "  enter           the return key, there\n"
           "  wait SECONDS\n"
           "  screen ID       until the top screen's view id is ID and no change of screens runs\n"
           "  text TEXT       until a visible label shows TEXT or contains it\n"
           "  lesson ID       what its arrows and words ask for, until that screen is on top\n"
           "  lesson          the next tap of it only\n"
           "  battle          auto-play on, or taps on one's own turns where there is none, until it has "
           "been left; the first one as its arrows say\n"
           "  result          close what it has brought, if anything; a boss that comes is only looked at\n"
           "  disturb         by turns the next answer gets lost, or nine of them, or they come late\n"
           "  link URL        as other applications open the game\n"
           "  romp SECONDS SEED   play without sense: fails when nothing can be done any more\n"
           "  shot FILE.png\n"
           "  # comment\n";
}

// A file is read whole before the first step, so that a bad line stops the tour before it has
// touched anything. A live tour can't know whether a shot will be asked for, and so counts as
// having pictures.
bool TourRun::load() {
    hasPictures = isLive;
    if (isLive) return true;
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (!readLine(line)) {
            exitCode = Unusable;
            return false;
        }
    }
    // A file that can't be opened gives no lines and ends here too.
    if (!steps.empty()) return true;
    std::fprintf(stderr, "%s: no tour\n", file.c_str());
    exitCode = Unusable;
    return false;
}

// Blank lines and comments are counted but make no step, so that the numbers in messages fit the
// file.
bool TourRun::readLine(const std::string& wholeLine) {
    ++lines;
    const std::string line = trim(wholeLine);
    if (line.empty() || line[0] == '#') return true;
    const std::string word = line.substr(0, line.find(' ')), rest = trim(line.substr(word.size()));
    Step step{lines, line, understand(word, rest), isLive ? kLivePatience : kPatience};
    if (word == "battle" || rest.find(kUntil) != std::string::npos) step.seconds = kBattlePatience;
    // The time asked for comes on top of the patience: "wait 90" in a file may take 60 + 90 = 150
    // seconds before it counts as stuck.
    if (word == "wait" || word == "romp") step.seconds += std::atof(rest.c_str());
    if (!step.carryOut) {
        std::fprintf(stderr, "%s:%d: can't be understood: %s\n", file.c_str(), lines, line.c_str());
        return false;
    }
    steps.push_back(step);
    return true;
}

// The game stands still until the next line comes.
bool TourRun::hearLine() {
    // A line that can't be understood has been reported by readLine and adds no step, so the loop
    // asks for another. False means that the input has ended.
    for (std::string line; next == steps.size();) {
        if (!std::getline(std::cin, line)) return false;
        readLine(line);
    }
    return true;
}

// Gives an empty function for what it can't read, which readLine reports. Words that stand alone
// come first; after the check of isAlone the rest is known to hold something. "back" and "lesson"
// occur in both halves with different meanings.
std::function<bool()> TourRun::understand(const std::string& word, const std::string& rest) {
    const bool isAlone = rest.empty();
    if (word == "back" && isAlone) return [this] { return pressBack(); };
    if (word == "battle" && isAlone) return [this] { return playBattle(); };
    if (word == "release" && isAlone) {
        return [this] {
            engine::input::touchEnded(0, pressedAt);
            return true;
        };
    }
    if (word == "disturb" && isAlone) {
        return [this] {
            if (disturbAnswers) disturbAnswers();
            return true;
        };
    }
    if (word == "result" && isAlone) return [this] { return closeResult(); };
    if (word == "scroll" && isAlone) return scrolling();
    if (word == "lesson" && isAlone) {
        return [this] {
            const bool isDone = lessonFinger.play();
            problem = lessonFinger.whyNot();
            return isDone;
        };
    }
    if (word == "enter" && isAlone) {
        return [this] {
            // Set before the attempt, so that the reason is there if no field opens in time.
            problem = "no text field is open";
            engine::TextReceiver* field = engine::input::getTextReceiver();
            if (field) field->editKey(engine::EditKey::enter);
            return field != nullptr;
        };
    }
    if (isAlone) return nullptr;
    if (word == "back" && rest == "now") {
        return [] {
            engine::input::backKey(true);
            engine::input::backKey(false);
            return true;
        };
    }
    if (word == "tap") return tapping(rest);
    if (word == "drag") return dragging(rest);
    if (word == "press") return pressing(rest);
    if (word == "move") return moving(rest);
    if (word == "romp") return romping(rest);
    if (word == "link") {
        return [this, rest] {
            if (openLink) openLink(rest);
            return true;
        };
    }
    if (word == "type") {
        return [this, rest] {
            problem = "no text field is open";
            if (!engine::input::getTextReceiver()) return false;
            engine::input::typeText(rest);
            return true;
        };
    }
    if (word == "wait") {
        char* end;
        const double seconds = std::strtod(rest.c_str(), &end);
        // Refuses trailing text, as in "5s", and also "inf" and "nan", with which the wait would
        // never end.
        if (*end || seconds < 0 || !std::isfinite(seconds)) return nullptr;
        return [this, seconds] { return clockNow() >= begun + seconds; };
    }
    const auto isThere = [rest] { return !OnScreen::isChanging() && OnScreen::topScreen() == rest; };
    if (word == "screen") return isThere;
    if (word == "lesson") {
        return [this, isThere] {
            // Waits until the finger is up, so that the next step doesn't start in the middle of a
            // touch.
            if (!lessonFinger.isDown() && isThere()) return true;
            lessonFinger.play();
            problem = lessonFinger.whyNot();
            return false;
        };
    }
    if (word == "text") {
        return [text = withoutQuotes(rest)] { return !OnScreen::nodesShowing(text).empty(); };
    }
    if (word == "shot") {
        // Set while the line is read, so it is known after load and before the shot is due.
        hasPictures = true;
        return [this, rest] {
            Director::getInstance()->drawFrame();
            problem = "it can't be saved";
            if (!engine::saveShot(rest)) giveUp(steps[next]);
            return true;
        };
    }
    return nullptr;
}

std::function<bool()> TourRun::tapping(const std::string& what) {
    // The last " until " divides the line, and the part before it is read as a tap of its own. The
    // text after it must stand in quotes.
    if (const std::size_t end = what.rfind(kUntil); end != std::string::npos) {
        const std::string text = trim(what.substr(end + sizeof kUntil - 1));
        const auto tap = tapping(trim(what.substr(0, end)));
        if (!tap || !isQuoted(text)) return nullptr;
        return [this, tap, text = withoutQuotes(text), again = 0.0]() mutable {
            constexpr double kPause = 1;
            if (!finger.isDown() && !OnScreen::nodesShowing(text).empty()) return true;
            // tap is called in each frame until it has finished once; only then does the pause of
            // a second begin. With `again` at 0 the first tap needn't wait.
            if (clockNow() >= again && tap()) again = clockNow() + kPause;
            return false;
        };
    }
    Finger::Aim aim;
    if (isQuoted(what)) {
        // The node is searched for again at each call, so no pointer is kept to one that may have
        // gone.
        aim = [text = withoutQuotes(what)]() -> Node* {
            const auto labels = OnScreen::nodesShowing(text);
            return labels.empty() ? nullptr : labels.front();
        };
    } else {
        std::istringstream words(what);
        std::string name, more;
        std::size_t which = 1;
        words >> name;
        // A name alone has used up the text, and `which` stays 1. "row 3" goes on to read 3, which
        // below becomes index 2; "row x" and "row 0" are refused.
        if (!words.eof() && !(words >> which)) return nullptr;
        if (which < 1 || words >> more) return nullptr;
        aim = [name, which]() -> Node* {
            const auto nodes = OnScreen::nodesNamed(name);
            return nodes.size() < which ? nullptr : nodes[which - 1];
        };
    }
    return [this, aim] {
        const bool isDone = finger.tap(aim);
        problem = finger.whyNot();
        return isDone;
    };
}

std::function<bool()> TourRun::dragging(const std::string& places) {
    std::istringstream words(places);
    Vec2 from, to;
    std::string more;
    if (!(words >> from.x >> from.y >> to.x >> to.y) || words >> more) return nullptr;
    return drag(from, to);
}

std::function<bool()> TourRun::scrolling() {
    // One swipe runs through all its frames before the lists are looked at again. Each round takes
    // the first list that isn't at its end yet, so several lists are done one after another.
    return [this, swipe = std::function<bool()>()]() mutable {
        if (swipe && !swipe()) return false;
        swipe = nullptr;
        problem = "no list is there";
        const auto lists = OnScreen::lists();
        for (const engine::ScrollView* list : lists) {
            // An offset within one point of 0 counts as the end, as it needn't be exact.
            if (list->getContentOffset().y > -1) continue;
            problem = OnScreen::nameOf(list) + " doesn't come to its end";
            const Vec2 middle = OnScreen::middleOf(list);  // what is below may lie under buttons
            // Moves up by 0.4 of the visible height: 200 points for a list 500 high.
            swipe = drag(middle, middle + Vec2(0, list->getViewSize().height * 0.4f));
            return false;
        }
        constexpr double kArrival = 1;  // of the rows
        return !lists.empty() && clockNow() >= begun + kArrival;
    };
}

std::function<bool()> TourRun::pressing(const std::string& place) {
    const auto point = readPoint(place);
    if (!point) return nullptr;
    return [this, point = *point] {
        // The place is remembered because 'move' starts from it and 'release' lifts the finger
        // there.
        engine::input::touchBegan(0, pressedAt = point);
        return true;
    };
}

std::function<bool()> TourRun::moving(const std::string& place) {
    constexpr int kFrames = 12;
    const auto point = readPoint(place);
    if (!point) return nullptr;
    return [this, to = *point, frame = 0]() mutable {
        // Goes 1/12 of the way left, then 1/11, and at last all of it, which makes equal steps:
        // from 0 to 120 it passes 10, 20, 30 and lands on 120. The start is read when the step
        // runs, not when the line is read.
        pressedAt = pressedAt.lerp(to, 1.0f / static_cast<float>(kFrames - frame));
        engine::input::touchMoved(0, pressedAt);
        return ++frame == kFrames;
    };
}

std::function<bool()> TourRun::romping(const std::string& wishes) {
    const auto numbers = readPoint(wishes);
    if (!numbers) return nullptr;
    // The two numbers are seconds and seed, read as if they were a point. The player is shared
    // because a std::function gets copied, and the copies must go on with the same one.
    auto player = std::make_shared<RandomFinger>(static_cast<unsigned>(numbers->y), realClock);
    return [this, player, seconds = static_cast<double>(numbers->x)] {
        // Taken over at each call, so that handlers set after the line was read count as well.
        player->openLink = openLink;
        player->disturbAnswers = disturbAnswers;
        problem = player->whyStuck();
        if (!problem.empty()) {
            // Goes on below, so that the finger is lifted and the screens are listed after a
            // failure too.
            giveUp(steps[next]);
        } else if (clockNow() < begun + seconds) {
            player->play();
            return false;
        }
        player->letGo();
        std::string seen;
        for (const std::string& screen : player->getScreens()) seen += " " + screen;
        std::fprintf(stderr, "Seen:%s\n", seen.c_str());
        return true;
    };
}

// Needs two calls: the key goes down once nothing blocks it and comes up in the next frame. What
// blocks it is named by giveUp.
bool TourRun::pressBack() {
    if (isBackDown) {
        engine::input::backKey(false);
        isBackDown = false;
        return true;
    }
    if (!OnScreen::blockers().empty()) return false;
    engine::input::backKey(true);
    isBackDown = true;
    return false;
}

bool TourRun::playBattle() {
    if (!Battle::BattleManager::getInstance()) {
        problem = "no battle begins";
        // Without a battle this is false until one has been seen and true once after it, which
        // also clears the mark for the next battle.
        return std::exchange(isUnderWay, false);
    }
    isUnderWay = true;
    problem = "the battle goes on";
    // The order of the cases matters: a lesson goes before dialogs, and dialogs before the usual
    // play, since the first that fits takes the frame.
    if (Battle::TutorialBattleNode::ofBattle()) {
        lessonFinger.play();
        return false;
    }
    // A party that has fallen gets up again. The question names the first button's words, too.
    const auto answer = []() -> Node* {
        for (const char* words : {"Yes", "Play on", "OK"}) {
            const auto buttons = OnScreen::nodesShowing(words);
            if (!buttons.empty()) return buttons.front();
        }
        return nullptr;
    };
    if (!OnScreen::dialogText().empty() && answer()) {
        finger.tap(answer);
        return false;
    }
    // At the end there may be a word of advice.
    const bool isAdvised = !OnScreen::nodesNamed("btn_TutorialOK").empty();
    constexpr int kTogether = 1;
    const bool isCommon =
        Battle::BattleManager::getInstance()->getRootModel()->GetValue<int>("mode") == kTogether;
    if (isCommon || (!isAdvised && OnScreen::nodesNamed("btn_Autoplay").empty())) {
        commonFinger.play(Vec2(320, 200));  // there is no auto-play among others, nor in an exam
        return false;
    }
    // Once auto-play runs, its button is left alone.
    if (Battle::AutoPlayLayer::getInstance()->isAuto() && !isAdvised) return false;
    tapFirstOf({isAdvised ? "btn_TutorialOK" : "btn_Autoplay"});
    return false;
}

// Whatever lies there, three times a second.
void TourRun::tapAt(Vec2 point) {
    constexpr int kFrames = 20, kPressed = 4;
    // In a round of 20 frames the finger goes down at 0, comes up at 4 and rests for the others.
    // The count goes on from call to call.
    const int frame = tapFrame++ % kFrames;
    if (frame == 0) engine::input::touchBegan(0, pressedAt = point);
    if (frame == kPressed) engine::input::touchEnded(0, pressedAt);
}

bool TourRun::closeResult() {
    const std::string screen = OnScreen::topScreen();
    const bool isNewUnit = screen == "UnitDetailView";
    const bool isBossNew = screen == "BattleResultRaidEncounteredView";
    // Must come before the test for "BattleResult", with which these names begin as well.
    if (screen.find("BattleResultRaid") == 0 && !isBossNew)
        return !OnScreen::isChanging();  // asks where to go
    const bool isShown = screen.find("BattleResult") == 0 || isNewUnit;
    constexpr double kLongestChange = 3;  // a defeat has no result
    // Nothing has been shown so far: after 3 seconds there is taken to be nothing to close.
    if (!isShown && !isUnderWay) return clockNow() > begun + kLongestChange;
    // Once something was there, it goes on while a result or a dialog shows, and is done when
    // neither does.
    isUnderWay = isShown || !OnScreen::dialogText().empty();
    if (!isUnderWay) return true;
    problem = "more comes";
    if (!tapFirstOf(
            {"close_button", "btnCenter1", "btnLeft2", "NextButton", "back_preparation", "backhome_m"}))
        tapAt(Vec2(320, isNewUnit ? 700 : 60));
    return false;
}

// False: none of them is there.
bool TourRun::tapFirstOf(const std::vector<std::string>& names) {
    const auto aim = [&names]() -> Node* {
        for (const std::string& name : names) {
            const auto buttons = OnScreen::nodesNamed(name);
            if (!buttons.empty()) return buttons.front();
        }
        return nullptr;
    };
    if (!aim()) return false;
    finger.tap(aim);
    return true;
}

void TourRun::beforeFrame() {
    if (isOver) return;
    if (isLive && !hearLine()) return end(Done);
    // Taken after hearLine, which may add a step and so move the vector's contents.
    const Step& step = steps[next];
    if (begun < 0) {
        begun = clockNow();
        reallyBegun = realClock();
        problem.clear();
    }
    const bool isDone = step.carryOut();
    // A live giveUp inside the step has already moved `next` on and set `begun` to -1; going on
    // would skip a line.
    if (isOver || begun < 0) return;  // given up
    if (isDone) {
        begun = -1;
        if (isLive) std::fprintf(stderr, "%s: done\n", step.text.c_str());
        if (++next == steps.size() && !isLive) end(Done);
    } else if (clockNow() > begun + step.seconds && (isLive || realClock() > reallyBegun + kRealPatience)) {
        giveUp(step);
    }
}

// Ends a file's tour as Stuck. A live one reports the failure and goes on with its next line.
void TourRun::giveUp(const Step& step) {
    std::string line = file + ":" + std::to_string(step.line) + ": " + step.text + ": ";
    if (!problem.empty()) line += problem + "; ";
    line += "on top is " + OnScreen::topScreen();
    const std::string dialog = OnScreen::dialogText(), blockers = OnScreen::blockers();
    if (!dialog.empty()) line += ", with the dialog \"" + dialog + "\"";
    if (!blockers.empty()) line += "; touches are blocked by " + blockers;
    std::fprintf(stderr, "%s\n", line.c_str());
    if (!isLive) return end(Stuck);
    begun = -1;
    ++next;
}

void TourRun::end(ExitCode code) {
    // Frames that still come after this do nothing in beforeFrame.
    isOver = true;
    exitCode = code;
    Director::getInstance()->end();
}

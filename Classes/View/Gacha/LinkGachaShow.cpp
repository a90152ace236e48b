#include "Classes/View/Gacha/LinkGachaShow.h"

#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

namespace {

std::string colorOf(int rarity) {
    switch (rarity) {
        case 1:
        case 2:
            return "white";
        case 3:
            return "silver";
        case 4:
            return "gold";
        default:
            return "rainbow";
    }
}

}  // namespace

std::string LinkGachaShow::getGachaStartFilename(int rarity) {
    return "gacha/gacha_start_" + colorOf(rarity) + ".lwf";
}

// Named after the colour that it leaves.
std::string LinkGachaShow::getGachaChangeFilename(int rarity) {
    return rarity == 4 || rarity == 5 ? "gacha/gacha_change_" + colorOf(rarity - 1) + ".lwf" : "";
}

std::string LinkGachaShow::getGachaBreakFilename(int rarity) {
    return "gacha/gacha_break_" + colorOf(rarity) + ".lwf";
}

void LinkGachaShow::start(UILayer* result, int shown, int target, std::vector<std::string> pictures) {
    constexpr float kSkipAboveMiddle = 400;
    layout = result;
    if (layout) {
        layout->setVisible(false);
        addChild(layout);
    }
    shownRarity = shown;
    targetRarity = target;
    skipButton = addSkipButton(getContentSize().height / 2 + kSkipAboveMiddle, [this] { skip(true); });
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    std::vector<std::string> movies = {getGachaStartFilename(shown), getGachaBreakFilename(target)};
    for (int rarity = shown + 1; rarity <= target; ++rarity) movies.push_back(getGachaChangeFilename(rarity));
    preload(movies, pictures, [this] {
        if (state == State::Loading)
            playMovie(getGachaStartFilename(shownRarity), "ready", [this] { ready(); });
    });
}

void LinkGachaShow::ready() {
    if (state < State::Breaking) state = State::Ready;
}

void LinkGachaShow::onTouchEnded(Touch*, Event*) {
    if (state == State::Shown) return leave();
    if (state != State::Ready) return;
    if (shownRarity < targetRarity) {
        state = State::Changing;
        playMovie(getGachaChangeFilename(++shownRarity), "ready", [this] { ready(); });
    } else {
        state = State::Breaking;
        playMovie(getGachaBreakFilename(shownRarity), "done", [this] { skip(false); });
    }
}

void LinkGachaShow::skip(bool byPlayer) {
    if (state >= State::Result) return;
    state = State::Result;
    skipped = byPlayer;
    setUsable(skipButton, false);
    removeMovie();
    if (layout) layout->setVisible(true);
    playTimelineThen(layout, getResultTimeline(skipped), engine::whileAlive(this, [this] {
                         if (std::exchange(state, State::Shown) != State::Shown) resultShown();
                     }));
}

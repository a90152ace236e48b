/*
 * Runs the show of a draw as a chain of states: first the movies of the hen, then eggs that land
 * in a grid and open one after the other, with a screen for a unit that is presented. enter() sets
 * a state and starts what belongs to it; the end of that comes back through next() to
 * updateState(), which chooses the following state. Each callback from next() is tied to the step
 * in which it was made, so an end that comes late, after a tap or a skip, changes nothing.
 * Pictures inside the movies are exchanged according to rarity, number of results and the gacha's
 * own images.
 */
#include "Classes/View/Gacha/HumptyGachaAnimationView.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Gacha/EggGrid.h"
#include "Classes/View/Gacha/EggPictures.h"
#include "Classes/View/Gacha/UnitFlash.h"
#include "Classes/View/Gacha/UnitView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/models/Gacha/GachaVoiceModel.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

using Drelm::Framework::UI::UILayer;
using engine::LWFNode;
using Quorvane::AudioManager;
using View = GachaView::HumptyGachaAnimationView;

namespace {

constexpr const char* kFolder = "humpty_gacha/";

// What surrounds the hen says how good the best egg will be.
struct Shine {
    const char *ring, *flare, *firstShuffle, *secondShuffle;
};

const Shine& shineOf(int rarity) {
    static constexpr Shine kSilver = {"common_ring_effect_r3.png", "common_flare_silver.png", "B_101c.lwf",
                                      "B_102c.lwf"};
    static constexpr Shine kGold = {"common_ring_effect_r4.png", "common_flare_gold.png", "B_101b.lwf",
                                    "B_102b.lwf"};
    static constexpr Shine kRainbow = {"common_ring_effect_r5.png", "common_flare_rainbow.png", "B_101a.lwf",
                                       "B_102a.lwf"};
    // Rarities up to 3 are silver, 4 is gold, and 5 or more is rainbow. The sets are static, so
    // the returned reference stays valid.
    return rarity < 4 ? kSilver : rarity == 4 ? kGold : kRainbow;
}

std::string voiceOf(int gachaId, int unitId) {
    const auto voices = GachaVoiceModel::getAvailableGachaVoices(gachaId, unitId);
    // One of the available voices is picked at random. The test for an empty list has to come
    // first, since the remainder by a size of 0 is undefined.
    return voices.empty() ? "" : voices.at(std::rand() % voices.size())->getFilename();
}

std::string scheduledVoiceOf(int unitId) {
    const auto now = Quorvane::DateTime::now(true);
    for (const UIScheduleModel* voice :
         UIScheduleModel::getList(UIScheduleModel::Scene::Gacha, "play_voice")) {
        // Both ends of the period count as inside, and the first entry that matches is taken.
        if (voice->startDate <= now && now <= voice->endDate && std::atoi(voice->param.c_str()) == unitId)
            return voice->filepath;
    }
    return "";
}

}  // namespace

View* View::create(GachaKeeper* keeper) {
    return engine::make<View>(keeper);
}

bool View::init(GachaKeeper* drawn) {
    constexpr float kSkipHeight = 0.85f;
    if (!GachaShow::init(drawn)) return false;
    promotionRarity = keeper->getPromotionRarity();
    // Below 4 both rarities are the same, so the surroundings look alike from beginning to end.
    // With a promotion rarity of 5 and a roulette rarity of 4, the shuffle is gold and the final
    // shine is rainbow.
    rouletteRarity = promotionRarity < 4 ? promotionRarity : keeper->getRouletteRarity();
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    skipButton = addSkipButton(getContentSize().height * kSkipHeight, [this] { skip(); });

    const Shine &first = shineOf(rouletteRarity), &last = shineOf(promotionRarity);
    std::vector<std::string> movies = {"touch.lwf", "egg_01.lwf", "egg_03.lwf", "s_white.lwf", "A_101.lwf",
                                       "A_102.lwf", "A_103.lwf",  "B_101.lwf",  "C_101.lwf",   "D_101.lwf",
                                       "D_102.lwf", "D_103.lwf",  "E_101.lwf"};
    // Only the shuffle movies of the first shine are fetched, because showShuffleEffect() uses the
    // roulette rarity and no other.
    movies.insert(movies.end(), {first.firstShuffle, first.secondShuffle});
    // The folder becomes part of the key under which preload() stores the path. Later lookups must
    // use the same prefix, or the movie counts as missing.
    for (std::string& movie : movies) movie.insert(0, kFolder);
    // A picture may stand in this list more than once, as when both shines are equal or two eggs
    // share a color. preload() counts requests and not distinct files, so the sum still comes out.
    std::vector<std::string> pictures = {first.ring, first.flare, last.ring, last.flare};
    images = keeper->getModel()->getHumptyImage();
    for (const auto& [kind, file] : images) {
        if (!file.empty()) pictures.push_back(file);
    }
    for (const GachaKeeper::DrawResult* result : keeper->getDrawResults()) {
        const EggPictures egg = EggPictures::inMovie(result->eggColor);
        pictures.insert(pictures.end(), {egg.upper, egg.lower});
    }
    preload(movies, pictures, next());
    return true;
}

// ---- One step after the other ----

GachaShow::Callback View::next() {
    // The step is remembered when the callback is made. If it was made in step 3 and a skip has
    // since begun step 4, the late call does nothing; a second call of the same callback is
    // dropped in the same way once the first has moved on.
    return engine::whileAlive(this, [this, begun = step] {
        if (step == begun) updateState();
    });
}

void View::updateState() {
    switch (state) {
        case State::Waiting:
            // Entering the same state again replays its movie. The prompt that is already there
            // stays, since showTouch() doesn't add a second one.
            return enter(State::Waiting);  // until a tap
        case State::Shuffle:
            removeShuffle();
            return enter(keeper->shouldPromotionRoulette() ? State::Roulette : State::Swelling);
        case State::Swelling:
            setUsable(skipButton, false);
            return enter(State::Shooting);
        case State::Shooting:
            // A movie that doesn't reload by itself shows one egg each time.
            return enter(movie && ++eggIndex < countResults() ? State::Shooting : State::Landing);
        case State::Landing:
            // The same index counted the shots and now counts the eggs to open, so it has to start
            // over.
            eggIndex = 0;
            return enter(State::BreakingEggs);
        case State::BreakingEggs:
            if (++eggIndex < eggs->getEggCount()) return enter(state);
            // Boxes come after the last egg. With three eggs the index runs through 0, 1 and 2,
            // and at 3 the boxes follow, or the end if there are none.
            return enter(eggs->getBonusCount() > 0 ? State::BreakingBoxes : State::Over);
        case State::BreakingBoxes:
            return enter(++bonusIndex < eggs->getBonusCount() ? state : State::Over);
        case State::Over:
            return;
        default:
            // Loading, Arrival, Announcement, Waking and Roulette have no case of their own and go
            // to the next enumerator, so the order of the enum is part of the sequence.
            return enter(static_cast<State>(static_cast<int>(state) + 1));
    }
}

void View::enter(State next) {
    state = next;
    // The step must be counted before stateUpdated(), which makes the callbacks of the new state
    // through next(); made with the old number, they would be ignored. The state must be set by
    // then too, since replaceTexture() reads it.
    ++step;
    stateUpdated();
}

void View::stateUpdated() {
    switch (state) {
        case State::Loading:
            return;
        case State::Arrival:
            return playLwf("A_101.lwf");
        case State::Waiting:
            playLwf("A_102.lwf");
            return showTouch();
        case State::Announcement:
            return showZozorodoz();
        case State::Waking:
            return playLwf("A_103.lwf");
        case State::Shuffle:
            playLwf("B_101.lwf");
            return showShuffleEffect();
        case State::Roulette:
            return playLwf("C_101.lwf");
        case State::Swelling:
            return playLwf("D_101.lwf");
        case State::Shooting:
            playLwf("D_102.lwf");
            return showExcretion(eggIndex);
        case State::Landing:
            playLwf("D_103.lwf");
            return showAfterExcretion();
        case State::BreakingEggs:
            return openEgg();
        case State::BreakingBoxes:
            return openBox();
        case State::Over:
            eggs->finish();
            // This gives up only the screen's own share. A unit's screen that was handed a copy
            // may still hold the popups back.
            notices = nullptr;
            return showTouch();
    }
}

void View::onTouchEnded(Touch*, Event*) {
    // Taps count in two states only. The one in Waiting enters a new step, so the end of the
    // waiting movie can't move the show on a second time.
    if (state == State::Waiting) {
        removeTouch();
        enter(keeper->shouldShowZozorodozAnnounce() ? State::Announcement : State::Waking);
    } else if (state == State::Over) {
        DefaultTransition::popToPrevious(true);
    }
}

void View::skip() {
    // Before the shooting, a skip drops what is left of the hen's movies and goes to the landing,
    // which still creates the grid that the later states need. While eggs or boxes open, the state
    // stays and the grid is only told to hurry, so its callback still leads on. During Shooting
    // and Landing a skip has no effect.
    if (state < State::Shooting) {
        setUsable(skipButton, false);
        removeTouch();
        removeShuffle();
        enter(State::Landing);
    } else if (state == State::BreakingEggs || state == State::BreakingBoxes) {
        setUsable(skipButton, false);
        state == State::BreakingEggs ? eggs->hurryEgg() : eggs->hurryBox();
    }
}

void View::nodeActivated(bool returned) {
    GachaShow::nodeActivated(returned);
    // A unit's screen that was pushed on top has been closed, and the show goes on from the egg it
    // belonged to. The flag is cleared in the same step, so another return doesn't advance the
    // show again.
    if (returned && std::exchange(isPresenting, false)) updateState();
}

// ---- The hen ----

void View::playLwf(const std::string& file) {
    const auto replace = [this](const std::string& path, const std::string& folder, const std::string& name) {
        return replaceTexture(path, folder, name);
    };
    LWFNode* shown = playMovie(kFolder + file, "done", next(), replace);
    // A movie that sends this event goes through all shots within one Shooting state; one that
    // doesn't is played anew for each egg by updateState().
    if (shown) shown->addEventHandler("shootReload", [this] { shootReload(); });
}

std::string View::replaceTexture(const std::string& path, const std::string& folder,
                                 const std::string& file) const {
    using Image = GachaModel::HumptyImageType;
    // A picture of the gacha's own takes the place of the usual one; a kind that isn't listed or
    // has an empty name falls back to the usual one.
    const auto own = [&](Image kind, const char* usual) {
        const auto found = images.find(kind);
        return folder + (found == images.end() || found->second.empty() ? usual : found->second);
    };
    const bool isAlone = countResults() < 2;
    // The movie names only the first body; when several units were drawn, the second one is its
    // usual replacement.
    if (file == "common_body_01.png")
        return isAlone ? own(Image::BodySingle, "common_body_01.png")
                       : own(Image::BodyMultiple, "common_body_02.png");
    if (file == "common_face_01.png") return own(Image::MouthWait, "common_face_01.png");
    if (file == "common_face_02.png") return own(Image::MouthClose, "common_face_02.png");
    if (file == "common_face_03.png") return own(Image::MouthOpen, "common_face_03.png");
    // The roulette shows two shines: its gold pictures stand for the roulette rarity and its
    // rainbow ones for the promotion rarity. With 3 and 5, the gold ring becomes the silver one
    // and the rainbow ring stays. In other states the gold names are left as they are.
    if (state == State::Roulette) {
        if (file == "common_ring_effect_r4.png") return folder + shineOf(rouletteRarity).ring;
        if (file == "common_flare_gold.png") return folder + shineOf(rouletteRarity).flare;
    }
    if (file == "common_ring_effect_r5.png") return folder + shineOf(promotionRarity).ring;
    if (file == "common_flare_rainbow.png") return folder + shineOf(promotionRarity).flare;
    return path;
}

// Movies name their sounds.
std::string View::soundOf(const std::string& event) const {
    const bool isPop = event == "se_pop" || event == "se_popStrong" || event == "se_popShoot";
    if (isPop && keeper->shouldPlayDiamondEggSE()) return event + "_diamond";
    // An event that begins with "se_" is itself the name of the sound, and others stay silent. For
    // a diamond egg "se_pop" becomes "se_pop_diamond". The base class's table isn't consulted.
    return event.compare(0, 3, "se_") == 0 ? event : "";
}

void View::showTouch() {
    if (touchNode) return;
    LWFNode* prompt = makeMovie(std::string(kFolder) + "touch.lwf");
    if (!prompt) return;
    prompt->fitForHeight(getContentSize().width, getContentSize().height);
    addChild(touchNode = prompt, 10);
}

void View::removeTouch() {
    if (touchNode) touchNode->removeFromParent();
    touchNode = nullptr;
}

// Somebody runs across and calls: something great is coming.
void View::showZozorodoz() {
    const Callback over = next();
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Gacha_Anime_Transition_Usagi1.ccbi");
    // Without the layout the step still ends, but through callAfter() and not by a direct call,
    // which would enter the next state from inside stateUpdated().
    if (!layout) return callAfter(0, over);
    layout->AddDelegate([this](Node*, const std::string& event) {
        if (event == "chance" && keeper->shouldPlayChanceVoice())
            AudioManager::getInstance()->playEffect("gacha_chance");
    });
    layout->setRemoveByComplete(true);
    addChild(layout);
    playTimelineThen(layout, "Default Timeline", over);
}

void View::showShuffleEffect() {
    const Shine& shine = shineOf(rouletteRarity);
    shuffle(shine.firstShuffle, shine.secondShuffle);
}

void View::shuffle(const std::string& file, const std::string& after) {
    constexpr Vec2 kPlace(-40, -90);
    removeShuffle();
    LWFNode* effect = makeMovie(kFolder + file);
    if (!effect) return;
    effect->fitForWidth(getContentSize().width, getContentSize().height);
    effect->setPosition(kPlace);
    // The first effect leads to the second when it is done. The second is started with an empty
    // name after it, so it gets no handler and remains until removeShuffle().
    if (!after.empty()) effect->addEventHandler("done", [this, after] { shuffle(after, ""); });
    addChild(shuffleNode = effect);
}

void View::removeShuffle() {
    if (shuffleNode) shuffleNode->removeFromParent();
    shuffleNode = nullptr;
}

// ---- The eggs fly, and land ----

void View::shootReload() {
    // The index is raised before the test, so after the last egg it has reached the number of
    // results, and updateState() then goes on to the landing.
    if (++eggIndex >= countResults()) return;
    // Rewinding starts the same movie over for the next egg. The step doesn't change, so the
    // callback given to playMovie() remains valid.
    movie->rewindAll();
    showExcretion(eggIndex);
}

void View::showExcretion(int index) {
    constexpr int kBeforeTheHen = 10;
    const EggPictures egg = EggPictures::inMovie(keeper->getDrawResults().at(index)->eggColor);
    const auto replace = [egg](const std::string& path, const std::string& folder, const std::string& file) {
        if (file == "common_egg_up.png") return folder + egg.upper;
        return file == "common_egg_down.png" ? folder + egg.lower : path;
    };
    LWFNode* shot = makeMovie(std::string(kFolder) + "egg_01.lwf", replace);
    if (!shot) return;
    shot->fitForWidth(getContentSize().width, getContentSize().height);
    // The flying egg takes itself away at its end and isn't tied to next(). If its movie is
    // missing, the egg just isn't seen and the sequence isn't held up.
    for (const char* end : {"done", "END"}) shot->addEventHandler(end, [shot] { shot->removeFromParent(); });
    addChild(shot, kBeforeTheHen);
}

void View::showAfterExcretion() {
    constexpr float kWithoutMovie = 1;
    eggs = EggGrid::create(keeper);
    eggs->onPresent = [this](int index) { showUnit(index); };
    addChild(eggs);
    // The grid gets the length of the landing movie in seconds, which is why stateUpdated() calls
    // playLwf() first. For 45 frames at 30 a second that is 1.5; the cast keeps the fraction.
    eggs->dropIn(movie ? static_cast<float>(movie->getFrameCount()) / movie->getFrameRate() : kWithoutMovie);
}

// ---- They open ----

void View::openEgg() {
    removeMovie();
    // An egg is the last only if no box follows it. With three eggs and no box, index 2 hides the
    // skip button, since nothing is left to hurry on to; with one box it doesn't count as last.
    const bool isLast = eggIndex == eggs->getEggCount() - 1 && eggs->getBonusCount() == 0;
    setUsable(skipButton, !isLast && !eggs->isPresented(eggIndex) && !eggs->isHurried());
    eggs->breakEgg(eggIndex, next());
}

void View::openBox() {
    // As with the eggs, the button is gone for the last box and once the grid has been hurried.
    setUsable(skipButton, bonusIndex < eggs->getBonusCount() - 1 && !eggs->isHurried());
    eggs->breakBox(bonusIndex, next());
}

// All that comes later belongs to the flash, for this screen may be gone by then.
void View::showUnit(int index) {
    const GachaKeeper::DrawResult& result = *keeper->getDrawResults().at(index);
    UnitModel* unit = result.giftItem->getUnit();
    // The unit's screen receives a copy of the notices, so the popups wait for it as well. The two
    // functions below hold a reference to the screen, which keeps it until it is shown.
    const RefPtr<UnitView> screen = UnitView::create(unit, notices);
    UnitFlash::Plan flash;
    flash.movie = pathOf(std::string(kFolder) + "s_white.lwf");
    flash.place = eggs->getEggPosition(index);
    flash.hasHare = result.eggPromoted;
    flash.voices[0] = scheduledVoiceOf(unit->getId());
    flash.voices[1] = voiceOf(keeper->getModel()->getId(), unit->getId());
    // This function uses the show itself and is therefore guarded. The one for done touches only
    // the unit's screen and works without the show.
    flash.whiteComplete = engine::whileAlive(this, [this, index, screen] {
        eggs->showPresented(index);
        present(screen);
    });
    flash.done = [screen](bool isSkipped) {
        if (screen) isSkipped ? screen->skipAnimation() : screen->startAnimation();
    };
    UnitFlash::show(flash);
}

// A single unit's screen takes the place of this one.
void View::present(UnitView* screen) {
    const Callback over = next();
    if (!screen) return callAfter(0, over);
    Quorvane::HierarchicalScene::whenStill(this, [this, over, screen = RefPtr<UnitView>(screen)] {
        // With several eggs the unit's screen is pushed on top, and nodeActivated() continues the
        // show when it closes. With one egg it replaces the show, so nothing is left to continue
        // and the flag stays false.
        isPresenting = eggs->getEggCount() > 1;
        const bool isShown = isPresenting ? DefaultTransition::pushTo(screen, false)
                                          : DefaultTransition::replaceTo(screen, false, false, false);
        if (isShown) return;
        // If the screen couldn't be shown there will be no return to wait for, so the flag is
        // cleared and the step is ended here; otherwise the show would stand still.
        isPresenting = false;
        over();
    });
}

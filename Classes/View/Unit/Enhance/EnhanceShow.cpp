#include "Classes/View/Unit/Enhance/EnhanceShow.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Enhance/EnhanceAnimationView.h"
#include "Classes/View/Widget/Thumbnail/AppleIcon.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitLevels.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::HierarchicalScene;

namespace {

constexpr const char* kTick = "enhance tick";
constexpr const char* kOver = "enhance overlay";
constexpr int kTicks = 30;  // a second for each level, however much it takes

// The player's own unit doesn't change with what is shown.
UnitModel* copyOf(UnitModel* unit) {
    UnitModel* copy = unitAtLevel(unit, unit->getLevel());
    if (!copy) return unit;
    copy->setExperience(unit->getExperience());
    return copy;
}

int skillLevelOf(UnitModel* unit) {
    const SkillModel* skill = unit->getSkill();
    return skill ? skill->getLevel() : 0;
}

void setSkillLevelOf(UnitModel* unit, int level) {
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(level);
}

void copyPlusCounts(UnitModel* from, UnitModel* to) {
    to->setHpPlusCount(from->getHpPlusCount());
    to->setAttackPlusCount(from->getAttackPlusCount());
    to->setDefensePlusCount(from->getDefensePlusCount());
    to->setHealPlusCount(from->getHealPlusCount());
}

}  // namespace

EnhanceResultView::Show::Show(EnhanceResultView* screen, int promisedBugs)
    : screen(screen), levels(screen->keeper->getEnhancedLevels()), promisedBugs(promisedBugs) {}

EnhanceResultView::Show::~Show() {
    if (listener) engine::Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

void EnhanceResultView::Show::begin() {
    constexpr int kAhead = -130;
    listener = engine::TouchListener::create();
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchEnded = [this](Touch*, Event*) { skip(); };
    listener->setSwallowTouches(true);
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, kAhead, screen);
    result = screen->keeper->getBaseUnit();
    if (levels.size() < 2) return end();
    beginStep(0);
}

void EnhanceResultView::Show::update() {
    screen->updateThumbnails(now, after);
}

// ---- Levels ----

// From one level to the next, the last time within one. All else that the unit has gained is held back.
void EnhanceResultView::Show::beginStep(std::size_t next) {
    number = next;
    now = copyOf(levels[number]);
    after = copyOf(levels[number + 1]);
    const bool isLast = number + 2 == levels.size();
    from = now->getExperience();
    to = isLast ? after->getExperience() : after->getNeedExperience();
    const UnitModel* nextLevel = now->getNextLevel();
    needed = nextLevel ? nextLevel->getNeedExperience() : 0;
    after->setPlusLimit(now->getPlusLimit());
    copyPlusCounts(now, after);
    setSkillLevelOf(after, skillLevelOf(now));
    after->setBug(now->getBug());
    now->setPotentialPoint(after->getPotentialPoint());
    now->setPotentialBug(after->getPotentialBug());
    update();
    screen->updateExperience(static_cast<float>(from), needed);
    ticks = 0;
    isCounting = true;
    screen->schedule(whileAlive(this, [this](float) { tick(); }), 1.0f / kTicks, kTick);
}

void EnhanceResultView::Show::tick() {
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    ++ticks;
    const float experience =
        static_cast<float>(from) + static_cast<float>(to - from) * static_cast<float>(ticks) / kTicks;
    now->setExperience(static_cast<int>(experience));
    screen->updateExperience(experience, needed);
    if (ticks == kTicks || to <= from) endStep();
}

void EnhanceResultView::Show::endStep() {
    screen->unschedule(kTick);
    isCounting = false;
    now->setExperience(to);
    if (now->getLevel() >= after->getLevel()) return beginPlusLimitup();
    screen->updateThumbnails(after, after);
    beginLevelupTimeline();
}

void EnhanceResultView::Show::beginLevelupTimeline() {
    const Size window = engine::Director::getInstance()->getWinSize();
    playOver("Anime/CCBELM_1102_PowerupLevelUp.ccbi", Vec2(window.width, window.height) * 0.5f, [this] {
        if (number + 2 < levels.size())
            beginStep(number + 1);
        else
            beginPlusLimitup();
    });
}

// To the end of the counting. If a level was still to come, its sign is seen once.
void EnhanceResultView::Show::skip() {
    if (!isCounting) return;
    const bool isLevelAhead = now->getLevel() < after->getLevel();
    if (isLevelAhead) beginStep(levels.size() - 2);
    screen->unschedule(kTick);
    isCounting = false;
    now->setExperience(to);
    update();
    isLevelAhead ? beginLevelupTimeline() : beginPlusLimitup();
}

// ---- What else ----

void EnhanceResultView::Show::playOver(const char* file, const Vec2& place, Step next) {
    auto* layer = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layer) return next();
    constexpr int kInFront = 100;
    if (place != Vec2()) layer->setPosition(place);
    screen->addChild(layer, kInFront, kOver);
    // It may have been cut off, because the player was led away for a while.
    const Step goOn = whileAlive(this, [this, next = std::move(next)] {
        screen->removeChildByName(kOver);
        next();
    });
    playTimelineThen(layer, "Default Timeline",
                     whileAlive(this, [this, goOn] { HierarchicalScene::whenStill(screen, goOn); }));
}

std::function<void(const char*)> EnhanceResultView::Show::whenOver(const char* timeline, Step next) {
    constexpr float kLongest = 3;
    auto waiting = std::make_shared<Step>(whileAlive(this, std::move(next)));
    const auto goOn = [waiting] {
        if (const Step step = std::exchange(*waiting, nullptr)) step();
    };
    screen->scheduleOnce([goOn](float) { goOn(); }, kLongest, timeline);
    return [goOn, timeline = std::string(timeline)](const char* ended) {
        if (timeline == ended) goOn();
    };
}

template <class Icon>
Icon* EnhanceResultView::Show::icon(const char* name) const {
    return screen->layout->GetUIComponent<Icon>(name);
}

void EnhanceResultView::Show::beginPlusLimitup() {
    auto* apple = icon<AppleIcon>("apple");
    if (!apple || after->getPlusLimit() >= result->getPlusLimit()) return beginLimitBreak();
    after->setPlusLimit(result->getPlusLimit());
    update();
    apple->showJump(now, whenOver("jump", [this] {
                        now->setPlusLimit(after->getPlusLimit());
                        update();
                        beginLimitBreak();
                    }));
}

void EnhanceResultView::Show::beginLimitBreak() {
    if (after->getHpPlusCount() >= result->getHpPlusCount() &&
        after->getAttackPlusCount() >= result->getAttackPlusCount() &&
        after->getDefensePlusCount() >= result->getDefensePlusCount() &&
        after->getHealPlusCount() >= result->getHealPlusCount())
        return beginSkillLevelup();
    copyPlusCounts(result, after);
    update();
    screen->beginLimitBreakTimeline();
    playOver("View/UnitLimitBreak.ccbi", {}, [this] {
        copyPlusCounts(after, now);
        update();
        screen->endLimitBreakTimeline(whileAlive(this, [this] { beginSkillLevelup(); }));
    });
}

void EnhanceResultView::Show::beginSkillLevelup() {
    if (skillLevelOf(after) >= skillLevelOf(result)) return beginBugup();
    setSkillLevelOf(after, skillLevelOf(result));
    update();
    playOver("Anime/CCBELM_1103_PowerupSkillLevelUp.ccbi", {}, [this] {
        setSkillLevelOf(now, skillLevelOf(after));
        update();
        beginBugup();
    });
}

void EnhanceResultView::Show::beginBugup() {
    auto* bug = icon<BugIcon>("bug");
    const Step next = [this] {
        now->setBug(result->getBug());
        update();
        end();
    };
    if (bug && after->getBug() < result->getBug()) {
        after->setBug(result->getBug());
        if (result->isBugMax()) return celebrateAllBugs();
        update();
        bug->showJump(now, whenOver("jump", next));
    } else if (bug && result->getBug() < promisedBugs) {
        bug->showFail(now, whenOver("miss", next));
    } else {
        end();
    }
}

void EnhanceResultView::Show::celebrateAllBugs() {
    const Step back = whileAlive(this, [this] {
        now->setBug(after->getBug());
        update();
        end();
    });
    HierarchicalScene::whenStill(screen, whileAlive(this, [this, back] {
                                     auto* view = UnitEnhanceView::BugMaxAnimationView::create(result, back);
                                     if (!view || !DefaultTransition::pushTo(view, true)) back();
                                 }));
}

// The screen lets go of this.
void EnhanceResultView::Show::end() {
    const RefPtr<Show> alive = this;
    UnitModel* before = levels.empty() ? result.get() : levels[0];
    Growth growth;
    growth.levelBefore = before->getLevel();
    growth.levelAfter = result->getLevel();
    growth.bugBefore = before->getBug();
    growth.bugAfter = result->getBug();
    growth.hasOpenedAbilities = before->getValidAbilities().size() < result->getValidAbilities().size();
    screen->beginUnlockAbility(growth);
}

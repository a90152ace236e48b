/*
 * Runs the growth lessons on lent units that lie in the player's lists under seq numbers of -10
 * and below. load adds the lent base, and fakeEnhance plays a step on those lists without asking
 * the server. enhance and skipTutorial send the same request and apply its gifts first; enhance
 * then plays its step as well.
 */
#include "Classes/Keeper/Unit/TutorialEnhanceKeepers.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitLevels.h"

namespace {

// By which what is lent is told from the player's own: the first step's is -10.
constexpr int kBeforeFirst = -9;

}  // namespace

UnitEnhanceKeeper* createEnhanceKeeperFor(TutorialModel::Function lesson) {
    switch (lesson) {
        case TutorialModel::Function::Enhance:
            return engine::make<TutorialUnitEnhanceKeeper>();
        case TutorialModel::Function::SkillLevel:
            return engine::make<TutorialSkillEnhanceKeeper>();
        case TutorialModel::Function::LimitBreak:
            return engine::make<TutorialLimitbreakEnhanceKeeper>();
        case TutorialModel::Function::BugUp:
            return engine::make<TutorialAbilityUnlockKeeper>();
        default:
            return nullptr;
    }
}

// ---- What is lent ----

UnitModel* TutorialEnhanceKeeper::lent(Function lesson, int step) {
    const auto [count, id] = TutorialModel::getMaterial(lesson, step);
    UnitModel* unit = id > 0 ? UnitModel::createFromId(id) : nullptr;
    if (!unit) return nullptr;
    unit->setCount(count);
    // Step 1 gets -10, step 2 gets -11 and step 3 gets -12, so units lent by one lesson never
    // share a number, and removeLentUnits finds them all.
    unit->setSeq(kBeforeFirst - step);
    return unit;
}

void TutorialEnhanceKeeper::lendUnit(UnitModel* unit) {
    if (unit) My::folder().pushBack(unit);
}

void TutorialEnhanceKeeper::lendStack(UnitModel* unit) {
    if (unit) My::materialFolder().pushBack(unit);
}

UnitModel* TutorialEnhanceKeeper::findLentStack(int unitId) {
    for (UnitModel* stack : My::materialFolder()) {
        // The seq test passes over the player's own stack of the same unit, which must not shrink
        // in a lesson.
        if (stack->getId() == unitId && stack->getSeq() < kBeforeFirst) return stack;
    }
    return nullptr;
}

void TutorialEnhanceKeeper::load() {
    // The reload replaces the whole list, so the base can only be lent after it. Stacks lent
    // earlier vanish with the second reload, which is why the prepare steps belong after load.
    reloadFolder();
    lendUnit(getLentBase());
    reloadMaterialFolder();
    if (delegate) delegate->successLoad();
}

// ---- A step ----

UnitModel* TutorialEnhanceKeeper::getEnhanced(const Units& list) {
    UnitModel* base = getBaseUnit();
    UnitModel* unit = base ? unitAtLevel(base, base->getLevel()) : nullptr;
    if (unit) unit = unitWithExperience(unit, base->getExperience() + getGainExperience(list));
    // Comes last because unitWithExperience hands back the unit to go on with; effects applied
    // before it could be lost.
    if (unit) applyTo(unit, list);
    return unit;
}

void TutorialEnhanceKeeper::fakeEnhance() {
    if (UnitModel* grown = getEnhanced()) showGrown(getBaseUnit(), grown);
    enhanceResult = 1;
    for (UnitModel* material : getMaterials()) {
        UnitModel* stack = findLentStack(material->getId());
        if (!stack) {
            // Without a lent stack the material may be a lent single unit. A negative seq makes
            // removeUnit stop after the list, and own units, from 0 up, are left alone.
            if (material->getSeq() < 0) removeUnit(material->getSeq(), exchange);
            continue;
        }
        // With 5 lent and 2 spent, 3 remain; at 0 the stack leaves the list. There is no save, as
        // a lent stack has no stored record.
        stack->setCount(stack->getCount() - material->getCount());
        if (stack->getCount() < 1) My::materialFolder().eraseObject(stack);
    }
    if (delegate) delegate->successEnhance();
}

// ---- Its end ----

void TutorialEnhanceKeeper::request(const std::function<void()>& done,
                                    const std::function<void(int)>& failed) {
    const auto keepGifts = [done](const Fields& answer) {
        // Just these two lists are passed on, so anything else in the answer has no effect here.
        engine::ValueMap gifts;
        for (const char* name : {"units", "unit_potentials"}) {
            if (answer.isList(name)) gifts[name] = answer.raw(name);
        }
        applyRewards(Fields(engine::Value(gifts)));
        done();
    };
    send("mission/tutorial_enhance", {{"type", TutorialModel::fromFunction(lesson)}}, keepGifts, failed);
}

void TutorialEnhanceKeeper::enhance() {
    request([this] { fakeEnhance(); },
            [this](int code) {
                if (delegate) delegate->failEnhance(code);
            });
}

void TutorialEnhanceKeeper::skipTutorial() {
    request(
        [this] {
            if (delegate) delegate->successSkipTutorial();
        },
        [this](int code) {
            if (delegate) delegate->failSkipTutorial(code);
        });
}

/*
 * Plays the awakening lesson with a lent unit numbered -10 and a lent stack numbered -11. awake
 * and skipTutorial send the same request, apply the gifts and remember the unit they brought.
 * awake then goes on to fakeAwake, which takes the lent stack out of the list and reports success.
 */
#include "Classes/Keeper/Unit/TutorialUnitAwakeningKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"

#include <limits>

namespace {

constexpr int kUnitStep = 1, kMaterialStep = 2;
// By which they are told from the player's own.
constexpr int kLentUnit = -10, kLentStack = -11;

UnitModel* lent(int step, int seq) {
    const auto [count, id] = TutorialModel::getMaterial(TutorialModel::Function::Awake, step);
    UnitModel* unit = id > 0 ? UnitModel::createFromId(id) : nullptr;
    // The first unit is made only to learn its maximum level, the second at that level, since
    // canAwakening turns down a unit below it.
    if (unit && step == kUnitStep) unit = UnitModel::createFromId(id, unit->getLevelMax());
    if (!unit) return nullptr;
    unit->setCount(count);
    unit->setSeq(seq);
    return unit;
}

}  // namespace

UnitModel* TutorialUnitAwakeningKeeper::getBaseUnitForTutorial() {
    return lent(kUnitStep, kLentUnit);
}

UnitModel* TutorialUnitAwakeningKeeper::getMaterialForTutorial() {
    return lent(kMaterialStep, kLentStack);
}

void TutorialUnitAwakeningKeeper::prepare1st() {
    if (UnitModel* stack = getMaterialForTutorial()) My::materialFolder().pushBack(stack);
}

int TutorialUnitAwakeningKeeper::getSpareBits() const {
    // canAwakening compares this with the cost, so the player's real bits play no part in the
    // lesson.
    return std::numeric_limits<int>::max();
}

void TutorialUnitAwakeningKeeper::fakeAwake() {
    for (const UnitModel* picked : getSelectedMaterials()) {
        // The loop walks a copy, because eraseObject changes the list itself.
        for (UnitModel* stack : engine::Vector<UnitModel*>(My::materialFolder())) {
            if (stack->getId() == picked->getId() && stack->getSeq() == kLentStack)
                My::materialFolder().eraseObject(stack);
        }
    }
    if (delegate) delegate->successAwake();
}

void TutorialUnitAwakeningKeeper::request(const std::function<void()>& done,
                                          const std::function<void(int)>& failed) {
    const auto keepGifts = [this, done](const Fields& answer) {
        engine::ValueMap gifts;
        for (const char* name : {"units", "unit_potentials"}) {
            if (answer.isList(name)) gifts[name] = answer.raw(name);
        }
        // The unit is looked up by seq to get the object that lies in the folder. If the gifts
        // hold several units, the last one is remembered.
        for (const UnitModel* unit : applyRewards(Fields(engine::Value(gifts))).units)
            tutorialAwaked = findInFolder(unit->getSeq());
        done();
    };
    send("unit/tutorial_awake", {}, keepGifts, failed);
}

void TutorialUnitAwakeningKeeper::awake() {
    // successAwake, which sets this for an ordinary awakening, is not run here, so an older value
    // would remain.
    alreadyAwaked = false;
    request([this] { fakeAwake(); },
            [this](int code) {
                if (delegate) delegate->failAwake(code);
            });
}

void TutorialUnitAwakeningKeeper::skipTutorial() {
    request(
        [this] {
            if (delegate) delegate->successSkipTutorial();
        },
        [this](int code) {
            if (delegate) delegate->failSkipTutorial(code);
        });
}

/*
 * Builds unit records and keeps one rule about them: units of the same base unit turn each other's
 * auto-enhance off. The creators make an autoreleased record and have the select methods fill it
 * from the tables, giving null when nothing is found. Most fields live in the inherited keyed
 * value store, while text columns become enumerations through small tables of texts. Turning
 * auto-enhance on stores the flag and registers an event listener on the main thread; turning it
 * off there, or destroying the record, removes the listener.
 */
#include "Classes/models/Unit/UnitModel.h"

#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/UnitTag.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <cmath>

using engine::RefPtr;
using Quorvane::SQLiteManager;

namespace {

constexpr const char* kResetAutoEnhance = "EVENT_RESET_AUTO_ENHANCE_ENABLED";

engine::EventDispatcher* dispatcher() {
    return engine::Director::getInstance()->getEventDispatcher();
}

// The row of a text in a table of texts, in the order of an enumeration; 0 for any other text.
template <class Enum, std::size_t Count>
Enum toEnum(const char* const (&texts)[Count], const std::string& text) {
    // The match is exact, so case counts: "red" gives row 1, but "Red" falls through to row 0.
    for (std::size_t i = 0; i < Count; ++i) {
        if (text == texts[i]) return static_cast<Enum>(i);
    }
    return Enum{};
}

template <class Enum, std::size_t Count>
std::string toText(const char* const (&texts)[Count], Enum value) {
    // A negative value turns into a huge index here, so the one upper bound below catches it too
    // and row 0 is returned.
    const auto index = static_cast<std::size_t>(value);
    return texts[index < Count ? index : 0];
}

// The position in these tables is the enumerator's value, so a text may only be added or moved
// together with its enumerator. Row 0 doubles as the fallback: an unknown bug-up text, for
// instance, reads as Free.
constexpr const char* kColors[] = {"colorless", "red", "green", "blue", "yellow"};
constexpr const char* kAwakeTypes[] = {"normal", "super", "ex_awake"};
constexpr const char* kBugUpTypes[] = {"free", "only_base_id", "invalid"};
constexpr const char* kLimitbreakTargets[] = {"", "hp", "attack", "defense", "heal", "skill", "limit"};

}  // namespace

// ---- Making one ----

// What isn't set reads as 0, false or "", and takes no room.
UnitModel::UnitModel() {
    values.reserve(56);
    // Not yet worked out, or none
    for (const char* key : {"maxRarity", "hpBuffByPotential", "attackBuffByPotential",
                            "defenseBuffByPotential", "healBuffByPotential", "crashSkillId"}) {
        setValue(key, -1);
    }
    // Kept as a long long, the type that setSkillId stores under this key.
    setValue("skillId", -1LL);
}

// The listener's callback holds a bare pointer to this record, so it must leave the dispatcher
// before the record is gone.
UnitModel::~UnitModel() {
    if (autoEnhanceListener) dispatcher()->removeListener(autoEnhanceListener);
}

UnitModel* UnitModel::create() {
    auto* model = new UnitModel;
    model->autorelease();
    return model;
}

UnitModel* UnitModel::createFromSeq(int seq) {
    if (seq < 0) return nullptr;
    UnitModel* unit = create();
    // A record that found no row needs no delete here: create() has already handed it to the
    // release pool.
    return unit->selectValues(SQLiteManager::getInstance(), seq) ? unit : nullptr;
}

UnitModel* UnitModel::createFromId(int unitId) {
    return createFromId(unitId, -1);
}

UnitModel* UnitModel::createFromId(int unitId, int level) {
    if (unitId < 0) return nullptr;
    UnitModel* unit = create();
    // The one level serves as both the lower and the upper bound; -1 from the overload above means
    // that none was asked for.
    return unit->selectMasters(SQLiteManager::getInstance(), unitId, level, level) ? unit : nullptr;
}

// ---- Texts of the master data ----

UnitColor UnitModel::toColor(const std::string& text) {
    return toEnum<UnitColor>(kColors, text);
}

std::string UnitModel::fromColor(UnitColor color) {
    return toText(kColors, color);
}

AwakeType UnitModel::toAwakeType(const std::string& text) {
    return toEnum<AwakeType>(kAwakeTypes, text);
}

std::string UnitModel::fromAwakeType(AwakeType type) {
    return toText(kAwakeTypes, type);
}

UnitModel::BugUpType UnitModel::toBugUpType(const std::string& text) {
    return toEnum<BugUpType>(kBugUpTypes, text);
}

LimitbreakTargetStatus UnitModel::toLimitbreakTargetStatus(const std::string& text) {
    return toEnum<LimitbreakTargetStatus>(kLimitbreakTargets, text);
}

// ---- Values that are more than read ----

std::string UnitModel::getName() {
    UnitSkinModel* skin = getCurrentSkin();
    return skin ? skin->getName() : getBaseName();
}

// The selling value grows by a fixed share for each bug beyond the first, and only the end result
// is rounded up. With 5 ghosts, a coefficient of 0.5 and 2 bugs: 2.5 * 1 + 5 = 7.5, which gives 8.
int UnitModel::getGhosts() const {
    const auto ghosts = static_cast<float>(getSellGhosts());
    const float perBug =
        engine::lookup(Quorvane::MyBase::application()->getConstants(), "GHOST_SELLING_BUG_COEFFICIENT")
            .asFloat();
    return static_cast<int>(std::ceil(std::fma(perBug * ghosts, static_cast<float>(getBug() - 1), ghosts)));
}

bool UnitModel::isValidAutoEnhance() const {
    const std::string label = getDropLabel(), type = getType();
    if (label == "Nullpon") return false;
    // Among drops labelled "Material" these four types are refused; any other label but the one
    // above passes whatever its type.
    return label != "Material" ||
           (type != "exp" && type != "coin" && type != "limitbreak" && type != "skilllevel");
}

// The dispatcher is the main thread's: who loads units on another one leaves the listening to the next frame.
void UnitModel::setAutoEnhanceEnabled(bool value) {
    setValue("autoEnhance", value);
    if (!engine::isMainThread()) {
        if (value) setResetAutoEnhanceEnabledListener();
    } else if (value) {
        setResetAutoEnhanceEnabledListener();
    } else if (autoEnhanceListener) {
        dispatcher()->removeListener(autoEnhanceListener);
        autoEnhanceListener.reset();
    }
}

void UnitModel::setResetAutoEnhanceEnabledListener() {
    if (!engine::isMainThread()) {
        // The task runs later, so it is tied to the life of this record and reads the flag again:
        // a unit switched off in the meantime registers nothing.
        engine::Director::getInstance()->getScheduler()->post(engine::whileAlive(this, [this] {
            if (isAutoEnhanceEnabled()) setResetAutoEnhanceEnabledListener();
        }));
        return;
    }
    // Calling this twice must not leave two listeners behind, as only the latest one is remembered
    // for removal.
    if (autoEnhanceListener) dispatcher()->removeListener(autoEnhanceListener);
    autoEnhanceListener = engine::CustomEventListener::create(kResetAutoEnhance, [this](auto* event) {
        const auto* other = static_cast<const UnitModel*>(event->getUserData());
        // The comparison is by base unit, not by object: a unit that already listens is also
        // turned off by an event that carries itself.
        if (other && other->getBaseUnitId() == getBaseUnitId()) setAutoEnhanceEnabled(false);
    });
    dispatcher()->addListener(autoEnhanceListener, 1);
}

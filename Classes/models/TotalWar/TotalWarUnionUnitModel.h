#pragma once

#include "Classes/models/Unit/UnitModel.h"

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

// What each place of a union unit takes from the unit in it.
enum class TotalWarUnionSlotType {
    MAIN,  // its figures
    SKILL,
    CSKILL,    // its crash skill
    ABILITY1,  // its first ability, and so on
    ABILITY2,
    ABILITY3,
    ABILITY4,
    ABILITY5,
    ABILITY6,
    ACCESSOR,  // its weapons
    ALL        // for questions about all places
};

enum class TotalWarUnionStatusType { HP, ATTACK, HEAL, DEFENSE };

struct TotalWarBaseStatus {
    std::int64_t hp = 0, attack = 0, heal = 0, defense = 0;
};

// How much of the folder's strength a union unit gets of one figure, by the weight that the player gave it.
struct TotalWarStatusAssign {
    int weight = 1;
    std::int64_t value = 0;
};

// A fighter of the total war, put together from up to ten of the player's units. It keeps their folder
// numbers; a unit that is gone leaves its place empty.
class TotalWarUnionUnitModel : public Quorvane::ModelBase {
public:
    using SlotType = TotalWarUnionSlotType;
    using StatusType = TotalWarUnionStatusType;
    using Folder = std::unordered_map<int, int>;  // the player's units: characters by number

    static TotalWarUnionUnitModel* create();
    // By how much a unit's bugs raise its figures. Nobody calls it yet.
    static float calcCorrectBugValue(int bug) { return static_cast<float>(bug) / 100 + 1; }

    static Folder readFolder();

    void init();           // empty places, weights of 1
    void initUnionUnit();  // empties it and names it by its number; the weights stay
    void initAssignWeight();
    void copyFrom(const TotalWarUnionUnitModel& other);  // all of it

    void setUnitSlot(SlotType slot, int seq) { slotUnits[slot] = seq; }
    void setUnitFromSlotType(SlotType slot, UnitModel* unit);  // null empties the place
    int getUnitSeqNoFromSlotType(SlotType slot) { return slotUnits[slot]; }
    UnitModel* getUnitFromSlotType(SlotType slot);

    void setMainUnitStatus(const TotalWarBaseStatus& status);
    TotalWarBaseStatus getMainUnitStatus() const { return mainUnitStatus; }
    void calcTotalStatus();
    TotalWarStatusAssign& getStatusAssignFromStatusType(StatusType type) { return statusAssigns[type]; }
    void setStatusAssignFromStatusType(StatusType type, int weight, std::int64_t value);

    std::int64_t getTotalHP() { return baseHp + statusAssigns[StatusType::HP].value; }
    std::int64_t getTotalAttack() { return baseAttack + statusAssigns[StatusType::ATTACK].value; }
    std::int64_t getTotalHeal() { return baseHeal + statusAssigns[StatusType::HEAL].value; }
    std::int64_t getTotalDefense() { return baseDefense + statusAssigns[StatusType::DEFENSE].value; }

    // 0, or 1 for a character in two places, 2 for a missing main, skill or crash-skill unit, 3 for both. Who
    // asks several reads the folder once.
    int isValid(const Folder& folder = readFolder());
    engine::Vector<UnitModel::UnitTag*> getUnitTags();
    // Character ids of those whose ability changes how the fever looks, one for each such effect.
    std::vector<int> getFeverChangeUnitIdList();

    int unionNo = 1;  // within its corps
    std::string name;

private:
    std::int64_t baseHp = 0, baseAttack = 0, baseHeal = 0, baseDefense = 0;
    std::map<SlotType, int> slotUnits;
    TotalWarBaseStatus mainUnitStatus;
    std::map<StatusType, TotalWarStatusAssign> statusAssigns;
};

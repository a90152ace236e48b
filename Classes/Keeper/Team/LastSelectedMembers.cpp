/*
 * Keeps the units with which each stage was last begun, in one stored record that maps stages to
 * entries. remember copies the whole map, replaces the entry of one stage and saves it, so the
 * other stages keep theirs. of reads an entry back, and depends on the same record key, stage key
 * and member names.
 */
#include "Classes/Keeper/Team/LastSelectedMembers.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"

namespace {

constexpr char kKey[] = "LAST_SELECTED_MEMBERS_AT_EACH_QUEST";
// In the order of the team's places 0 to 2. The words are also keys in saved records: renaming one
// loses what was stored under it.
constexpr const char* kPlaces[] = {"leader", "second", "third"};

// Area 12 and stage 3 give "12-3". Without the dash, area 1 and stage 23 would share the key "123"
// with them.
std::string keyOf(StageModel* stage) {
    return std::to_string(stage->getAreaId()) + "-" + std::to_string(stage->getStageId());
}

}  // namespace

std::optional<LastSelectedMembers> LastSelectedMembers::of(StageModel* stage) {
    TemporaryStoreModel* record = TemporaryStoreModel::create(kKey);
    if (!record) return std::nullopt;
    const ValueMap stages = record->getValueAsMap();
    const Value& entry = engine::lookup(stages, keyOf(stage));
    // An entry without members still gives a value, with zeros; a stage without an entry gives
    // none.
    if (entry.getType() != Value::Type::map) return std::nullopt;
    const auto number = [&](const char* name) { return engine::lookup(entry.asMap(), name).asInt(); };
    return LastSelectedMembers{number(kPlaces[0]), number(kPlaces[1]), number(kPlaces[2]), number("helper")};
}

void LastSelectedMembers::remember(BattleInformationModel* information) {
    ValueMap entry;  // stays empty where no team fights
    const bool hasTeam = !information->getTotalWarModel();
    TeamModel* team = hasTeam ? information->getTeam() : nullptr;
    for (int place = 0; team && place < 3; ++place) {
        if (UnitModel* unit = team->getUnit(place)) entry[kPlaces[place]] = unit->getSeq();
    }
    FriendModel* helper = hasTeam ? information->getHelper() : nullptr;
    // A friend's unit is left out, because its number belongs to another player's folder.
    if (helper && helper->getHelper() && helper->getPlayer()->getId() == My::player()->getId())
        entry["helper"] = helper->getHelper()->getSeq();

    TemporaryStoreModel* record = TemporaryStoreModel::create(kKey);
    if (!record) {
        record = TemporaryStoreModel::create();
        record->setKey(kKey);
    }
    ValueMap stages = record->getValueAsMap();
    stages[keyOf(information->getStage())] = std::move(entry);
    record->setValueFromMap(stages);
    record->save();
}

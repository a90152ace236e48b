#include "Classes/Keeper/Team/SoloStartTask.h"

#include "Classes/Keeper/Answer/LockRecord.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::AppsFlyerWrapper;

TeamPickerKeeper::SoloStartTask* TeamPickerKeeper::SoloStartTask::create(TeamPickerKeeper* keeper) {
    return engine::make<SoloStartTask>(keeper);
}

// The backup comes first: should the answer get lost, the next start of the game finds the battle in it. Not
// before the enemies are known, though: there is no battle yet. On a full device only a start that may be
// paid already goes on.
void TeamPickerKeeper::SoloStartTask::execute() {
    if (!StashedBattle::write(information()) && keeper->openStart.empty())
        return dropped(StashedBattle::kDeviceFull);
    keeper->openStart = isTraversal() ? executeTraversal() : executeNormal();
}

void TeamPickerKeeper::SoloStartTask::failed(int code) {
    if (!Quorvane::isAnswerLost(code)) {
        keeper->openStart.clear();
        StashedBattle::remove();
    }
    RequestTask::failed(code);
}

std::string TeamPickerKeeper::SoloStartTask::executeNormal() {
    engine::ValueVector helpers;
    if (FriendModel* helper = information()->getHelper()) helpers.push_back(helper->getPlayer()->getId());
    ValueMap parameters{{"stamina", information()->getScannedStaminaCost()},
                        {"deck_no", information()->getTeam()->getSeq()},
                        {"quest_id", information()->getArea()->getAreaId()},
                        {"stage_id", information()->getStage()->getStageId()},
                        {"helpers", std::move(helpers)},
                        {"party", getParty(false)}};
    addRaid(parameters);
    return ask("quest/solo/crack", std::move(parameters), keeper->openStart);
}

std::string TeamPickerKeeper::SoloStartTask::executeTraversal() {
    engine::ValueVector deck;
    for (CoopUnitModel* member : information()->coopUnits) deck.push_back(member->getUnitModel()->getSeq());
    auto* area = dynamic_cast<TraversalAreaModel*>(information()->getArea());
    return ask("traversal/crack",
               {{"traversal_schedule_id", area->getScheduleId()},
                {"quest_id", area->getAreaId()},
                {"stage_id", information()->getStage()->getStageId()},
                {"deck", std::move(deck)},
                {"party", getParty(true)}},
               keeper->openStart);
}

engine::ValueVector TeamPickerKeeper::SoloStartTask::getParty(bool isTraversal) const {
    constexpr int kHelperIndex = 4;
    FriendModel* helper = information()->getHelper();
    engine::ValueVector party;
    for (CoopUnitModel* member : information()->coopUnits) {
        UnitModel* unit = member->getUnitModel();
        ValueMap record = writeUnit(unit);
        record["player_id"] = member->getPlayerId();
        record["index"] = static_cast<int>(party.size()) + 1;
        if (isTraversal) {
            record.erase("folder_unit_no");
            record.erase("potential_bug");
        } else if (helper && unit == helper->getHelper()) {
            record["index"] = kHelperIndex;
        }
        party.push_back(std::move(record));
    }
    return party;
}

void TeamPickerKeeper::SoloStartTask::succeeded(const Fields& answer) {
    keeper->openStart.clear();
    const bool isOthersRaid = readRaid(answer);
    PlayerModel* player = My::player();
    const int areaId = information()->getArea()->getAreaId();
    // The device may count less than the server.
    if (!isTraversal() && !isOthersRaid)
        player->setEnergy(std::max(0, player->getEnergy() - information()->getStage()->getCost()));
    if (answer.isMap("lock")) readLock(answer.part("lock"));
    LastSelectedMembers::remember(information());
    if (keeper->delegate) keeper->delegate->approvedBattle();
    AppsFlyerWrapper::addTrackValueInt("af_content_id", areaId);
    AppsFlyerWrapper::sendTrackingWithName("dy_event_entry");
}

// True when another player has found the boss, and so pays for it.
bool TeamPickerKeeper::SoloStartTask::readRaid(const Fields& answer) {
    RaidModel* raid = answer.isMap("raid_data") ? getRaid() : nullptr;
    if (!raid) return false;
    const Fields state = answer.part("raid_data");
    raid->setCurrentHp(state.bigNumber("hp"));
    raid->setHostId(state.number("raid_host_id"));
    PlayerTransformHelper::transformRaids(state);
    if (auto date = state.part("raid_discovery").date("open_until")) raid->setOpenUntil(*date);
    return raid->getHostId() != My::player()->getId();
}

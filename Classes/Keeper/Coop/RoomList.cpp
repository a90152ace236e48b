// What a guest sees of the lobby's rooms, and his choice.
#include "Classes/Keeper/Coop/CoopRoomListKeeper.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <random>
#include <set>

using Quorvane::StringUtil;
using Quorvane::RTC::Photon::RealtimeClient;
using Rooms = CoopRoomListKeeper::Rooms;

namespace {

constexpr std::size_t kMostRooms = 30;
constexpr int kMultiVersion = 1;

struct Condition {
    const char* key;
    bool (*holds)(const CoopPlayerModel& guest, UnitModel* leader, int value);
};
// clang-format off
constexpr Condition kConditions[] = {
    {"seekOptionRank", [](const CoopPlayerModel& guest, UnitModel*, int value) {
         return std::abs(guest.getPlayerRank() - value) <= 10;
     }},
    {"seekOptionRare", [](auto&, UnitModel* leader, int value) { return value <= leader->getRarity(); }},
    {"seekOptionLevel", [](auto&, UnitModel* leader, int) { return leader->getLevel() == leader->getLevelMax(); }},
    {"seekOptionSkillLevel", [](auto&, UnitModel* leader, int) {
         const SkillModel* skill = leader->getSkill();
         return skill && skill->getLevel() == skill->getLevelMax();
     }},
    {"seekOptionBug", [](auto&, UnitModel* leader, int value) { return value <= leader->getBug(); }},
    {"seekOptionBugMax", [](auto&, UnitModel* leader, int) { return leader->isBugMax(); }},
    {"seekOptionColor", [](auto&, UnitModel* leader, int value) {
         const int color = static_cast<int>(leader->getColor());  // 0: none
         return color > 0 && (value >> (color - 1) & 1) != 0;
     }}};
// clang-format on

void putFriendsFirst(Rooms& rooms) {
    std::set<int> friends;
    for (FriendModel* entry : My::friends()) {
        if (const PlayerModel* known = entry->getPlayer())
            friends.insert(known->getId());  // some are only counted
    }
    std::stable_partition(rooms.begin(), rooms.end(), [&friends](CoopPlayerModel* room) {
        return friends.count(room->getPlayerId()) != 0;
    });
}

// A host who has opened another room: the old one is still listed for a while.
void dropOtherRoomsOf(CoopPlayerModel* host, Rooms& rooms) {
    const auto same = std::find_if(rooms.begin(), rooms.end(), [host](CoopPlayerModel* room) {
        return room->getPlayerId() == host->getPlayerId() && room->getPeerId() != host->getPeerId();
    });
    if (same != rooms.end()) rooms.eraseObject(*same);
}

}  // namespace

// Null when it can't be read.
CoopPlayerModel* CoopRoomListKeeper::readRoom(const std::string& name) {
    CoopPlayerModel* room =
        CoopPlayerModel::createFromHeavyString(RealtimeClient::getInstance()->getRoomName(name));
    if (room) room->setPeerId(name);
    return room;
}

bool CoopRoomListKeeper::matchedRoomFilter(const Properties& room) const {
    const CoopPlayerModel* guest = battleInformation->getMyOwnModel();
    return std::all_of(std::begin(kConditions), std::end(kConditions), [&](const Condition& condition) {
        const auto wanted = room.find(condition.key);
        return wanted == room.end() ||
               condition.holds(*guest, guest->getLeader(), StringUtil::toInt(wanted->second));
    });
}

bool CoopRoomListKeeper::checkRoomVersion(CoopPlayerModel* room) const {
    return room->getMultiVersion() == kMultiVersion;
}

Rooms CoopRoomListKeeper::getRoomList() const {
    const bool isInvited =
        battleInformation->getInvitationMode() == BattleInformationModel::InvitationMode::Line;
    Rooms open, closed;  // to this player
    for (const auto& [name, properties] : RTC::getRTC(battleInformation)->getRoomMapList()) {
        CoopPlayerModel* room = readRoom(name);
        if (!room) continue;
        const bool isOpen = isInvited || matchedRoomFilter(properties);
        room->setMatchedFilter(isOpen);
        dropOtherRoomsOf(room, open);
        if (searchAreaId == -1 || searchAreaId == room->getAreaId()) (isOpen ? open : closed).pushBack(room);
    }
    putFriendsFirst(open);
    putFriendsFirst(closed);
    if (open.size() > kMostRooms) {  // each has the same chance
        static std::minstd_rand chance{std::random_device{}()};
        std::shuffle(open.begin(), open.end(), chance);
    }
    for (CoopPlayerModel* room : closed) open.pushBack(room);
    while (open.size() > kMostRooms) open.popBack();
    return open;
}

Rooms CoopRoomListKeeper::getAllRoomList() const {
    Rooms rooms;
    for (const auto& entry : RTC::getRTC(battleInformation)->getRoomMapList()) {
        CoopPlayerModel* room = readRoom(entry.first);
        if (!room) continue;
        dropOtherRoomsOf(room, rooms);
        rooms.pushBack(room);
    }
    return rooms;
}

void CoopRoomListKeeper::refreshRoomList() {
    roomList = getRoomList();
}

CoopRoomListKeeper::Selection CoopRoomListKeeper::select(CoopPlayerModel* room) {
    if (room == battleInformation->getRoom()) return Gone;
    const Rooms rooms = getAllRoomList();
    const auto found = std::find_if(rooms.begin(), rooms.end(), [room](CoopPlayerModel* other) {
        return other->getPlayerId() == room->getPlayerId();
    });
    if (found == rooms.end()) return Gone;
    CoopPlayerModel* host = *found;
    if (!matchedRoomFilter(RealtimeClient::getInstance()->getRoomMap(host->getPeerId()))) return NotAdmitted;
    if (!checkRoomVersion(host)) return Gone;
    AreaModel* area = AreaModel::create(host->getAreaId());
    StageModel* stage = area ? StageModel::create(host->getAreaId(), host->getStageId(), area) : nullptr;
    if (!stage) return Gone;
    AssertMessage(area->getType() != QuestType::Raid, __FILE__, __LINE__, "a room for a raid[%d]",
                  area->getAreaId());
    battleInformation->setRoom(host);
    battleInformation->setArea(area);
    battleInformation->setStage(stage);
    roomState = ListStateRoomSelected;
    return Selected;
}

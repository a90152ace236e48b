// The rows of the list of rooms, and the way into one.
#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/View/Coop/CoopRoomListView.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("CoopRoomListView", key);
}

// "" where nobody stands out.
std::string bossMark(StageModel* stage) {
    const auto bosses = stage ? stage->getBossIds() : std::set<int>();
    EnemyModel* boss = bosses.empty() ? nullptr : EnemyModel::create(*bosses.begin());
    if (!boss || boss->getSoulList().empty()) return "";
    constexpr const char* kMarks[] = {"", "Fire", "Wood", "Aqua", "Elec"};
    const auto color = static_cast<std::size_t>(boss->getSoulList().back()->getColor());
    if (color < 1 || color >= std::size(kMarks)) return "";
    return std::string("05_quest/bgi_Mark_") + kMarks[color] + "_room.png";
}

bool isFriend(int playerId) {
    const auto& friends = My::friends();
    return std::any_of(friends.begin(), friends.end(), [=](FriendModel* entry) {
        return entry->getPlayer() && entry->getPlayer()->getId() == playerId;
    });
}

}  // namespace

long CoopRoomListView::numberOfCellsInTableView(engine::TableView*) {
    return wasHere && !isSearching ? static_cast<long>(keeper->getRooms().size()) : 0;
}

engine::TableViewCell* CoopRoomListView::tableCellAtIndex(engine::TableView* list, long index) {
    auto row = listRow(list, index, "View/Quest_RoomItem.ccbi");
    const auto& rooms = keeper->getRooms();
    if (index < static_cast<long>(rooms.size()))
        fillRoom(row.content, rooms[static_cast<std::size_t>(index)]);
    return row.cell;
}

void CoopRoomListView::fillRoom(UILayer* row, CoopPlayerModel* room) {
    AreaModel* area = AreaModel::create(room->getAreaId());
    StageModel* stage = StageModel::create(room->getAreaId(), room->getStageId(), area);
    row->setText("hostName", room->getPlayerName());
    row->setText("hostArea", area ? area->getName() : "No Name Area");
    row->setText("hostStageDifficulty", stage ? stage->getDifficultyName() : "");
    row->setText("hostStage", stage ? stage->getNameWithoutDifficulty() : "No Name Stage");
    row->GetUIComponent<Thumbnail>("hostThumb")->set(ThumbnailViewModel::create(room->getLeader()));

    UILayer* info = stage && stage->isAvailable() ? stageInfoButton(area, stage) : nullptr;
    if (info) row->GetUIComponent("quest_info")->addChild(info);

    UnitModel* bonus = stage && stage->getThumbnailUnitId() > 0
                           ? UnitModel::createFromId(stage->getThumbnailUnitId())
                           : nullptr;
    if (bonus) row->GetUIComponent<Thumbnail>("bonusIcon")->set(ThumbnailViewModel::create(bonus));
    row->setShown("bonusIcon", bonus);
    row->setShown("unknown_thumbnail", !bonus);

    const std::string mark = bossMark(stage);
    if (!mark.empty()) row->setPicture("MarkImage", mark);
    row->setShown("MarkImage", !mark.empty());
    row->setShown("disabledImage", !room->getMatchedFilter());
    row->setShown("bonusAnchor", isFriend(room->getPlayerId()));
    const std::string title = room->getPlayerRankingTitleImage();
    row->setShown("RankerTitle", !title.empty());
    row->setText("title", room->getPlayerRankingTitle());
    if (!title.empty()) row->setPicture("rank", "13_RankerTitle/" + title);
    constexpr float kBesideSpeed = 314.7f, kInstead = 464.7f;
    const bool isFast = room->getEnableBattleSpeed();
    row->setShown("speedON", isFast);
    row->setShown("lobbyChat", room->getEnableLobbyChat());
    row->GetUIComponent("lobbyChat")->setPositionX(isFast ? kBesideSpeed : kInstead);
    row->GetChildLayer("badge")->playTimeline("Repeat");
}

// ---- Into a room ----

void CoopRoomListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto& rooms = keeper->getRooms();
    const auto index = static_cast<std::size_t>(cell->getIndex());
    if (index >= rooms.size()) return;
    const RefPtr<CoopPlayerModel> room = rooms[index];
    if (!keeper->checkRoomVersion(room))
        tellThen(text("MULTI_VERSION_FAIL"), &CoopRoomListView::roomListUpdated);
    else if (!refuseUnits(room))
        enter(room);
}

// Whom the stage doesn't let in; false when all may come.
bool CoopRoomListView::refuseUnits(CoopPlayerModel* room) {
    StageModel* stage = StageModel::create(room->getAreaId(), room->getStageId(), nullptr);
    TeamModel* team = keeper->getBattleInformationModel()->getTeam();
    Vector<UnitModel*> refused;
    for (UnitModel* unit : {team->getLeader(), team->getSecond(), team->getThird()}) {
        if (stage && unit && !stage->canEntry(unit)) refused.pushBack(unit);
    }
    if (refused.empty()) return false;
    showEntryRestriction(refused, stage, engine::whileAlive(this, [this] { roomListUpdated(); }));
    return true;
}

void CoopRoomListView::enter(CoopPlayerModel* room) {
    const auto selected = room->getMatchedFilter() ? keeper->select(room) : CoopRoomListKeeper::NotAdmitted;
    if (selected == CoopRoomListKeeper::Selected) {
        const auto guest =
            RefPtr<CoopRoomKeeperGuest>::adopt(new CoopRoomKeeperGuest(keeper->getBattleInformationModel()));
        DefaultTransition::pushTo(CoopRoomView::create(guest), true);
    } else {
        tellThen(text(selected == CoopRoomListKeeper::Gone ? "ROOM_DOES_NOT_EXIST" : "ROOM_FILTER_FAILED"),
                 &CoopRoomListView::roomListUpdated);
    }
}

#include "Classes/View/Coop/RoomSlots.h"

#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Chat/ChatStampModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

namespace {

bool isAmong(const Vector<FriendModel*>& friends, int playerId) {
    return std::any_of(friends.begin(), friends.end(), [playerId](const FriendModel* each) {
        return each->getPlayer() && each->getPlayer()->getId() == playerId;
    });
}

bool isMe(int playerId) {
    return playerId == My::player()->getId();
}

// Others may name any file.
bool isStamp(const std::string& file) {
    constexpr auto kLobby = ChatStampModel::StampType::Lobby;
    for (const std::string& tab : ChatStampModel::getTabs(kLobby)) {
        for (const ChatStampModel* stamp : ChatStampModel::getAvailableStamps(tab, kLobby))
            if (stamp->getFilename() == file) return true;
    }
    return false;
}

std::string numbered(const char* start, int number, const char* end) {
    return start + std::to_string(number + 1) + end;
}

std::string layerName(int place, const char* state) {
    return "player" + std::to_string(place + 1) + "_" + state;
}

// Each player has a number and a colour.
void showNumber(UILayer* layer, int number) {
    layer->setPicture("playerNumber", numbered("tit_Multilobby_", number, "Player.png"));
    layer->setPicture("player", numbered("tit_Multilobby_", number, "P.png"));
    for (int i = 0; i < 4; ++i) layer->setShown("frame" + std::to_string(i + 1), i == number);
}

}  // namespace

RoomSlots* RoomSlots::create(CoopRoomKeeperBase* room, UILayer* layout, Actions actions) {
    return engine::make<RoomSlots>(room, layout, std::move(actions));
}

bool RoomSlots::init(CoopRoomKeeperBase* keeper, UILayer* ground, Actions given) {
    room = keeper;
    layout = ground;
    actions = std::move(given);
    for (const char* name : {"slot1", "slot3", "slot2", "slot4"}) {  // across first, then the second row
        auto* place = layout->GetUIComponent<ResponsiveUINodeButton>(name);
        if (!place) return false;
        place->setTouchEnabled(false);
        places.push_back(place);
    }
    for (int i = 0; i < kPlaces; ++i) {
        for (const char* state : {"inactive", "provisional"})
            layerAt(i, state)->setPicture("player", numbered("tit_WaitPlayer_", i, "P.png"));
        layerAt(i, "active")->whenTapped("teamChangeButton", [this] { actions.changeTeam(); });
        layerAt(i, "active")->whenTapped("friendRequestButton", [this, i] {
            if (CoopPlayerModel* member = memberAt(i)) actions.befriend(member);
        });
    }
    if (room->getSelectedPlayMode() == BattleInformationModel::PlayMode::Host) enableSwap();
    return true;
}

void RoomSlots::onEnter() {
    Node::onEnter();
    for (int i = 0; i < kPlaces; ++i) {
        for (const char* state : {"inactive", "provisional", "wait"})
            layerAt(i, state)->GetChildLayer("loading")->playTimeline("Default Timeline");
    }
}

UILayer* RoomSlots::layerAt(int place, const char* state) const {
    return layout->GetChildLayer(layerName(place, state));
}

// ---- Who sits where ----

CoopPlayerModel* RoomSlots::memberAt(int place) const {
    const auto& players = room->getPlayers();
    const auto& units = room->getUnits();
    const auto index = static_cast<std::size_t>(place);
    if (units.empty()) return index < players.size() ? players[index] : nullptr;
    if (index >= units.size()) return nullptr;
    const auto owner = static_cast<std::size_t>(units[index]->getPlayerNumber());
    return owner < players.size() ? players[owner] : nullptr;
}

// Before the party has been made each brings his leader.
UnitModel* RoomSlots::unitAt(int place) const {
    const auto& units = room->getUnits();
    const CoopPlayerModel* member = memberAt(place);
    if (!member) return nullptr;
    return units.empty() ? member->getLeader() : units[static_cast<std::size_t>(place)]->getUnitModel();
}

int RoomSlots::minPlayerIndex(const CoopPlayerModel* member) const {
    for (int i = 0; i < kPlaces; ++i) {
        if (memberAt(i) == member) return i;
    }
    return -1;
}

int RoomSlots::minPlayerIndex(int member) const {
    const auto index = static_cast<std::size_t>(member);
    return index < room->getPlayers().size() ? minPlayerIndex(room->getPlayers()[index]) : -1;
}

int RoomSlots::getMyIndex() const {
    const auto& players = room->getPlayers();
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (isMe(players[i]->getPlayerId())) return static_cast<int>(i);
    }
    return 0;
}

int RoomSlots::getMyUnitIndex(int place) const {
    const auto& units = room->getUnits();
    if (units.empty()) return 0;
    const int original = units[static_cast<std::size_t>(place)]->getOriginalIndex();
    return static_cast<int>(std::count_if(units.begin(), units.end(), [original](const CoopUnitModel* each) {
        return isMe(each->getPlayerId()) && each->getOriginalIndex() < original;
    }));
}

// The records don't tell what units wear; of the player's own it is known.
void RoomSlots::dressOwnUnit(int place, UnitModel* unit) const {
    TeamModel* team = My::currentTeam();
    UnitModel* own = team ? team->getUnit(getMyUnitIndex(place)) : nullptr;
    if (own) unit->setCurrentSkin(own->getCurrentSkin());
}

// ---- What they show ----

void RoomSlots::update() {
    if (drag) drag->end();
    const auto& players = room->getPlayers();
    if (players.empty()) return;
    const CoopPlayerModel* best = *std::max_element(players.begin(), players.end(),
                                                    [](const CoopPlayerModel* a, const CoopPlayerModel* b) {
                                                        return a->getBugmaxCount() < b->getBugmaxCount();
                                                    });
    for (int i = 0; i < kPlaces; ++i) fill(i, best);
}

void RoomSlots::fill(int place, const CoopPlayerModel* best) {
    const AreaModel* area = room->getBattleInformationModel()->getArea();
    const bool isClosed = place == kPlaces - 1 && area && area->isThreeMembers();
    CoopPlayerModel* member = isClosed ? nullptr : memberAt(place);
    UnitModel* unit = isClosed ? nullptr : unitAt(place);
    const bool isThere = member && unit, isOwnPlace = isThere && minPlayerIndex(member) == place;
    layout->setShown(layerName(place, "inactive"), !isThere);
    layerAt(place, "inactive")->setShown("playerData", !isClosed);
    layerAt(place, "inactive")->setShown("threeMembers", isClosed);
    layout->setShown(layerName(place, "active"), isOwnPlace);
    layout->setShown(layerName(place, "provisional"), isThere && !isOwnPlace);
    layout->setShown(layerName(place, "wait"),
                     isOwnPlace && !(member->getReady() && member->getCompUnitChange()));
    if (!isThere) return;
    if (isMe(member->getPlayerId())) dressOwnUnit(place, unit);
    ThumbnailViewModel* picture = ThumbnailViewModel::create(unit);
    picture->setLeaderSkillIconVisible(place == 0 || place == kPlaces - 1);
    picture->setMultiSkillIconVisible(true);
    UILayer* extra = layerAt(place, "provisional");
    (isOwnPlace ? layerAt(place, "active") : extra)->GetUIComponent<Thumbnail>("thumb")->set(picture);
    if (isOwnPlace) return showMember(place, member, unit, member == best);
    for (int i = 0; i < 3; ++i)  // the fourth player never has a second unit here
        extra->setShown(numbered("WaitPlayer", i, "P"), i == member->getPlayerIndex());
}

void RoomSlots::showMember(int place, CoopPlayerModel* member, UnitModel* unit, bool isBest) {
    UILayer* layer = layerAt(place, "active");
    const int id = member->getPlayerId(), number = member->getPlayerIndex();
    showNumber(layer, number);
    layer->setShown("player", true);
    layer->setText("userName", member->getPlayerName());
    layer->setText("userTitle", member->getPlayerCustomTitle());
    layer->setText("rank", std::to_string(member->getPlayerRank()));
    UILayer* ranking = layer->GetChildLayer("rankingTitle");
    const std::string title = member->getPlayerRankingTitle(), picture = member->getPlayerRankingTitleImage();
    ranking->setVisible(!title.empty());
    ranking->setText("title", title);
    ranking->setShown("rank", !picture.empty());
    if (!picture.empty()) ranking->setPicture("rank", "13_RankerTitle/" + picture);
    layer->setShown("bugeffect", !BugmaxEffectModel::getAvailableEffects(member->getBugmaxCount()).empty());
    layer->setPicture("bugeffect",
                      isBest ? "icon_multi_lobby_bugeffect_on.png" : "icon_multi_lobby_bugeffect_off.png");

    layer->GetUIComponent<Thumbnail>("thumb")->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
        DefaultTransition::pushTo(UnitDetailView::create(unit, false), true);
    });

    const bool isFriend = isAmong(My::friends(), id), isAsked = isAmong(My::friendsApplying(), id);
    layer->setShown("friend", isFriend);
    layer->setShown("friendRequested", isAsked);
    layer->setShown("friendRequestButton", !isMe(id) && !isFriend && !isAsked);
    layer->setShown("teamChangeButton", isMe(id));
    const bool isChanging = !member->getCompUnitChange();
    layer->setShown("ready", !isChanging && member->getReady());
    layerAt(place, "wait")->setShown("unit_change", isChanging);
    layerAt(place, "wait")->setShown("waiting_player", !isChanging);
    for (const char* said : {"chatBalloon", "stamp"}) layer->GetChildLayer(said)->setVisible(false);
    if (!member->getCurrentChat().empty()) showMessage(number, member->getCurrentChat());
    if (!member->getCurrentStamp().empty()) showStamp(number, member->getCurrentStamp());
}

// ---- What they say ----

UILayer* RoomSlots::beginSaying(int member, const char* how) const {
    const int place = minPlayerIndex(member);
    if (place < 0) return nullptr;
    UILayer* layer = layerAt(place, "active");
    layer->setShown("player", false);
    for (const char* each : {"chatBalloon", "stamp"})
        layer->GetChildLayer(each)->setVisible(std::string(each) == how);
    return layer->GetChildLayer(how);
}

void RoomSlots::showMessage(int member, const std::string& text) {
    UILayer* balloon = beginSaying(member, "chatBalloon");
    if (!balloon) return;
    balloon->setText("message", ChatNGWordModel::isNG(text) ? "***" : text);
    balloon->playTimeline("balloon in");
}

bool RoomSlots::showStamp(int member, const std::string& file) {
    UILayer* stamp = isStamp(file) ? beginSaying(member, "stamp") : nullptr;
    if (!stamp) return false;
    stamp->setPicture("stamp", ImageStore::getImage(file));
    stamp->playTimeline("stanp in");
    return true;
}

// ---- The host changes their order ----

void RoomSlots::enableSwap() {
    constexpr int kBelowButtons = -1;
    layout->addChild(drag = SlotDrag::create(this, places), kBelowButtons);
}

// Pictures of units have a touch of their own.
bool RoomSlots::isAt(int slot, const Vec2& point, bool isDrop) const {
    return SlotDrag::isOn(places[static_cast<std::size_t>(slot)], point) &&
           static_cast<std::size_t>(slot) < room->getUnits().size() && room->isReadyToBattle() &&
           (isDrop || !SlotDrag::isOn(layerAt(slot, "active")->GetUIComponent("thumb"), point));
}

void RoomSlots::slotLifted() {
    for (ResponsiveUINodeButton* place : places) place->clearHighlightCache();
}

void RoomSlots::swap(int from, int to) {
    static_cast<CoopRoomKeeperHost*>(room)->swapIndex(from, to);
}

#include "Classes/View/Coop/RoomSlots.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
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
#include "libs/framework/CCBI/CCBManager.h"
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

// Each player has a number and a colour.
void showNumber(UILayer* slot, int number) {
    const std::string text = std::to_string(number + 1);
    slot->setPicture("playerNumber", "tit_Multilobby_" + text + "Player.png");
    slot->setPicture("player", "tit_Multilobby_" + text + "P.png");
    for (int i = 0; i < 4; ++i) slot->setShown("frame" + std::to_string(i + 1), i == number);
}

}  // namespace

RoomSlots* RoomSlots::create(CoopRoomKeeperBase* room, UILayer* layout, Actions actions) {
    return engine::make<RoomSlots>(room, layout, std::move(actions));
}

bool RoomSlots::init(CoopRoomKeeperBase* keeper, UILayer* layout, Actions given) {
    // Across first, then the second row.
    constexpr const char* kNodes[kPlaces] = {"slot1", "slot3", "slot2", "slot4"};
    room = keeper;
    actions = std::move(given);
    for (int i = 0; i < kPlaces; ++i) {
        places[i] = layout->GetUIComponent(kNodes[i]);
        slots[i] = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Quest_MultilobbySlot.ccbi");
        if (!places[i] || !slots[i]) return false;
        places[i]->addChild(slots[i]);
        slots[i]->setPicture("waiting_number",
                             "tit_WaitPlayer_" + std::to_string(std::max(2, i + 1)) + "P.png");
        slots[i]->whenTapped("teamChangeButton", [this] { actions.changeTeam(); });
        slots[i]->whenTapped("friendRequestButton", [this, i] {
            if (CoopPlayerModel* member = memberAt(i)) actions.befriend(member);
        });
    }
    if (room->getSelectedPlayMode() == BattleInformationModel::PlayMode::Host) listenForDrags();
    return true;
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

int RoomSlots::placeOf(const CoopPlayerModel* member) const {
    for (int i = 0; i < kPlaces; ++i) {
        if (memberAt(i) == member) return i;
    }
    return -1;
}

int RoomSlots::placeOf(int member) const {
    const auto index = static_cast<std::size_t>(member);
    return index < room->getPlayers().size() ? placeOf(room->getPlayers()[index]) : -1;
}

int RoomSlots::getMyIndex() const {
    const auto& players = room->getPlayers();
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (isMe(players[i]->getPlayerId())) return static_cast<int>(i);
    }
    return 0;
}

// The records don't tell what units wear; of the player's own it is known.
void RoomSlots::dressOwnUnit(int place, UnitModel* unit) const {
    const auto& units = room->getUnits();
    int number = 0;
    if (!units.empty()) {
        const int original = units[static_cast<std::size_t>(place)]->getOriginalIndex();
        number =
            static_cast<int>(std::count_if(units.begin(), units.end(), [original](const CoopUnitModel* each) {
                return isMe(each->getPlayerId()) && each->getOriginalIndex() < original;
            }));
    }
    TeamModel* team = My::currentTeam();
    UnitModel* own = team ? team->getUnit(number) : nullptr;
    if (own) unit->setCurrentSkin(own->getCurrentSkin());
}

// ---- What they show ----

void RoomSlots::update() {
    drop(-1);
    const auto& players = room->getPlayers();
    if (players.empty()) return;
    const CoopPlayerModel* best = *std::max_element(players.begin(), players.end(),
                                                    [](const CoopPlayerModel* a, const CoopPlayerModel* b) {
                                                        return a->getBugmaxCount() < b->getBugmaxCount();
                                                    });
    for (int i = 0; i < kPlaces; ++i) fill(i, best);
}

void RoomSlots::fill(int place, const CoopPlayerModel* best) {
    UILayer* slot = slots[place];
    const AreaModel* area = room->getBattleInformationModel()->getArea();
    const bool isClosed = place == kPlaces - 1 && area && area->isThreeMembers();
    CoopPlayerModel* member = isClosed ? nullptr : memberAt(place);
    UnitModel* unit = isClosed ? nullptr : unitAt(place);
    const bool isThere = member && unit, isOwnPlace = isThere && placeOf(member) == place;
    slot->setShown("inactive", !isThere);
    slot->setShown("playerData", !isClosed);
    slot->setShown("threeMembers", isClosed);
    slot->setShown("active", isOwnPlace);
    slot->setShown("provisional", isThere && !isOwnPlace);
    if (!isThere) return;
    if (isMe(member->getPlayerId())) dressOwnUnit(place, unit);
    if (isOwnPlace)
        showMember(slot, member, unit, member == best);
    else
        showExtraUnit(slot, member, unit);
}

void RoomSlots::showMember(UILayer* slot, CoopPlayerModel* member, UnitModel* unit, bool isBest) {
    const int id = member->getPlayerId(), number = member->getPlayerIndex();
    showNumber(slot, number);
    slot->setText("userName", member->getPlayerName());
    slot->setText("userTitle", member->getPlayerCustomTitle());
    slot->setText("rank", std::to_string(member->getPlayerRank()));
    const std::string title = member->getPlayerRankingTitle();
    slot->setShown("rankingTitle", !title.empty());
    slot->setText("title", title);
    const std::string picture = member->getPlayerRankingTitleImage();
    slot->setShown("titlePicture", !picture.empty());
    if (!picture.empty()) slot->setPicture("titlePicture", "13_RankerTitle/" + picture);
    slot->setShown("bugeffect", !BugmaxEffectModel::getAvailableEffects(member->getBugmaxCount()).empty());
    slot->setPicture("bugeffect",
                     isBest ? "icon_multi_lobby_bugeffect_on.png" : "icon_multi_lobby_bugeffect_off.png");

    auto* thumbnail = slot->GetUIComponent<Thumbnail>("thumb");
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    model->setLeaderSkillIconVisible(slot == slots.front() || slot == slots.back());
    model->setMultiSkillIconVisible(true);
    thumbnail->set(model);
    thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
        DefaultTransition::pushTo(UnitDetailView::create(unit, false), true);
    });

    const bool isFriend = isAmong(My::friends(), id), isAsked = isAmong(My::friendsApplying(), id);
    slot->setShown("friend", isFriend);
    slot->setShown("friendRequested", isAsked);
    slot->setShown("friendRequestButton", !isMe(id) && !isFriend && !isAsked);
    slot->setShown("teamChangeButton", isMe(id));
    const bool isChanging = !member->getCompUnitChange();
    slot->setShown("unit_change", isChanging);
    slot->setShown("waiting_player", !isChanging && !member->getReady());
    slot->setShown("ready", !isChanging && member->getReady());
    slot->setShown("chatBalloon", false);
    slot->setShown("stamp", false);
    if (!member->getCurrentChat().empty()) showMessage(number, member->getCurrentChat());
    if (!member->getCurrentStamp().empty()) showStamp(number, member->getCurrentStamp());
}

void RoomSlots::showExtraUnit(UILayer* slot, const CoopPlayerModel* member, UnitModel* unit) {
    slot->GetUIComponent<Thumbnail>("extra_thumb")->set(ThumbnailViewModel::create(unit));
    slot->setPicture("owner", "tit_Multilobby_" + std::to_string(member->getPlayerIndex() + 1) + "P.png");
}

// ---- What they say ----

void RoomSlots::showMessage(int member, const std::string& text) {
    const int place = placeOf(member);
    if (place < 0) return;
    UILayer* balloon = slots[place]->GetChildLayer("chatBalloon");
    slots[place]->setShown("stamp", false);
    balloon->setText("message", ChatNGWordModel::isNG(text) ? "***" : text);
    balloon->setVisible(true);
    balloon->playTimeline("balloon in");
}

void RoomSlots::showStamp(int member, const std::string& file) {
    const int place = placeOf(member);
    if (place < 0 || !isStamp(file)) return;
    UILayer* stamp = slots[place]->GetChildLayer("stamp");
    slots[place]->setShown("chatBalloon", false);
    stamp->setPicture("picture", ImageStore::getImage(file));
    stamp->setVisible(true);
    stamp->playTimeline("stanp in");
}

// Who wants whom as a friend. People whom nobody has played yet say yes by the player's next login. Their
// rows stand in friends.txt.
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <utility>

namespace world {

namespace {

constexpr int kError = -9999, kWrongCode = 4000, kFull = 4001, kRequestIsGone = 4901;

bool hasRoom(const Call& call, const Player& player) {
    return static_cast<int>(player.friends.friends.size()) < mostFriends(call, player);
}

FriendRequest* openRequest(Call& call, int from, int to) {
    for (auto& [number, request] : call.world.friendRequests.open) {
        if (request.from == from && request.to == to) return &request;
    }
    return nullptr;
}

void addRequest(Call& call, int from, int to) {
    FriendRequests& requests = call.world.friendRequests;
    requests.open[++requests.last] = {from, to, true};
}

// `one` has said yes.
void befriend(Call& call, int one, int other) {
    call.world.players[one].friends.friends[other] = {};
    Friendship& others = call.world.players[other].friends.friends[one] = {};
    auto& open = call.world.friendRequests.open;
    for (auto request = open.begin(); request != open.end();) {
        const auto& [from, to] = std::pair(request->second.from, request->second.to);
        if (from == one && to == other) others.crossedRequest = request->first;
        request = (from == one && to == other) || (from == other && to == one) ? open.erase(request)
                                                                               : std::next(request);
    }
}

// ---- Lists ----

Json listFriends(Call& call) {
    Json list = Json::List();
    for (auto& [id, friendship] : call.player.friends.friends) {
        Json entry = record(call, call.world.players[id]);
        entry["favorite_flg"] = friendship.favorite_flg ? 1 : 0;
        entry["unread_flg"] = std::exchange(friendship.isNew, false) ? 1 : 0;
        list.add(entry);
    }
    return list;
}

// Here "helper_unit" has a unit of each colour.
Json listRequests(Call& call, int FriendRequest::*own, int FriendRequest::*other) {
    Json list = Json::List();
    for (auto& [number, request] : call.world.friendRequests.open) {
        if (request.*own != call.player.player_id) continue;
        Json entry = record(call, call.world.players[request.*other]);
        entry["helper_unit"] = Json(entry["helper_units"]);
        entry["request_id"] = number;
        const bool isReceived = own == &FriendRequest::to;
        entry["unread_flg"] = isReceived && std::exchange(request.isNew, false) ? 1 : 0;
        list.add(entry);
    }
    return list;
}

Json listSent(Call& call) {
    return listRequests(call, &FriendRequest::from, &FriendRequest::to);
}

Json listReceived(Call& call) {
    return listRequests(call, &FriendRequest::to, &FriendRequest::from);
}

// Others each time.
Json listCandidates(Call& call) {
    constexpr std::size_t kMost = 10;
    std::vector<int> others;
    for (const auto& [id, player] : call.world.players) {
        const bool isSomebody =
            (id > 0 && id <= kLastStranger) || (id >= kFirstPlayer && player.login_day > 0);
        if (isSomebody && id != call.player.player_id && !call.player.friends.has(id)) others.push_back(id);
    }
    Json list = Json::List();
    while (!others.empty() && list.list().size() < kMost) {
        const auto drawn = others.begin() + call.world.roll(static_cast<int>(others.size()));
        list.add(record(call, call.world.players[*drawn]));
        others.erase(drawn);
    }
    return list;
}

Json search(Call& call) {
    Json list = Json::List();
    for (const auto& [id, player] : call.world.players) {
        if (id > 0 && id != call.player.player_id && player.friend_code == call.asked["search_code"].string())
            list.add(record(call, player));
    }
    return list;
}

// ---- Friends ----

Json setFavorite(Call& call) {
    const auto found = call.player.friends.friends.find(call.asked["friend_id"].number());
    if (found == call.player.friends.friends.end()) return call.refuse(kError);
    found->second.favorite_flg = call.asked["favorite_flg"].number() == 1;
    return {{"favorite_flg", found->second.favorite_flg ? 1 : 0}};
}

Json removeFriend(Call& call) {
    const int id = call.asked["friend_id"].number();
    if (call.player.friends.friends.erase(id) == 0) return call.refuse(kError);
    call.world.players[id].friends.friends.erase(call.player.player_id);
    return {};
}

// ---- Requests ----

Json askFriends(Call& call) {
    Json outcomes = Json::List();
    for (const Json& receiver : call.asked["receiver_id"].list()) {
        const int own = call.player.player_id, id = receiver.number();
        const auto other = call.world.players.find(id);
        if (other == call.world.players.end() || id == 0 || id == own) return call.refuse(kWrongCode);
        const bool isFriend = call.player.friends.has(id), isSent = openRequest(call, own, id),
                   isFull = !hasRoom(call, other->second);
        if (!isFriend && !isSent && !isFull) addRequest(call, own, id);
        outcomes.add(
            Json{{"receiver_id", id}, {"is_friend", isFriend}, {"is_sent", isSent}, {"is_limit", isFull}});
    }
    return outcomes;
}

// The open request that is asked for, if it is the player's.
const FriendRequest* asked(Call& call, int FriendRequest::*own) {
    const auto& open = call.world.friendRequests.open;
    const auto found = open.find(call.asked["request_id"].number());
    return found != open.end() && found->second.*own == call.player.player_id ? &found->second : nullptr;
}

template <int FriendRequest::*own>
Json dropRequest(Call& call) {
    if (!asked(call, own)) return call.refuse(kRequestIsGone);
    call.world.friendRequests.open.erase(call.asked["request_id"].number());
    return {};
}

// The two may have asked each other, and both say yes at the same moment.
bool isFriendsAlready(Call& call) {
    const int number = call.asked["request_id"].number();
    auto& friends = call.player.friends.friends;
    return number != 0 && std::any_of(friends.begin(), friends.end(), [number](const auto& entry) {
               return entry.second.crossedRequest == number;
           });
}

Json accept(Call& call) {
    if (isFriendsAlready(call)) return {};
    const FriendRequest* request = asked(call, &FriendRequest::to);
    if (!request) return call.refuse(kRequestIsGone);
    const int other = request->from;
    if (!hasRoom(call, call.player) || !hasRoom(call, call.world.players[other])) return call.refuse(kFull);
    befriend(call, call.player.player_id, other);
    return {};
}

// Once, and a gift for both.
Json acceptInvitation(Call& call) {
    constexpr int kPolygons = 5;
    const std::string code = call.asked["invitation_code"].string();
    Friends& own = call.player.friends;
    auto& players = call.world.players;
    const auto host = std::find_if(players.begin(), players.end(), [&](const auto& entry) {
        return entry.first > 0 && entry.second.invitation_code == code;
    });
    if (own.wasInvited || host == players.end() || host->first == call.player.player_id)
        return call.refuse(kWrongCode);
    own.wasInvited = true;
    ++host->second.friends.invited;
    Gift gift;
    gift.title = "Better together";
    gift.detail = "For an invitation";
    gift.reward.type = "polygon";
    gift.reward.value = kPolygons;
    addGift(call, gift);
    Call theirs{call.asked, call.rows, call.files, call.world, host->second, call.now};
    addGift(theirs, gift);
    return {};
}

// ---- News ----

void answerRequests(Call& call, Json&) {
    std::vector<int> asked;
    for (const auto& [number, request] : call.world.friendRequests.open) {
        const bool isPlayed = request.to >= kFirstPlayer || call.world.players[request.to].login_day > 0;
        if (request.from == call.player.player_id && !isPlayed) asked.push_back(request.to);
    }
    for (int id : asked) {
        if (hasRoom(call, call.player)) befriend(call, call.player.player_id, id);
    }
}

void countNews(Call& call, Json& badges) {
    Player& player = call.player;
    for (const Rows::Row& row : call.rows.all("neighbours")) {
        const int id = row.number("player_id");
        if (player.rank < row.number("rank") || !player.friends.neighbours.insert(id).second) continue;
        if (id != player.player_id && !player.friends.has(id)) addRequest(call, id, player.player_id);
    }
    const auto& friends = player.friends.friends;
    const auto& open = call.world.friendRequests.open;
    badges["new_friend_num"] = static_cast<int>(
        std::count_if(friends.begin(), friends.end(), [](const auto& entry) { return entry.second.isNew; }));
    badges["friend_request_num"] =
        static_cast<int>(std::count_if(open.begin(), open.end(), [&](const auto& entry) {
            return entry.second.to == player.player_id && entry.second.isNew;
        }));
}

}  // namespace

void addFriendAnswers(Answers& answers) {
    answers["friend/list/friend"] = listFriends;
    answers["friend/list/sent"] = listSent;
    answers["friend/list/received"] = listReceived;
    answers["friend/list/candidate"] = listCandidates;
    answers["friend/search"] = search;
    answers["friend/favorite"] = setFavorite;
    answers["friend/remove"] = removeFriend;
    answers["friend/request/send"] = askFriends;
    answers["friend/request/cancel"] = dropRequest<&FriendRequest::from>;
    answers["friend/request/deny"] = dropRequest<&FriendRequest::to>;
    answers["friend/request/accept"] = accept;
    answers["friend/accept_invitation"] = acceptInvitation;
    answers.also["auth/login"].push_back(answerRequests);
    answers.also["mypage/get_badge_list"].push_back(countNews);
}

}  // namespace world

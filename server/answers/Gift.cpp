/*
 * Answers the requests about a player's gift box: listing the waiting gifts, listing the received
 * ones in pages, marking as read, removing, and receiving one or many. The handlers share
 * call.player.gifts, keyed by gift number, in which a received_at of 0 means not yet received.
 * Receiving sets that time and leaves the entry in place, which is how listReceivedGifts finds it
 * later. addGiftAnswers ties the handlers to their request paths.
 */
#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kNoSuchGift = -9999, kGiftIsOver = 1101, kFolderIsFull = 2003;
constexpr std::size_t kMostAtOnce = 50, kPageLength = 100;

using Entry = std::pair<const int, Gift>;

Json record(const Entry& entry) {
    const auto& [number, gift] = entry;
    Json json = record(gift.reward, "gift_");
    json["player_gift_no"] = std::to_string(number);
    json["title"] = gift.title;
    json["detail"] = gift.detail;
    json["message"] = gift.message;
    json["stored_date"] = dateText(gift.stored_at);
    json["open_expire_date"] = dateText(gift.expires_at);
    json["is_unread"] = !gift.is_read && gift.received_at == 0;
    return json;
}

Json listGifts(Call& call) {
    Json gifts = Json::List();
    for (const Entry& entry : call.player.gifts) {
        if (isWaiting(entry.second, call.now)) gifts.add(record(entry));
    }
    return gifts;
}

// The latest first.
Json listReceivedGifts(Call& call) {
    std::vector<const Entry*> received;
    for (const Entry& entry : call.player.gifts) {
        if (entry.second.received_at != 0) received.push_back(&entry);
    }
    std::stable_sort(received.begin(), received.end(),
                     [](auto* a, auto* b) { return a->second.received_at > b->second.received_at; });
    // Page numbers start at 1, and anything smaller counts as 1. A page past the end starts beyond
    // received.size(), so the loop does nothing and the list stays empty.
    const std::size_t page = static_cast<std::size_t>(std::max(call.asked["page"].number(), 1));
    Json gifts = Json::List();
    for (std::size_t i = (page - 1) * kPageLength; i < std::min(page * kPageLength, received.size()); ++i)
        gifts.add(record(*received[i]));
    // Rounds up: 250 received gifts give (250 + 99) / 100 = 3 pages, and none give 0.
    const std::size_t pages = (received.size() + kPageLength - 1) / kPageLength;
    return {{"received_gifts", gifts},
            {"pagination",
             Json{{"current_page", static_cast<int>(page)}, {"total_page_count", static_cast<int>(pages)}}}};
}

int numberOf(const Json& text) {
    // Gift numbers travel as text; atoi makes 0 of text that doesn't begin with a number.
    return std::atoi(text.string().c_str());
}

Json markRead(Call& call) {
    auto gift = call.player.gifts.find(numberOf(call.asked["gift_no"]));
    if (gift == call.player.gifts.end()) return call.refuse(kNoSuchGift);
    gift->second.is_read = true;
    return {};
}

Json removeGifts(Call& call) {
    // Erasing by key passes over numbers that aren't in the box.
    for (const Json& number : call.asked["gifts"].list()) call.player.gifts.erase(numberOf(number));
    return {};
}

// What the player chooses by; weapons have no kind, for an answer to many can't carry them.
std::string kindOf(const Call& call, const Reward& reward) {
    if (reward.type == "accessor") return "";
    if (reward.type != "unit") return "item";
    const std::string category =
        call.rows.one("characters", {{"character_id", reward.value}}).text("category");
    return category == "awaken" ? "awake" : category == "reinforced" ? "enhance_and_cell" : "unit";
}

// Only plain units need room here; items, weapons and units of the awaken and reinforced
// categories have another kind and pass.
bool hasRoom(const Call& call, const Reward& reward) {
    return kindOf(call, reward) != "unit" ||
           static_cast<int>(call.player.units.size()) <= call.player.folder_size;
}

Json receiveGift(Call& call) {
    auto gift = call.player.gifts.find(numberOf(call.asked["gift_no"]));
    if (gift == call.player.gifts.end() || gift->second.received_at != 0) return call.refuse(kNoSuchGift);
    if (!isWaiting(gift->second, call.now)) return call.refuse(kGiftIsOver);
    if (!hasRoom(call, gift->second.reward)) return call.refuse(kFolderIsFull);
    // The refusals all come before this point, so a refused gift stays unreceived and can be asked
    // for again.
    Gains gains(call);
    gains.add(gift->second.reward);
    gift->second.received_at = call.now;
    count(call, "receive_gift");
    return gains.block();
}

Json receiveGifts(Call& call) {
    Gains gains(call);
    Json received = Json::List(), left = Json::Map();
    bool isFull = false;
    for (auto& [number, gift] : call.player.gifts) {
        const std::string kind = kindOf(call, gift.reward);
        if (kind.empty() || !isWaiting(gift, call.now) ||
            call.asked["receive_gift_types"][kind].number() != 1)
            continue;
        // Stands after the filters, so only gifts really received count towards the 50; skipped
        // ones and those without room don't.
        if (received.list().size() == kMostAtOnce) break;
        // Room is asked anew for each gift. A full folder holds back only plain units: the loop
        // goes on, and items can still be received.
        if (!hasRoom(call, gift.reward)) {
            isFull = true;
            left[kind].add(std::to_string(number));
            continue;
        }
        gains.add(gift.reward);
        gift.received_at = call.now;
        received.add(std::to_string(number));
        count(call, "receive_gift");
    }
    return {{"bits", call.player.bits},
            {"success_gift_no", received},
            {"success_gifts", gains.block()},
            {"fail_gift_no", left},
            {"is_folder_limit", isFull ? 1 : 0}};
}

}  // namespace

void addGiftAnswers(Answers& answers) {
    answers["giftbox/unreceived_list"] = listGifts;
    answers["giftbox/received_list"] = listReceivedGifts;
    answers["giftbox/make_read"] = markRead;
    answers["giftbox/remove"] = removeGifts;
    answers["giftbox/receive_gift"] = receiveGift;
    answers["giftbox/receive_gifts_collectively"] = receiveGifts;
}

}  // namespace world

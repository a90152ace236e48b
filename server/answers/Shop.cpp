/*
 * Sells things for polygons and uses up items: another try in battle, energy, and more room for
 * the folder or for friends. Each answer checks its limits, takes the price with pay, and only
 * then changes the player, so a refused payment leaves the purchase undone. The new values go back
 * with what the player has left.
 */
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

constexpr int kTooPoor = 9905, kNoPolygonForEnergy = 5001, kNoPolygon = 5002, kLimitReached = 5003;
constexpr int kMostEnergy = 9999;

int setting(const Call& call, const char* name) {
    return call.rows.one("settings", {{"name", name}}).number("value");
}

// A beaten party rises again for a polygon.
Json continueBattle(Call& call) {
    if (!pay(call, "polygon", 1)) return call.refuse(kTooPoor);
    ++call.player.battle.continue_count;
    return {{"polygons", polygons(call.player)}};
}

// A polygon fills the energy, on top of what is there.
Json healEnergy(Call& call) {
    if (!pay(call, "polygon", 1)) return call.refuse(kNoPolygonForEnergy);
    // With 30 energy left and a most of 100 this gives 130; only 9999 stops it.
    call.player.stamina = std::min(energy(call) + mostEnergy(call, call.player), kMostEnergy);
    return {{"energy", call.player.stamina}, {"polygons", polygons(call.player)}};
}

Json expandFolder(Call& call) {
    constexpr int kPrice = 10, kSlots = 5;
    // use_count is in polygons, not slots: 25 make 2 steps, which cost 20 and bring 10 slots. Less
    // than 10 makes no step and is refused below.
    const int steps = call.asked["use_count"].number() / kPrice;
    if (call.player.folder_size + steps * kSlots > setting(call, "FOLDER_SIZE_MAX"))
        return call.refuse(kLimitReached);
    if (steps < 1 || !pay(call, "polygon", steps * kPrice)) return call.refuse(kNoPolygon);
    call.player.folder_size += steps * kSlots;
    return {{"folder_size", call.player.folder_size}, {"polygons", polygons(call.player)}};
}

Json expandFriends(Call& call) {
    constexpr int kSlots = 5;
    // Looked at before paying, so nobody loses a polygon at the limit.
    if (call.player.friend_expansion >= setting(call, "FRIEND_EXPANDED_SIZE_MAX"))
        return call.refuse(kLimitReached);
    if (!pay(call, "polygon", 1)) return call.refuse(kNoPolygon);
    call.player.friend_expansion += kSlots;
    return {{"friend_size", mostFriends(call, call.player)}, {"polygons", polygons(call.player)}};
}

bool useItem(Call& call, const std::string& code, int count) {
    const auto row = call.rows.one("items", {{"item_code", code}});
    // The count is tested first, so pay does not see 0 or a negative number.
    if (count < 1 || !pay(call, code, count)) return false;
    // Items of another type are used up here without further effect.
    if (row.text("ability_type") == "heal_energy")
        call.player.stamina = std::min(energy(call) + count * row.number("ability_count"), kMostEnergy);
    return true;
}

// One item, several of a kind, or a list of both.
Json useItems(Call& call) {
    bool isUsed = true;
    if (call.asked["items"].list().empty()) {
        const int count = call.asked["item_count"].number();
        // A single item may come without a count and then counts as one; in a list the count must
        // be given.
        isUsed = useItem(call, call.asked["item_code"].string(), count > 0 ? count : 1);
    }
    for (const Json& item : call.asked["items"].list())
        isUsed = isUsed && useItem(call, item["item_code"].string(), item["count"].number());
    if (!isUsed) return call.refuse(kTooPoor);
    return {{"stamina", call.player.stamina}, {"items", items(call.player)}};
}

}  // namespace

void addShopAnswers(Answers& answers) {
    answers["shop/continue"] = continueBattle;
    answers["shop/heal_energy"] = healEnergy;
    answers["shop/expand_folder_size"] = expandFolder;
    answers["shop/expand_friend_size"] = expandFriends;
    answers["item/use"] = answers["item/use_multiple"] = useItems;
}

}  // namespace world

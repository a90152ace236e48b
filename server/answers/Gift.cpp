#include "server/Dates.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

constexpr int kNoSuchGift = -9999;

Json listGifts(Call& call) {
    Json gifts = Json::List();
    for (const auto& [number, gift] : call.player.gifts) {
        Json entry = record(gift.reward, "gift_");
        entry["player_gift_no"] = std::to_string(number);
        entry["title"] = gift.title;
        entry["stored_date"] = dateText(gift.stored_at);
        gifts.add(entry);
    }
    return gifts;
}

Json receiveGift(Call& call) {
    auto gift = call.player.gifts.find(std::atoi(call.asked["gift_no"].string().c_str()));
    if (gift == call.player.gifts.end()) return call.refuse(kNoSuchGift);
    Gains gains(call);
    gains.add(gift->second.reward);
    call.player.gifts.erase(gift);
    return gains.block();
}

}  // namespace

void addGiftAnswers(Answers& answers) {
    answers["giftbox/unreceived_list"] = listGifts;
    answers["giftbox/receive_gift"] = receiveGift;
}

}  // namespace world

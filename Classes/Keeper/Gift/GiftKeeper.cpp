#include "Classes/Keeper/Gift/GiftKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Player/My.h"

void GiftKeeper::getGifts() {
    auto done = [this](const Fields& answer) {
        My::gifts().clear();
        for (const Fields& record : answer.list()) {
            GiftModel* gift = GiftModel::create();
            gift->setGiftId(record.text("player_gift_no"));
            gift->setTitle(record.text("title"));
            My::gifts().pushBack(gift);
        }
        if (delegate) delegate->giftsChanged();
    };
    send("giftbox/unreceived_list", {}, done, [this](int code) { fail(code); });
}

void GiftKeeper::receive(GiftModel* gift) {
    auto done = [this, gift = RefPtr<GiftModel>(gift)](const Fields& answer) {
        applyRewards(answer);
        My::gifts().eraseObject(gift);
        if (delegate) delegate->giftsChanged();
    };
    send("giftbox/receive_gift", {{"gift_no", gift->getGiftId()}}, done, [this](int code) { fail(code); });
}

void GiftKeeper::fail(int code) {
    if (delegate) delegate->failed(code);
}

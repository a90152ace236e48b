#include "Classes/Keeper/Gift/GiftKeeper.h"

#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/Log.h"

namespace {

constexpr int kFolderIsFull = 2003;
constexpr int kMalformed = -3;

constexpr std::pair<GiftKeeper::GiftKind, const char*> kKinds[] = {
    {GiftKeeper::GiftKind::Item, "item"},
    {GiftKeeper::GiftKind::Unit, "unit"},
    {GiftKeeper::GiftKind::EnhanceAndCell, "enhance_and_cell"},
    {GiftKeeper::GiftKind::Awake, "awake"},
};

bool isFolderOverfull() {
    return static_cast<int>(My::folder().size()) > My::player()->getFolderSize();
}

bool needsRoom(GiftModel* gift) {
    UnitModel* unit = gift->getItem() ? gift->getItem()->getUnit() : nullptr;
    return unit && !unit->isEnhanceMaterial() && !unit->isAwakeMaterial();
}

void addGifts(const std::vector<Quorvane::Fields>& records, bool received) {
    for (const Quorvane::Fields& record : records) {
        GiftModel* gift = GiftModel::create();
        gift->setGiftId(record.text("player_gift_no"));
        gift->setItem(record.text("gift_type"), readRewardNumbers(record, "gift_"));
        if (!gift->getItem()) {
            engine::log(engine::LogPriority::warning, "answer", "nobody knows what gift %s is",
                        gift->getGiftId().c_str());
            continue;
        }
        gift->setTitle(record.text("title"));
        gift->setSummary(record.text("detail"));
        gift->setDescription(record.text("message"));
        gift->setReceipt(record.text("stored_date"));
        gift->setExpire(record.text("open_expire_date"));
        gift->setChecked(!record.flag("is_unread"));
        gift->setReceived(received);
        My::gifts().pushBack(gift);
    }
}

Vector<GiftModel*> receivedGifts() {
    Vector<GiftModel*> received;
    for (GiftModel* gift : My::gifts()) {
        if (gift->isReceived()) received.pushBack(gift);
    }
    return received;
}

}  // namespace

void GiftKeeper::getGifts() {
    auto done = [this](const Fields& answer) {
        My::gifts().clear();
        addGifts(answer.list(), false);
        if (delegate) delegate->successGetGifts();
    };
    ask("giftbox/unreceived_list", {}, done, failed(&Delegate::failGetGifts));
}

void GiftKeeper::getReceivedGifts(int page) {
    if (page == 1) {
        for (GiftModel* gift : receivedGifts()) My::gifts().eraseObject(gift);
    }
    auto done = [this, page](const Fields& answer) {
        const Fields pages = answer.part("pagination");
        const int current = pages.number("current_page");
        if (current < page) return failed(&Delegate::failGetReceivedGifts)(kMalformed);
        addGifts(answer.list("received_gifts"), true);
        if (current < pages.number("total_page_count")) return getReceivedGifts(current + 1);
        if (delegate) delegate->successGetReceivedGifts();
    };
    ask("giftbox/received_list", {{"page", page}}, done, failed(&Delegate::failGetReceivedGifts));
}

void GiftKeeper::check(GiftModel* gift) {
    auto tell = [this] {
        if (delegate) delegate->successCheck();
    };
    if (gift->isChecked()) return tell();
    auto done = [tell, gift = RefPtr<GiftModel>(gift)](const Fields&) {
        gift->setChecked(true);
        tell();
    };
    ask("giftbox/make_read", {{"gift_no", gift->getGiftId()}}, done, failed(&Delegate::failCheck));
}

void GiftKeeper::receive(GiftModel* gift) {
    if (needsRoom(gift) && isFolderOverfull()) return failed(&Delegate::failReceive)(kFolderIsFull);
    auto done = [this, gift = RefPtr<GiftModel>(gift)](const Fields& answer) {
        const Rewards rewards = applyRewards(answer);
        receivedUnits = rewards.units;
        WeaponModel* weapon = gift->getItem() ? gift->getItem()->getWeapon() : nullptr;
        if (weapon && !rewards.weapons.empty())
            weapon->setUnitWeaponId(rewards.weapons[0]->getUnitWeaponId());
        gift->setReceived(true);
        if (delegate) delegate->successReceive();
    };
    send("giftbox/receive_gift", {{"gift_no", gift->getGiftId()}}, done, failed(&Delegate::failReceive));
}

void GiftKeeper::collectivelyReceive(const CollectivelyReceiveFilterInfo& filter) {
    engine::ValueMap kinds;
    bool onlyUnits = true;
    for (const auto& [kind, name] : kKinds) {
        const auto found = filter.receiveGiftTypes.find(kind);
        const bool isChosen = found != filter.receiveGiftTypes.end() && found->second;
        kinds[name] = isChosen ? 1 : 0;
        if (isChosen != (kind == GiftKind::Unit)) onlyUnits = false;
    }
    if (onlyUnits && isFolderOverfull()) return failed(&Delegate::failCollectivelyReceive)(kFolderIsFull);
    auto done = [this](const Fields& answer) {
        applyCollectiveReceipt(answer);
        if (delegate) delegate->successCollectivelyReceive();
    };
    auto refused = [this](int code) {
        successCount = failCount = 0;
        takenGifts.clear();
        allReceived.clear();
        folderLimit = false;
        if (delegate) delegate->failCollectivelyReceive(code);
    };
    send("giftbox/receive_gifts_collectively", {{"receive_gift_types", kinds}}, done, refused);
}

void GiftKeeper::applyCollectiveReceipt(const Fields& answer) {
    Quorvane::Transaction writes;
    if (answer.has("bits")) My::player()->setBit(answer.number("bits"));
    std::set<std::string> numbers;
    for (const Fields& number : answer.list("success_gift_no")) numbers.insert(number.text());
    takenGifts.clear();
    for (GiftModel* gift : My::gifts()) {
        if (numbers.count(gift->getGiftId()) == 0) continue;
        gift->setReceived(true);
        takenGifts.pushBack(gift);
    }
    successCount = static_cast<int>(answer.list("success_gift_no").size());
    receivedUnits = applyRewards(answer.part("success_gifts")).units;
    failCount = 0;
    allReceived.clear();
    const Fields left = answer.part("fail_gift_no");
    for (const auto& [kind, name] : kKinds) {
        if (!left.has(name)) allReceived.insert(kind);
        failCount += static_cast<int>(left.list(name).size());
    }
    folderLimit = answer.number("is_folder_limit") == 1;
    writes.commit();
}

void GiftKeeper::remove(GiftModel* gift) {
    remove(Vector<GiftModel*>{gift});
}

void GiftKeeper::removeReceived() {
    const Vector<GiftModel*> gifts = receivedGifts();
    if (!gifts.empty()) return remove(gifts);
    if (delegate) delegate->successRemove();
}

void GiftKeeper::remove(const Vector<GiftModel*>& gifts) {
    engine::ValueVector numbers;
    for (GiftModel* gift : gifts) numbers.push_back(gift->getGiftId());
    auto done = [this, gifts](const Fields&) {
        for (GiftModel* gift : gifts) My::gifts().eraseObject(gift);
        if (delegate) delegate->successRemove();
    };
    send("giftbox/remove", {{"gifts", numbers}}, done, failed(&Delegate::failRemove));
}

GiftKeeper::Failed GiftKeeper::failed(Failure failure) {
    return [this, failure](int code) {
        if (Delegate* screen = delegate) (screen->*failure)(code);
    };
}

#include "Classes/Keeper/Shop/ShopKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "platform/engine/base/Make.h"

#include <limits>

using Quorvane::AppsFlyerWrapper;

namespace {

constexpr int kNoPolygonForEnergy = 5001, kNoPolygon = 5002, kLimitReached = 5003, kItemMissing = 9905;

void reportSpending(const char* purpose) {
    AppsFlyerWrapper::addTrackValueInt("af_price", 1);
    AppsFlyerWrapper::addTrackValueStr("af_content_type", "");
    AppsFlyerWrapper::addTrackValueStr("af_content_id", purpose);
    AppsFlyerWrapper::sendTrackingWithName("af_spent_credits");
}

int canExpand(int size, const char* limit) {
    const int most =
        Quorvane::MyBase::application()->getConstantAsInt(limit, std::numeric_limits<int>::max());
    if (size >= most) return kLimitReached;
    return My::player()->getPolygon() <= 0 ? kNoPolygon : 0;
}

bool owns(const std::string& code, long long count) {
    const ItemModel* item = My::itemOf(code);
    return (item ? item->getCount() : 0) >= count;
}

}  // namespace

ShopKeeper* ShopKeeper::create() {
    return engine::pooled(RefPtr<ShopKeeper>::adopt(new ShopKeeper));
}

void ShopKeeper::init() {
    if (delegate) delegate->showOnInit();
}

// ---- What can be offered ----

int ShopKeeper::canCharge() {
    return My::player()->getPolygon() <= 0 ? kNoPolygonForEnergy : 0;
}

int ShopKeeper::canExpandFolder() {
    return canExpand(My::player()->getFolderSize(), "FOLDER_SIZE_MAX");
}

int ShopKeeper::canExpandFriendSlot() {
    return canExpand(My::player()->getFriendExpandedSize(), "FRIEND_EXPANDED_SIZE_MAX");
}

// ---- For the paid currency ----

void ShopKeeper::buy(const std::string& path, ValueMap parameters, const char* purpose,
                     const std::function<void(const Fields&)>& take, Heard heard, Refused refused) {
    auto done = [=](const Fields& answer) {
        if (take) take(answer);
        applyRewards(answer);
        if (delegate) (delegate->*heard)();
        reportSpending(purpose);
    };
    send(path, std::move(parameters), done, [this, refused](int code) {
        if (delegate) (delegate->*refused)(code);
    });
}

void ShopKeeper::heal(ValueMap parameters) {
    auto take = [](const Fields& answer) { My::player()->setEnergy(answer.number("energy")); };
    buy("shop/heal_energy", std::move(parameters), "stamina", take, &Delegate::chargeSucceeded,
        &Delegate::chargeFailed);
}

void ShopKeeper::charge() {
    heal({});
}

void ShopKeeper::charge(int questId, int stageId) {
    heal({{"quest_id", questId}, {"stage_id", stageId}});
}

void ShopKeeper::expandFolder(int polygons) {
    auto take = [](const Fields& answer) { My::player()->setFolderSize(answer.number("folder_size")); };
    buy("shop/expand_folder_size", {{"use_count", polygons}}, "folder", take,
        &Delegate::expandFolderSucceeded, &Delegate::expandFolderFailed);
}

// The answer has all slots, the record those that were bought.
void ShopKeeper::expandFriendSlot() {
    auto take = [](const Fields& answer) {
        My::player()->setFriendExpandedSize(answer.number("friend_size") - My::player()->getFriendSize());
    };
    buy("shop/expand_friend_size", {}, "friend", take, &Delegate::expandFriendSlotSucceeded,
        &Delegate::expandFriendSlotFailed);
}

void ShopKeeper::doContinue(int questId, int stageId, int floorId, const ValueVector& helpers) {
    buy("shop/continue",
        {{"quest_id", questId}, {"stage_id", stageId}, {"floor_id", floorId}, {"helpers", helpers}},
        "continue", nullptr, &Delegate::continueSucceeded, &Delegate::continueFailed);
}

// ---- For items ----

void ShopKeeper::useItems(const std::string& path, ValueMap parameters) {
    auto done = [this](const Fields& answer) {
        My::player()->setEnergy(answer.number("stamina"));
        if (answer.has("items")) replaceItems(answer.part("items"));
        if (delegate) delegate->chargeSucceeded();
    };
    send(path, std::move(parameters), done, [this](int code) {
        if (delegate) delegate->chargeFailed(code);
    });
}

void ShopKeeper::chargeByItem(const std::string& code) {
    if (owns(code, 1)) return useItems("item/use", {{"item_code", code}});
    if (delegate) delegate->chargeFailed(kItemMissing);
}

void ShopKeeper::chargeByItemMultiple(const std::string& code, int count) {
    if (owns(code, std::max(count, 1)))
        return useItems("item/use_multiple", {{"item_code", code}, {"item_count", count}});
    if (delegate) delegate->chargeFailed(kItemMissing);
}

void ShopKeeper::chargeByItem(const ValueVector& items) {
    for (const Value& entry : items) {
        const Fields item(entry);
        if (owns(item.text("item_code"), item.number("count"))) continue;
        if (delegate) delegate->chargeFailed(kItemMissing);
        return;
    }
    useItems("item/use_multiple", {{"items", items}});
}

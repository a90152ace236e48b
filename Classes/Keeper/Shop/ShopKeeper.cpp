/*
 * Sends the player's shop purchases to the server and writes what comes back into the player's
 * record. Each one gives request a path, parameters and a pair of private handlers, of which the
 * answer calls one. A success handler first sets the value that was bought, if there is one, then
 * bought applies the rewards, tells the delegate and reports the spending. Energy from items goes
 * another way: ownership is checked on the device before sending, and no spending is reported.
 */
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

// The limit is checked before the currency. With a limit of 200, size 200 gives 5003 even without
// polygons; size 199 gives 5002 with 0 polygons and 0 with one. The fallback is the largest int,
// which leaves the size practically unlimited.
int canExpand(int size, const char* limit) {
    const int most =
        Quorvane::MyBase::application()->getConstantAsInt(limit, std::numeric_limits<int>::max());
    if (size >= most) return kLimitReached;
    return My::player()->getPolygon() <= 0 ? kNoPolygon : 0;
}

// An item without a model counts as 0, so a count of 0 or less is met even by an item that the
// player lacks.
bool owns(const std::string& code, long long count) {
    const ItemModel* item = My::itemOf(code);
    return (item ? item->getCount() : 0) >= count;
}

}  // namespace

ShopKeeper* ShopKeeper::create() {
    return engine::pooled(RefPtr<ShopKeeper>::adopt(new ShopKeeper));
}

// The screen hears this only if setDelegate came first.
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

// ---- The way to the server ----

void ShopKeeper::request(const std::string& path, ValueMap parameters, Success success, Failure fail) {
    send(
        path, std::move(parameters), [this, success](const Fields& answer) { (this->*success)(answer); },
        [this, fail](int code) { (this->*fail)(code); });
}

void ShopKeeper::bought(const Fields& answer, const char* purpose, void (Delegate::*heard)()) {
    applyRewards(answer);
    if (delegate) (delegate->*heard)();
    reportSpending(purpose);
}

void ShopKeeper::tell(void (Delegate::*refused)(int), int code) {
    if (delegate) (delegate->*refused)(code);
}

// ---- For the paid currency ----

void ShopKeeper::charge() {
    request("shop/heal_energy", {}, &ShopKeeper::successCharge, &ShopKeeper::failCharge);
}

void ShopKeeper::charge(int questId, int stageId) {
    request("shop/heal_energy", {{"quest_id", questId}, {"stage_id", stageId}}, &ShopKeeper::successCharge,
            &ShopKeeper::failCharge);
}

void ShopKeeper::successCharge(const Fields& answer) {
    // The answer carries the new total, so it replaces the old energy and is not added to it.
    My::player()->setEnergy(answer.number("energy"));
    bought(answer, "stamina", &Delegate::chargeSucceeded);
}

void ShopKeeper::expandFolder(int polygons) {
    request("shop/expand_folder_size", {{"use_count", polygons}}, &ShopKeeper::successExpandFolder,
            &ShopKeeper::failExpandFolder);
}

void ShopKeeper::successExpandFolder(const Fields& answer) {
    My::player()->setFolderSize(answer.number("folder_size"));
    bought(answer, "folder", &Delegate::expandFolderSucceeded);
}

void ShopKeeper::expandFriendSlot() {
    request("shop/expand_friend_size", {}, &ShopKeeper::successExpandFriendSlot,
            &ShopKeeper::failExpandFriendSlot);
}

// The answer has all slots, the record those that were bought.
void ShopKeeper::successExpandFriendSlot(const Fields& answer) {
    // With 55 slots in the answer and 50 from getFriendSize, 5 are recorded.
    My::player()->setFriendExpandedSize(answer.number("friend_size") - My::player()->getFriendSize());
    bought(answer, "friend", &Delegate::expandFriendSlotSucceeded);
}

void ShopKeeper::doContinue(int questId, int stageId, int floorId, const ValueVector& helpers) {
    request("shop/continue",
            {{"quest_id", questId}, {"stage_id", stageId}, {"floor_id", floorId}, {"helpers", helpers}},
            &ShopKeeper::successContinue, &ShopKeeper::failContinue);
}

void ShopKeeper::successContinue(const Fields& answer) {
    bought(answer, "continue", &Delegate::continueSucceeded);
}

// ---- For items ----

void ShopKeeper::chargeByItem(const std::string& code) {
    // The refusal comes inside this call, through the same handler as the server's codes, and
    // nothing is sent.
    if (!owns(code, 1)) return failChargeByItem(kItemMissing);
    request("item/use", {{"item_code", code}}, &ShopKeeper::successChargeByItem,
            &ShopKeeper::failChargeByItem);
}

void ShopKeeper::chargeByItemMultiple(const std::string& code, int count) {
    // owns would accept 0 of an item that the player lacks, so at least one is asked for.
    if (!owns(code, std::max(count, 1))) return failChargeByItem(kItemMissing);
    request("item/use_multiple", {{"item_code", code}, {"item_count", count}},
            &ShopKeeper::successChargeByItem, &ShopKeeper::failChargeByItem);
}

void ShopKeeper::chargeByItem(const ValueVector& items) {
    // The entries are checked before anything is sent: one that falls short refuses the whole
    // list.
    for (const Value& entry : items) {
        const Fields item(entry);
        if (!owns(item.text("item_code"), item.number("count"))) return failChargeByItem(kItemMissing);
    }
    request("item/use_multiple", {{"items", items}}, &ShopKeeper::successChargeByItem,
            &ShopKeeper::failChargeByItem);
}

void ShopKeeper::successChargeByItem(const Fields& answer) {
    // Item answers call the total "stamina", where the answer to shop/heal_energy calls it
    // "energy".
    My::player()->setEnergy(answer.number("stamina"));
    if (answer.has("items")) replaceItems(answer.part("items"));
    if (delegate) delegate->chargeSucceeded();
}

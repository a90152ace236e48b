#include "Classes/Keeper/Shop/PurchaseWrapper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/Keeper/Shop/PurchaseStore.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace Quorvane::Internal {

namespace {

constexpr const char* kRecord = "INCOMPLETED_PURCHASE";  // and the product's id
constexpr int kNoAnswer = -1, kLate = -3, kAlreadyCounted = -9000, kCantStore = -9999;

// Beside the product a record tells when the payment began, how it has gone, and how likely it is that an
// earlier one was made.
constexpr const char *kBegan = "payment_began", *kIsLate = "payment_late",
                     *kIsCancelled = "payment_cancelled", *kHasFailed = "payment_failed",
                     *kEarlier = "payment_earlier";
constexpr int kLongestDays = 14;

IPurchaseWrapper*& installed() {
    static IPurchaseWrapper* wrapper = nullptr;
    return wrapper;
}

PurchaseWrapper* ownWrapper() {
    static const auto own = engine::RefPtr<PurchaseWrapper>::adopt(new PurchaseWrapper);
    return own;
}

// Whoever has paid never reads that nothing was bought.
std::string messageAfterPayment(int code) {
    return Localized::textOf("PurchaseView",
                             code == kAlreadyCounted ? "ALREADY_COUNTED" : "PENDING_PURCHASE");
}

engine::ValueMap mapOf(const std::string& productId) {
    const TemporaryStoreModel* record = TemporaryStoreModel::create(kRecord + productId);
    return record ? record->getValueAsMap() : engine::ValueMap();
}

engine::RefPtr<PurchaseModel> recordOf(const std::string& productId) {
    const engine::ValueMap record = mapOf(productId);
    return record.empty() ? nullptr : PurchaseModel::createFromValueMap(record);
}

bool writeRecord(const std::string& productId, const engine::ValueMap& map) {
    TemporaryStoreModel* record = TemporaryStoreModel::create();
    record->setKey(kRecord + productId);
    record->setValueFromMap(map);
    return record->save();
}

void noteInRecord(const std::string& productId, const engine::ValueMap& news) {
    engine::ValueMap record = mapOf(productId);
    if (record.empty()) return;
    for (const auto& [name, value] : news) record[name] = value;
    writeRecord(productId, record);
}

bool has(const engine::ValueMap& record, const char* mark) {
    return engine::lookup(record, mark).asBool();
}

bool isRecent(const engine::ValueMap& record) {
    const std::string began = engine::lookup(record, kBegan).asString();
    return !began.empty() && DateTime::fromString(began).addDays(kLongestDays) > DateTime::now(true);
}

// The store takes none of the product meanwhile. One that never comes closes it to nobody for good.
bool isOnItsWay(const engine::ValueMap& record) {
    return has(record, kIsLate) && isRecent(record);
}

// How likely it is that the player has paid: hardly, when the store has told of a failure; well possible, as
// long as nobody has heard how it ended.
enum Payment { NotMade, Doubtful, Possible };
Payment paymentOf(const engine::ValueMap& record) {
    if (has(record, kIsLate)) return Possible;
    if (!isRecent(record) || has(record, kIsCancelled)) return NotMade;
    return has(record, kHasFailed) ? Doubtful : Possible;
}

// An end says nothing of an earlier payment.
void noteEnd(const std::string& productId, Payment payment) {
    const int earlier = engine::lookup(mapOf(productId), kEarlier).asInt();
    if (earlier == Possible) return;
    noteInRecord(productId, {{earlier == Doubtful || payment == Doubtful ? kHasFailed : kIsCancelled, true}});
}

// The players of a device share its store. What is unfinished there belongs to whoever has most likely paid,
// among equals to the last: the newest record is the last one's. Records end in "@" and their player's
// number. Without a product: of whatever was tried last.
struct Buyer {
    bool isMe = true, waits = false;
};
Buyer buyerOf(const std::string& productId) {
    const std::string record = kRecord + productId;
    const auto tries = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT key, value FROM temporary_store WHERE key = ? OR key GLOB ? ORDER BY rowid DESC",
        {record, record + (productId.empty() ? "*@*" : "@*")});
    if (tries.empty()) return {};
    const auto mapIn = [](const SQLiteManager::Row& row) { return CCJSONConverter::dictionaryFrom(row[1]); };
    const auto buyer = std::max_element(tries.begin(), tries.end(), [&mapIn](const auto& a, const auto& b) {
        return paymentOf(mapIn(a)) < paymentOf(mapIn(b));
    });
    const std::string& key = buyer->front();
    const std::size_t player = key.rfind('@');
    return {player == std::string::npos || key.substr(player + 1) == std::to_string(My::player()->getId()),
            isOnItsWay(mapIn(*buyer))};
}

bool isAnothers(const std::string& productId) {
    return !buyerOf(productId).isMe;
}

bool contains(const std::vector<std::string>& ids, const std::string& id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

// The month in "2026-12-24 …"
std::string monthOf(const std::string& date) {
    const std::size_t first = date.find('-');
    return first == std::string::npos ? "" : date.substr(first + 1, date.find('-', first + 1) - first - 1);
}

}  // namespace

IPurchaseWrapper* PurchaseWrapper::getInstance() {
    return installed() ? installed() : ownWrapper();
}

void PurchaseWrapper::setInstance(IPurchaseWrapper* wrapper) {
    installed() = wrapper;
}

void PurchaseWrapper::forgetWaiting() {
    ownWrapper()->waiting.clear();
    ownWrapper()->running = nullptr;
    ownWrapper()->overdue = 0;
    ownWrapper()->wasSilent = false;
}

// ---- One after another ----

void PurchaseWrapper::add(Operation operation) {
    waiting.push_back(std::make_shared<Operation>(std::move(operation)));
    startNext();
}

void PurchaseWrapper::startNext() {
    if (running) return;
    if (waiting.empty()) {
        wasSilent = false;
        return;
    }
    const Current next = running = waiting.front();
    waiting.pop_front();
    next->start();
}

void PurchaseWrapper::succeed(Current operation) {
    if (!operation || operation != running) return;
    running = nullptr;
    if (operation->done) operation->done();
    startNext();
}

void PurchaseWrapper::fail(Current operation, int code, const std::string& message) {
    if (!operation || operation != running) return;
    running = nullptr;
    if (operation->failed) operation->failed(code, message);
    startNext();
}

// Only a payment takes as long as it takes: the player is in the store's own window, and the game rests. Who
// enters the store asks three times: after one silence the others soon end. The next visit has all its time.
void PurchaseWrapper::turnToStore(Awaited answer) {
    const float patienceSeconds = wasSilent && overdue > 0 ? 3 : 20;
    const Current self = running;
    self->awaited = answer;
    if (self->isPayment()) return;
    auto* scheduler = engine::Director::getInstance()->getScheduler();
    auto giveUp = [this, self, answer](float) {
        if (self != running || self->awaited != answer) return;
        ++overdue;
        wasSilent = true;
        fail(self, kNoAnswer, Localized::textOf(kNoAnswer));
    };
    scheduler->schedule(this, "patience", giveUp, patienceSeconds * scheduler->getTimeScale(), 0, 0);
}

PurchaseWrapper::Current PurchaseWrapper::awaiting(Awaited answer) const {
    return running && running->awaited == answer ? running : nullptr;
}

// ---- What is sold ----

PurchaseModel* PurchaseWrapper::getProduct(const std::string& id) const {
    const auto found = std::find_if(products.begin(), products.end(),
                                    [&id](const PurchaseModel* product) { return product->getId() == id; });
    return found == products.end() ? nullptr : *found;
}

void PurchaseWrapper::prepareProducts(ProductType type, Done done, Failed failed) {
    Operation inquiry;
    inquiry.done = std::move(done);
    inquiry.failed = std::move(failed);
    inquiry.start = [this, type] {
        const Current self = running;
        ask(
            "shop/purchase/list_products", {{"country_code", DeviceWrapper::getSimCountry()}},
            [=](const Fields& answer) {
                if (self != running) return;
                readProducts(answer, type);
                readPaylogins(answer);
                std::vector<std::string> ids;
                for (const Fields& record : answer.list("list")) ids.push_back(record.text("product_id"));
                turnToStore(Awaited::Products);
                PurchaseStore::requestProducts(this, ids);
            },
            [=](int code) { fail(self, code, Localized::textOf(code)); });
    };
    add(std::move(inquiry));
}

void PurchaseWrapper::readProducts(const Fields& answer, ProductType type) {
    const bool isThisMonth =
        monthOf(answer.text("purchase_amount_lastmodified_at")) == monthOf(DateTime::now(true).toString());
    My::player()->setPurchaseAmount(isThisMonth ? answer.number("purchase_amount") : 0);
    products.clear();
    for (const Fields& record : answer.list("list")) {
        PurchaseModel* product = toPurchaseModel(record);
        const bool isDaily = product->getLimitType() == PurchaseModel::LimitType::PurchaseBonus;
        if (isDaily == (type == ProductType::PayLogin)) products.pushBack(product);
    }
}

void PurchaseWrapper::readPaylogins(const Fields& answer) {
    if (!answer.isList("purchase_bonuses")) return;
    paylogins.clear();
    for (const Fields& record : answer.list("purchase_bonuses")) {
        if (record.text("product_id").empty()) continue;
        PayloginData data;
        data.productId = record.text("product_id");
        data.remainingDays = record.number("remaining_days");
        const auto read = [&record](const char* day, std::string& image, int& value) {
            const std::vector<Fields> gifts = record.list(day);
            if (gifts.empty()) return;
            image = gifts.front().text("image_filename");
            value = gifts.front().number("gift_value");
        };
        read("today", data.todayImage, data.todayGiftValue);
        read("tomorrow", data.tomorrowImage, data.tomorrowGiftValue);
        paylogins.push_back(data);
    }
}

// Those that the store doesn't have stay without a price.
void PurchaseWrapper::successRequestProducts(const std::vector<StoreDetails>& details) {
    for (const StoreDetails& known : details) {
        PurchaseModel* product = getProduct(known.id);
        if (!product) continue;
        product->setNameInStore(known.name);
        product->setDescriptionInStore(known.description);
        product->setPriceInStore(known.price);
        product->setDisplayPrice(known.displayPrice);
        product->setCurrency(known.currency);
    }
    const Current asking = awaiting(Awaited::Products);
    if (asking) overdue = 0;  // it answers in turn
    succeed(asking);
}

// ---- A purchase ----

void PurchaseWrapper::confirmProduct(const std::string& id, const std::string& ageCategory,
                                     const std::string& currency, int price, Done done, Failed failed) {
    Operation question;
    question.done = std::move(done);
    question.failed = std::move(failed);
    question.start = [=] {
        const Current self = running;
        ask(
            "shop/purchase/validate_product",
            {{"product_id", id}, {"age_category", ageCategory}, {"currency", currency}, {"price", price}},
            [=](const Fields&) { succeed(self); },
            [=](int code) { fail(self, code, Localized::textOf(code)); });
    };
    add(std::move(question));
}

void PurchaseWrapper::purchase(PurchaseModel* product, Done done, Failed failed, Done cancelled) {
    Operation payment;
    payment.done = std::move(done);
    payment.failed = std::move(failed);
    payment.cancelled = std::move(cancelled);
    payment.productId = product->getId();
    payment.start = [this, product = engine::RefPtr<PurchaseModel>(product)] {
        const Buyer buyer = buyerOf(product->getId());
        if (buyer.isMe) return pay(*product);
        const auto refuse = [this] {
            fail(running, kLate, Localized::textOf("PurchaseView", "ANOTHERS_PURCHASE"));
        };
        if (buyer.waits) return refuse();
        // The store takes no second payment, and would hand over what the other one has paid for.
        running->listed = [this, product, refuse](const std::vector<std::string>& unfinished) {
            contains(unfinished, product->getId()) ? refuse() : pay(*product);
        };
        turnToStore(Awaited::Unfinished);
        PurchaseStore::requestIncompletePurchases(this);
    };
    add(std::move(payment));
}

// Without a record nobody would know whose the goods are.
void PurchaseWrapper::pay(const PurchaseModel& product) {
    engine::ValueMap record = product.toValueMap();
    const engine::ValueMap former = mapOf(product.getId());
    const bool isLate = has(former, kIsLate);  // an earlier one, and may still come
    record[kIsLate] = isLate;
    record[kEarlier] = static_cast<int>(paymentOf(former));
    record[kBegan] = isLate ? engine::lookup(former, kBegan) : engine::Value(DateTime::now(true).toString());
    if (!writeRecord(product.getId(), record))
        return fail(running, kCantStore, Localized::textOf("PurchaseView", "CANT_STORE"));
    overdue = 0;  // or its own failure would be taken for another's, and nothing else ends it
    turnToStore(Awaited::Receipt);
    PurchaseStore::purchaseProduct(this, product.getId());
}

void PurchaseWrapper::successCallback() {
    succeed(awaiting(Awaited::Receipt));
}

void PurchaseWrapper::failCallback(int code) {
    if (overdue > 0) {
        --overdue;
        return;
    }
    const Current operation = running;
    if (!operation || operation->awaited == Awaited::Server) return;
    if (code == kLate)
        noteInRecord(operation->productId, {{kIsLate, true}, {kBegan, DateTime::now(true).toString()}});
    else if (operation->isPayment())
        noteEnd(operation->productId, Doubtful);
    fail(operation, code, code == kLate ? messageAfterPayment(code) : Localized::textOf(code));
}

void PurchaseWrapper::cancelCallback() {
    const Current operation = awaiting(Awaited::Receipt);
    if (!operation || !operation->isPayment()) return;
    noteEnd(operation->productId, NotMade);
    running = nullptr;
    operation->cancelled();
    startNext();
}

// ---- The goods for a receipt ----

void PurchaseWrapper::verifyReceipt(const std::string& productId, const std::string& signature,
                                    const std::string& purchaseData) {
    supply("shop/purchase/supply_polygon_goog", {{"purchase_data", purchaseData}, {"signature", signature}},
           productId);
}

void PurchaseWrapper::verifyReceipt(const std::string& userId, const std::string& receiptId) {
    const Current operation = awaiting(Awaited::Receipt);
    supply("shop/purchase/supply_polygon_amzn", {{"receipt_id", receiptId}, {"amazon_user_id", userId}},
           operation ? operation->productId : "");
}

// Who has asked for this product hears how it ends. The store may also hand over one that nobody waits for.
// It offers again what isn't taken.
void PurchaseWrapper::supply(const std::string& path, engine::ValueMap receipt,
                             const std::string& productId) {
    const Current operation = awaiting(Awaited::Receipt);
    const Current self =
        operation && !productId.empty() && operation->productId == productId ? operation : nullptr;
    if (isAnothers(productId))
        return fail(self, kLate, Localized::textOf("PurchaseView", "ANOTHERS_PURCHASE"));
    if (self) self->awaited = Awaited::Server;
    const engine::RefPtr<PurchaseModel> product = recordOf(productId);
    receipt["currency"] = product ? product->getCurrency() : "XXX";
    receipt["price"] = product ? product->getPriceInStore() : 0.0f;
    const int payer = My::player()->getId();
    ask(
        path, receipt,
        [=](const Fields& answer) {
            // The server knows whose it is; here somebody else plays by now.
            if (My::player()->getId() != payer)
                return PurchaseStore::notifyFulfillment(answer.text("receipt_id"));
            supplied(answer, productId);
            succeed(self);
        },
        [=](int code) {
            if (code == kAlreadyCounted && My::player()->getId() == payer) finish("", productId);
            fail(self, code, messageAfterPayment(code));
        });
}

void PurchaseWrapper::supplied(const Fields& answer, const std::string& productId) {
    {
        Transaction writes;
        if (answer.isMap("polygons")) {
            engine::ValueMap balances;
            balances["polygons"] = answer.raw("polygons");
            applyRewards(Fields(engine::Value(balances)));
        }
        replaceItems(answer.part("items"));
        writes.commit();
    }
    if (const engine::RefPtr<PurchaseModel> product = recordOf(productId)) {
        product->setOrderId(answer.text("order_id"));
        PurchaseKeeper::onPurchased(product);
    }
    finish(answer.text("receipt_id"), productId);
}

void PurchaseWrapper::finish(const std::string& receiptId, const std::string& productId) {
    PurchaseStore::notifyFulfillment(receiptId);
    TemporaryStoreModel::deleteFromDB(kRecord + productId);
    incomplete.erase(std::remove(incomplete.begin(), incomplete.end(), productId), incomplete.end());
}

// ---- What was paid, but never arrived ----

bool PurchaseWrapper::hasRecords() {
    return !SQLiteManager::getInstance()
                ->getValuesForKeys(
                    "SELECT 1 FROM temporary_store WHERE key GLOB ? AND "
                    "(key GLOB ? OR key NOT GLOB '*@*') LIMIT 1",
                    {std::string(kRecord) + "*", "*@" + std::to_string(My::player()->getId())})
                .empty();
}

void PurchaseWrapper::requestIncompletePurchases(Done done, Failed failed) {
    Operation inquiry;
    inquiry.done = std::move(done);
    inquiry.failed = std::move(failed);
    inquiry.start = [this] {
        turnToStore(Awaited::Unfinished);
        PurchaseStore::requestIncompletePurchases(this);
    };
    add(std::move(inquiry));
}

void PurchaseWrapper::successRequestIncompletePurchases(const std::vector<std::string>& ids) {
    incomplete.clear();
    std::remove_copy_if(ids.begin(), ids.end(), std::back_inserter(incomplete), isAnothers);
    const Current asking = awaiting(Awaited::Unfinished);
    if (asking) overdue = 0;
    if (asking && asking->listed) return std::exchange(asking->listed, nullptr)(ids);
    succeed(asking);
}

void PurchaseWrapper::restorePurchase(const std::string& id, Done done, Failed failed) {
    Operation restore;
    restore.done = std::move(done);
    restore.failed = std::move(failed);
    restore.productId = id;
    restore.start = [this, id] {
        if (!contains(incomplete, id)) return succeed(running);  // it has come meanwhile
        turnToStore(Awaited::Receipt);
        PurchaseStore::restorePurchase(this, id);
    };
    add(std::move(restore));
}

}  // namespace Quorvane::Internal

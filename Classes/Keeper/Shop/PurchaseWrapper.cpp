#include "Classes/Keeper/Shop/PurchaseWrapper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/Keeper/Shop/PurchaseStore.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/RefPtr.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace Quorvane::Internal {

namespace {

constexpr const char* kRecord = "INCOMPLETED_PURCHASE";  // and the product's id
constexpr int kLate = -3, kAlreadyCounted = -9000;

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

engine::RefPtr<PurchaseModel> recordOf(const std::string& productId) {
    const TemporaryStoreModel* record = TemporaryStoreModel::create(kRecord + productId);
    return record ? PurchaseModel::createFromValueMap(record->getValueAsMap()) : nullptr;
}

// The players of a device share its store. What is unfinished there belongs to whoever has tried last to buy
// it: his record is the newest. Records end in "@" and their player's number.
bool isAnothers(const std::string& productId) {
    const std::string record = kRecord + productId;
    const auto newest = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT key FROM temporary_store WHERE key = ? OR key GLOB ? ORDER BY rowid DESC LIMIT 1",
        {record, record + "@*"});
    if (newest.empty()) return false;
    return newest[0][0] != record && newest[0][0] != record + "@" + std::to_string(My::player()->getId());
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

void PurchaseWrapper::forgetForTest() {
    ownWrapper()->waiting.clear();
    ownWrapper()->running = nullptr;
}

// ---- One after another ----

void PurchaseWrapper::add(Operation operation) {
    waiting.push_back(std::make_shared<Operation>(std::move(operation)));
    startNext();
}

void PurchaseWrapper::startNext() {
    if (running || waiting.empty()) return;
    running = waiting.front();
    waiting.pop_front();
    running->start();
}

void PurchaseWrapper::succeed(const Current& operation) {
    if (!operation || operation != running) return;
    running = nullptr;
    if (operation->done) operation->done();
    startNext();
}

void PurchaseWrapper::fail(const Current& operation, int code, const std::string& message) {
    if (!operation || operation != running) return;
    running = nullptr;
    if (operation->failed) operation->failed(code, message);
    startNext();
}

PurchaseWrapper::Current PurchaseWrapper::atStore() const {
    return running && running->turn == Operation::Turn::Store ? running : nullptr;
}

void PurchaseWrapper::ask(const std::string& path, const engine::ValueMap& parameters,
                          const Answered& answered, const std::function<void(int)>& refused,
                          const Current& operation) {
    const auto isAnswered = std::make_shared<bool>(false);
    // Goes with the two functions. The title follows, and no screen is left that has asked for anything.
    const std::shared_ptr<void> dropped(nullptr, [this, isAnswered, operation](void*) {
        if (*isAnswered || !operation || operation != running) return;
        running = nullptr;
        waiting.clear();
    });
    KeeperBase::ask(
        path, parameters,
        [=](const Fields& answer) {
            *isAnswered = true;
            answered(answer);
            (void)dropped;
        },
        [=](int code) {
            *isAnswered = true;
            refused(code);
            (void)dropped;
        });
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
                readProducts(answer, type);
                readPaylogins(answer);
                std::vector<std::string> ids;
                for (const Fields& record : answer.list("list")) ids.push_back(record.text("product_id"));
                self->turn = Operation::Turn::Store;
                PurchaseStore::requestProducts(this, ids);
            },
            [=](int code) { fail(self, code, Localized::textOf(code)); }, self);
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
    succeed(atStore());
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
            [=](int code) { fail(self, code, Localized::textOf(code)); }, self);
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
        running->turn = Operation::Turn::Store;
        if (!isAnothers(product->getId())) return pay(*product);
        // The store takes no second payment, and would hand over what the other one has paid for.
        running->listed = [this, product](const std::vector<std::string>& unfinished) {
            const bool isPaid =
                std::find(unfinished.begin(), unfinished.end(), product->getId()) != unfinished.end();
            if (!isPaid) return pay(*product);
            fail(atStore(), kLate, Localized::textOf("PurchaseView", "ANOTHERS_PURCHASE"));
        };
        PurchaseStore::requestIncompletePurchases(this);
    };
    add(std::move(payment));
}

void PurchaseWrapper::pay(const PurchaseModel& product) {
    TemporaryStoreModel* record = TemporaryStoreModel::create();
    record->setKey(kRecord + product.getId());
    record->setValueFromMap(product.toValueMap());
    record->save();
    PurchaseStore::purchaseProduct(this, product.getId());
}

void PurchaseWrapper::successCallback() {
    succeed(atStore());
}

void PurchaseWrapper::failCallback(int code) {
    fail(atStore(), code, code == kLate ? messageAfterPayment(code) : Localized::textOf(code));
}

void PurchaseWrapper::cancelCallback() {
    const Current operation = atStore();
    if (!operation) return;
    running = nullptr;
    if (operation->cancelled) operation->cancelled();
    startNext();
}

// ---- The goods for a receipt ----

void PurchaseWrapper::verifyReceipt(const std::string& productId, const std::string& signature,
                                    const std::string& purchaseData) {
    supply("shop/purchase/supply_polygon_goog", {{"purchase_data", purchaseData}, {"signature", signature}},
           productId);
}

void PurchaseWrapper::verifyReceipt(const std::string& userId, const std::string& receiptId) {
    const Current operation = atStore();
    supply("shop/purchase/supply_polygon_amzn", {{"receipt_id", receiptId}, {"amazon_user_id", userId}},
           operation ? operation->productId : "");
}

// Who has asked for this product hears how it ends. The store may also hand over one that nobody waits for.
void PurchaseWrapper::supply(const std::string& path, engine::ValueMap receipt,
                             const std::string& productId) {
    const Current operation = atStore();
    const Current self =
        operation && !productId.empty() && operation->productId == productId ? operation : nullptr;
    if (!self && isAnothers(productId)) return;
    if (self) self->turn = Operation::Turn::Server;
    const engine::RefPtr<PurchaseModel> product = recordOf(productId);
    receipt["currency"] = product ? product->getCurrency() : "XXX";
    receipt["price"] = product ? product->getPriceInStore() : 0.0f;
    ask(
        path, receipt,
        [=](const Fields& answer) {
            supplied(answer, productId);
            succeed(self);
        },
        [=](int code) {
            if (code == kAlreadyCounted) finish("", productId);
            fail(self, code, messageAfterPayment(code));
        },
        self);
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
        running->turn = Operation::Turn::Store;
        PurchaseStore::requestIncompletePurchases(this);
    };
    add(std::move(inquiry));
}

void PurchaseWrapper::successRequestIncompletePurchases(const std::vector<std::string>& ids) {
    incomplete.clear();
    std::remove_copy_if(ids.begin(), ids.end(), std::back_inserter(incomplete), isAnothers);
    const Current asking = atStore();
    if (asking && asking->listed) return std::exchange(asking->listed, nullptr)(ids);
    succeed(asking);
}

void PurchaseWrapper::restorePurchase(const std::string& id, Done done, Failed failed) {
    Operation restore;
    restore.done = std::move(done);
    restore.failed = std::move(failed);
    restore.productId = id;
    restore.start = [this, id] {
        running->turn = Operation::Turn::Store;
        PurchaseStore::restorePurchase(this, id);
    };
    add(std::move(restore));
}

}  // namespace Quorvane::Internal

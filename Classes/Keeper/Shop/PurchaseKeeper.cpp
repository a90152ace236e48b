#include "Classes/Keeper/Shop/PurchaseKeeper.h"

#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/FacebookWrapper.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <utility>

using Quorvane::AppsFlyerWrapper;
using Quorvane::Localized;
using Quorvane::PurchaseModel;
using Quorvane::Internal::PurchaseWrapper;

namespace {

Quorvane::Internal::IPurchaseWrapper& bridge() {
    return *PurchaseWrapper::getInstance();
}

// Packs stay in sight when they are used up.
bool isOffered(const PurchaseModel* product) {
    return product->getType() == PurchaseModel::ProductType::Currency ? product->isAvailable()
                                                                      : product->isAvailableWithoutTimes();
}

bool removeProduct(PurchaseModel::List& products, const std::string& id) {
    for (PurchaseModel* product : products) {
        if (product->getId() != id) continue;
        products.eraseObject(product);
        return true;
    }
    return false;
}

PurchaseModel* rewardEntry() {
    PurchaseModel* entry = PurchaseModel::create();
    entry->setType(PurchaseModel::ProductType::Reward);
    entry->setNameInStore(Localized::textOf("PurchaseView", "REWARD_TITLE"));
    entry->setAdditionalQuantity(1);
    entry->setIcon("poly01");
    return entry;
}

const char* ageCategoryOf(const PlayerModel& player) {
    static constexpr const char* kCategories[] = {"none", "age15", "age16_19", "age20"};
    const int category = player.getAgeCategory();
    return kCategories[category > 0 && category < 4 ? category : 0];
}

// One after another, those that haven't come by themselves meanwhile.
struct Restoring {
    std::vector<std::string> ids;
    int code = 0;  // the first failure
    std::string message;
    std::function<void(const Restoring&)> done;
    bool hasArrived = false;  // something
};

void restoreNext(const std::shared_ptr<Restoring>& work) {
    while (!work->ids.empty()) {
        const std::string id = work->ids.front();
        work->ids.erase(work->ids.begin());
        const std::vector<std::string> left = bridge().getIncompletePurchases();
        if (std::find(left.begin(), left.end(), id) == left.end()) continue;
        return bridge().restorePurchase(
            id,
            [work] {
                work->hasArrived = true;
                restoreNext(work);
            },
            [work](int code, const std::string& message) {
                if (work->code == 0) {
                    work->code = code;
                    work->message = message;
                }
                restoreNext(work);
            });
    }
    work->done(*work);
}

void restoreAll(std::function<void(const Restoring&)> done) {
    restoreNext(
        std::make_shared<Restoring>(Restoring{bridge().getIncompletePurchases(), 0, "", std::move(done)}));
}

}  // namespace

PurchaseKeeper* PurchaseKeeper::create(bool) {
    return engine::make<PurchaseKeeper>();
}

std::function<void()> PurchaseKeeper::hear(Report report) {
    return [self = RefPtr<PurchaseKeeper>(this), report] {
        if (self->delegate) (self->delegate->*report)();
    };
}

std::function<void(int, const std::string&)> PurchaseKeeper::hear(Refusal refusal) {
    return [self = RefPtr<PurchaseKeeper>(this), refusal](int code, const std::string& message) {
        if (self->delegate) (self->delegate->*refusal)(code, message);
    };
}

// ---- What was paid, but never arrived ----

void PurchaseKeeper::initForRestore() {
    bridge().requestIncompletePurchases(hear(&Delegate::successInitForRestore),
                                        hear(&Delegate::failInitForRestore));
}

bool PurchaseKeeper::shouldRestore() {
    return !bridge().getIncompletePurchases().empty();
}

void PurchaseKeeper::restore() {
    restoreAll([done = hear(&Delegate::successRestore), failed = hear(&Delegate::failRestore)](
                   const Restoring& work) { work.code == 0 ? done() : failed(work.code, work.message); });
}

void PurchaseKeeper::finishOldPurchases(std::function<void()> arrived) {
    if (!PurchaseWrapper::hasRecords()) return;
    bridge().requestIncompletePurchases(
        [arrived = std::move(arrived)] {
            restoreAll([arrived](const Restoring& work) {
                if (work.hasArrived) arrived();
            });
        },
        nullptr);
}

// ---- What is sold ----

// The screen hears in a later frame: it may still be coming in.
void PurchaseKeeper::inquireProducts(ProductType wanted) {
    type = wanted;
    auto later = [](std::function<void()> report) {
        Quorvane::ThreadHelper::getInstance()->runInMainThread(report);
    };
    const RefPtr<PurchaseKeeper> self = this;
    bridge().prepareProducts(
        type, [=] { later([self] { self->takeProducts(); }); },
        [=, failed = hear(&Delegate::failInquireProducts)](int code, const std::string& message) {
            later([=] { failed(code, message); });
        });
}

void PurchaseKeeper::takeProducts() {
    products.clear();
    for (PurchaseModel* product : bridge().getProducts()) {
        if (product->getType() == type && isOffered(product)) products.pushBack(product);
    }
    if (const auto* daily = bridge().getPaylogin()) remainDay = daily->remainingDays;
    // The list of daily packs has no row for it.
    if (type != ProductType::PayLogin && Quorvane::MyBase::application()->isRewardEnabled())
        products.pushBack(rewardEntry());
    if (delegate) delegate->successInquireProducts();
}

// ---- Buying ----

void PurchaseKeeper::purchase(PurchaseModel* product) {
    if (product->getType() == ProductType::Reward) {
        if (delegate) delegate->cancelPurchase();
        return;
    }
    const RefPtr<PurchaseKeeper> self = this;
    const RefPtr<PurchaseModel> wanted = product;
    bridge().confirmProduct(
        product->getId(), ageCategoryOf(*My::player()), product->getCurrency(),
        static_cast<int>(product->getPriceInStore()), [=] { self->pay(wanted); },
        hear(&Delegate::failPurchase));
}

void PurchaseKeeper::pay(const RefPtr<PurchaseModel>& product) {
    constexpr int kCancelled = -2;
    const RefPtr<PurchaseKeeper> self = this;
    const auto failed = hear(&Delegate::failPurchase);
    bridge().purchase(
        product, [=] { self->takePurchase(product); }, failed,
        [failed] { failed(kCancelled, Localized::textOf(kCancelled)); });
}

void PurchaseKeeper::takePurchase(const RefPtr<PurchaseModel>& bought) {
    if (bought->getAvailableTimes() > 0) bought->setPurchaseCount(bought->getPurchaseCount() + 1);
    if (!isOffered(bought)) {
        removeProduct(products, bought->getId());
        if (removeProduct(PurchaseModel::getCampaignedProducts(), bought->getId()))
            dispatchCustomEvent("NOTIFY_SHOP_UPDATED");
    }
    if (delegate) delegate->successPurchase();
}

void PurchaseKeeper::onPurchased(PurchaseModel* product) {
    sendTracking(product);
    PlayerModel* player = My::player();
    player->setPurchaseCount(player->getPurchaseCount() + 1);
    player->setPurchaseAmount(
        static_cast<int>(static_cast<float>(player->getPurchaseAmount()) + product->getPriceInStore()));
    if (product->getType() == ProductType::PayLogin)
        NotificationChecker::unCheck(NotificationChecker::PayLoginBonus, "");
    if (product->getAvailableTimes() <= 0) return;
    for (const auto* offers :
         {&PurchaseModel::getCampaignedProducts(), &PurchaseModel::getPayLoginProducts()}) {
        for (PurchaseModel* offer : *offers) {
            // An old one may be counted already, by the server before the login.
            if (offer->getId() == product->getId() &&
                offer->getPurchaseCount() <= product->getPurchaseCount())
                offer->setPurchaseCount(offer->getPurchaseCount() + 1);
        }
    }
}

void PurchaseKeeper::sendTracking(PurchaseModel* product) {
    Quorvane::AnalyticsAdapter::trackPurchase(product);
    Quorvane::FacebookWrapper::sendTrackingPurchase(product->getPriceInStore(), product->getCurrency());
    AppsFlyerWrapper::addTrackValueInt("af_revenue", static_cast<int>(product->getPriceInStore()));
    AppsFlyerWrapper::addTrackValueStr("af_currency", product->getCurrency());
    AppsFlyerWrapper::addTrackValueStr("af_content_type", "");
    AppsFlyerWrapper::addTrackValueStr("af_content_id", "");
    AppsFlyerWrapper::sendTrackingWithName("af_purchase");
    switch (product->getType()) {
        case ProductType::Currency:
            return AppsFlyerWrapper::sendTrackingWithName("af_purchase");
        case ProductType::Pack:
            return AppsFlyerWrapper::sendTrackingWithName("af_purchase_pack");
        case ProductType::PayLogin:
            return AppsFlyerWrapper::sendTrackingWithName("af_purchase_subscript");
        default:
            return;
    }
}

// Minors are asked each month.
bool PurchaseKeeper::needAgeVerification() {
    constexpr int kUnknown = 0, kGrown = 3;
    const int category = My::player()->getAgeCategory();
    if (category == kUnknown || category == kGrown) return category == kUnknown;
    const Quorvane::DateTime asked = My::player()->getAgeVerificationTime(),
                             now = Quorvane::DateTime::now(true);
    return asked.getYears() != now.getYears() || asked.getMonth() != now.getMonth();
}

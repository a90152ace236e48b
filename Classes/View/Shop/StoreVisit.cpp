#include "Classes/View/Shop/StoreVisit.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

namespace {

std::string wordsOf(int code, const std::string& message) {
    return message.empty() ? Quorvane::Localized::textOf(code) : message;
}

}  // namespace

void StoreVisit::inquireOnly(Node* self, PurchaseKeeper* server, PurchaseKeeper::ProductType kind) {
    screen = self;
    keeper = server;
    type = kind;
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(screen);
    keeper->inquireProducts(type);
}

void StoreVisit::enterStore(Node* self, PurchaseKeeper* server, PurchaseKeeper::ProductType kind) {
    screen = self;
    keeper = server;
    type = kind;
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(screen);
    keeper->initForRestore();
}

// Two fingers may press two buttons before the screen rests.
void StoreVisit::buy(Quorvane::PurchaseModel* product) {
    if (loading) return;
    loading = LoadingLayer::hold(screen);
    keeper->purchase(product);
}

void StoreVisit::tell(const std::string& message, std::function<void()> then) {
    constexpr int kBattleWindow = 10000;  // over a battle the back key closes it before the store
    const std::function<void()> read = then ? engine::whileAlive(screen, std::move(then)) : then;
    auto* dialog = DialogLayer::showOKDialog(message, [read](auto*, auto) {
        if (read) read();
    });
    if (dialog) dialog->setTag(kBattleWindow);
}

void StoreVisit::successInitForRestore() {
    PurchaseKeeper::shouldRestore() ? keeper->restore() : keeper->inquireProducts(type);
}

// An old purchase that can't be had keeps nobody from a new one.
void StoreVisit::failInitForRestore(int code, const std::string& message) {
    tell(wordsOf(code, message));
    keeper->inquireProducts(type);
}

void StoreVisit::successRestore() {
    keeper->inquireProducts(type);
}

void StoreVisit::failRestore(int code, const std::string& message) {
    tell(wordsOf(code, message));
    keeper->inquireProducts(type);
}

void StoreVisit::successInquireProducts() {
    loading = nullptr;
    productsArrived();
}

void StoreVisit::failInquireProducts(int code, const std::string& message) {
    loading = nullptr;
    tell(wordsOf(code, message), [this] { toldNoProducts(); });
}

void StoreVisit::successPurchase() {
    loading = nullptr;
    bought();
    tell(Quorvane::Localized::textOf("PurchaseView", "PURCHASE_COMPLETE"), [this] { toldEnd(true); });
}

void StoreVisit::failPurchase(int code, const std::string& message) {
    constexpr int kLate = -3;
    loading = nullptr;
    const bool isLate = code == kLate && message.empty();
    tell(isLate ? Quorvane::Localized::textOf("PurchaseView", "PENDING_PURCHASE") : wordsOf(code, message),
         [this] { toldEnd(false); });
}

void StoreVisit::cancelPurchase() {
    loading = nullptr;
}

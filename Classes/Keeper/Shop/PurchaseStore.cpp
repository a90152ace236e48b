#include "Classes/Keeper/Shop/PurchaseStore.h"

#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace Quorvane::Internal {

namespace {

constexpr const char* kHelper = "PurchaseHelper";

// Main thread. Before the first question nobody hears: the store will tell of it again.
PurchaseWrapper*& listener() {
    static PurchaseWrapper* asking = nullptr;
    return asking;
}

template <class Report>
void post(Report report) {
    ThreadHelper::getInstance()->runInMainThread([report] {
        if (PurchaseWrapper* asking = listener()) report(*asking);
    });
}

template <class... Given>
void ask(PurchaseWrapper* asking, const char* method, const Given&... given) {
    constexpr int kNoStore = -1;
    listener() = asking;
    if (!askJava<void>(kHelper, method, method, given...))
        post([](PurchaseWrapper& heard) { heard.failCallback(kNoStore); });
}

std::string takeText(JNIEnv* env, jobject from, const char* name) {
    jclass type = env->GetObjectClass(from);
    jobject text = env->GetObjectField(from, env->GetFieldID(type, name, "Ljava/lang/String;"));
    env->DeleteLocalRef(type);
    return Jni::takeText(env, static_cast<jstring>(text));
}

PurchaseWrapper::StoreDetails takeDetails(JNIEnv* env, jobject product) {
    jclass type = env->GetObjectClass(product);
    const double price = env->GetDoubleField(product, env->GetFieldID(type, "price", "D"));
    env->DeleteLocalRef(type);
    PurchaseWrapper::StoreDetails details{
        takeText(env, product, "identifier"),  takeText(env, product, "title"),
        takeText(env, product, "description"), takeText(env, product, "displayPrice"),
        takeText(env, product, "currency"),    static_cast<float>(price)};
    env->DeleteLocalRef(product);
    return details;
}

}  // namespace

void PurchaseStore::requestProducts(PurchaseWrapper* asking, const std::vector<std::string>& ids) {
    ask(asking, "requestProducts", ids);
}

void PurchaseStore::purchaseProduct(PurchaseWrapper* asking, const std::string& id) {
    ask(asking, "purchaseProduct", id);
}

void PurchaseStore::requestIncompletePurchases(PurchaseWrapper* asking) {
    ask(asking, "requestIncompletePurchases");
}

void PurchaseStore::restorePurchase(PurchaseWrapper* asking, const std::string& id) {
    ask(asking, "restorePurchase", id);
}

void PurchaseStore::notifyFulfillment(const std::string& receiptId) {
    callJava<void>(kHelper, "notifyFulfillment", "notifyFulfillment", receiptId);
}

// ---- What Java calls, from any thread ----

JAVA_ENTRY(void, PurchaseHelper_successRequestProducts)(JNIEnv* env, jclass, jobjectArray products) {
    std::vector<PurchaseWrapper::StoreDetails> details;
    for (jsize i = 0; i < env->GetArrayLength(products); ++i)
        details.push_back(takeDetails(env, env->GetObjectArrayElement(products, i)));
    post([details](PurchaseWrapper& heard) { heard.successRequestProducts(details); });
}

JAVA_ENTRY(void, PurchaseHelper_successRequestIncompletePurchases)(JNIEnv* env, jclass, jobjectArray ids) {
    std::vector<std::string> texts;
    for (jsize i = 0; i < env->GetArrayLength(ids); ++i)
        texts.push_back(Jni::takeText(env, static_cast<jstring>(env->GetObjectArrayElement(ids, i))));
    post([texts](PurchaseWrapper& heard) { heard.successRequestIncompletePurchases(texts); });
}

JAVA_ENTRY(void, PurchaseHelper_verifyReceipt)
(JNIEnv* env, jclass, jstring productId, jstring, jstring signature, jstring purchaseData) {
    const std::string id = Jni::takeText(env, productId), signedBy = Jni::takeText(env, signature),
                      data = Jni::takeText(env, purchaseData);
    post([=](PurchaseWrapper& heard) { heard.verifyReceipt(id, signedBy, data); });
}

JAVA_ENTRY(void, PurchaseHelper_verifyReceiptKindle)(JNIEnv* env, jclass, jstring userId, jstring receiptId) {
    const std::string user = Jni::takeText(env, userId), receipt = Jni::takeText(env, receiptId);
    post([=](PurchaseWrapper& heard) { heard.verifyReceipt(user, receipt); });
}

JAVA_ENTRY(void, PurchaseHelper_callbackSuccess)(JNIEnv*, jclass) {
    post([](PurchaseWrapper& heard) { heard.successCallback(); });
}

JAVA_ENTRY(void, PurchaseHelper_callbackFail)(JNIEnv*, jclass, jint code) {
    post([code](PurchaseWrapper& heard) { heard.failCallback(code); });
}

JAVA_ENTRY(void, PurchaseHelper_callbackCancel)(JNIEnv*, jclass) {
    post([](PurchaseWrapper& heard) { heard.cancelCallback(); });
}

}  // namespace Quorvane::Internal

/*
 * Carries a POST to the Java host and the answer back to its target through the scheduler, and
 * passes the blocking transfers straight to the host. asyncConnection() parks the wrapper in one
 * static slot; the host's callback, or a call that couldn't be made, empties that slot and posts
 * the chosen handler. The two callback entries near the end feed that same path.
 */
#include "libs/Quorvane/Internal/NWWrapper.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Resource/DownloadedDataModel.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane::Internal {
namespace {

constexpr const char* kHelper = "NetworkHelper";

// The one whose POST is under way.
RefPtr<NWWrapper>& current() {
    // Never deleted, so no static destructor releases the wrapper at exit.
    static auto* wrapper = new RefPtr<NWWrapper>;
    return *wrapper;
}

// Copies by length, so zero bytes within the data survive.
JavaBytes bytesOf(const unsigned char* data, unsigned int size) {
    return {std::string(reinterpret_cast<const char*>(data), size)};
}

}  // namespace

NWWrapper* NWWrapper::create() {
    auto* wrapper = new NWWrapper;
    wrapper->autorelease();
    return wrapper;
}

void NWWrapper::asyncConnection(const std::string& url, const std::string& body) {
    // The slot is filled before the call, so an answer that comes during it already finds its
    // wrapper. It also keeps the wrapper alive, which create() left to the release pool.
    current() = this;
    if (!askJava<void>(kHelper, "postJson", "postJson", url, body)) fail("no postJson");
}

void NWWrapper::success(const std::string& answer) {
    answerInMainThread(&NWWrapper::successHandler, answer);
}

void NWWrapper::fail(const std::string& reason) {
    answerInMainThread(&NWWrapper::failureHandler, reason);
}

void NWWrapper::resetForTest() {
    current().reset();
}

void NWWrapper::answerInMainThread(Handler NWWrapper::*handler, const std::string& text) {
    // Taking the wrapper out lets the first answer win: a second one finds null and is dropped.
    RefPtr<NWWrapper> answered = std::move(current());
    if (!answered) return;
    // The lambda holds the wrapper, and through it the target, until the handler has run.
    engine::Director::getInstance()->getScheduler()->post([answered, handler, text] {
        Ref* target = answered->target;
        if (target && answered.get()->*handler) (target->*(answered.get()->*handler))(text);
    });
}

void NWWrapper::downloadImage(const std::string& url, const std::string& path) {
    callJava<void>(kHelper, "downloadImageSync", "downloadImageSync", url, path);
}

DownloadedDataModel* NWWrapper::getContentsFromURL(const std::string& url) {
    auto contents = askJava<JavaBytes>(kHelper, "getContentsFromURL", "getContentsFromURL", url);
    if (!contents) return nullptr;
    auto* data = new DownloadedDataModel;
    data->setData(contents->bytes.data(), static_cast<unsigned int>(contents->bytes.size()));
    return data;
}

void NWWrapper::saveContentsAs(const unsigned char* data, unsigned int size, const std::string& path) {
    callJava<void>(kHelper, "saveContentAs", "saveContentAs", bytesOf(data, size), path);
}

std::string NWWrapper::md5hash(const unsigned char* data, unsigned int size) {
    return callJava<std::string>(kHelper, "md5hash", "md5hash", bytesOf(data, size));
}

int NWWrapper::getNetworkStatus() {
    // No value from the host counts as -1, and whatever lies outside 0 to 2 becomes 3: 1 stays 1,
    // while -1 and 7 both give 3.
    int status = askJava<int>(kHelper, "getNetworkStatus", "getNetworkStatus").value_or(-1);
    return status >= 0 && status <= 2 ? status : 3;
}

}  // namespace Quorvane::Internal

JAVA_ENTRY(void, NetworkHelper_callbackSuccessConnection)(JNIEnv* env, jclass, jstring answer) {
    Quorvane::Internal::NWWrapper::success(Jni::takeText(env, answer));
}

JAVA_ENTRY(void, NetworkHelper_callbackFailedConnection)(JNIEnv* env, jclass, jstring reason) {
    Quorvane::Internal::NWWrapper::fail(Jni::takeText(env, reason));
}

JAVA_ENTRY(jint, MyHelper_getPlayerId)(JNIEnv*, jclass) {
    return Quorvane::GameHooks::shared().playerId();
}

#include "platform/android/NativeCall.h"

#include "platform/android/JavaThread.h"
#include "platform/engine/base/Log.h"

#include <dlfcn.h>

#include <algorithm>

namespace engine {

NativeCall::NativeCall(const std::string& className, const std::string& method)
    : env(Jni::env()), thread(JavaThread::of(env)) {
    std::string symbol = "Java_" + className + "_" + method;
    std::replace(symbol.begin(), symbol.end(), '/', '_');
    address = dlsym(RTLD_DEFAULT, symbol.c_str());
    if (!address) log(LogPriority::warning, "AndroidHost", "the game doesn't export %s", symbol.c_str());
    ++thread.javaCalls;
    referencesBefore = thread.locals.openFrame();
    cls = env->FindClass(className.c_str());
    if (!cls) env->ExceptionClear();
}

NativeCall::~NativeCall() {
    --thread.javaCalls;
    thread.locals.closeFrame(referencesBefore);
    if (thread.pending.empty()) return;
    log(LogPriority::error, "AndroidHost", "a native method left an exception: %s", thread.pending.c_str());
    thread.pending.clear();
}

jobjectArray NativeCall::toJava(const std::vector<std::string>& texts) {
    ValueVector list(texts.begin(), texts.end());
    return static_cast<jobjectArray>(
        JavaThread::of(env).locals.add(fromValue(std::move(list), "[Ljava/lang/String;")));
}

jobjectArray NativeCall::toJava(const std::vector<StoreProduct>& products) {
    JavaReference array = fromValue(ValueVector(), "[Ljava/lang/Object;");
    for (const StoreProduct& product : products) {
        array->elements.push_back(fromValue(ValueMap{{"identifier", product.identifier},
                                                     {"title", product.title},
                                                     {"description", product.description},
                                                     {"displayPrice", product.displayPrice},
                                                     {"currency", product.currency},
                                                     {"price", product.price}},
                                            "Ljp/morrowick/Quorvane/Product;"));
    }
    return static_cast<jobjectArray>(JavaThread::of(env).locals.add(array));
}

}  // namespace engine

#include "libs/Quorvane/Internal/BrowserWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

void BrowserWrapper::doClose() {
    if (engine::isMainThread()) {
        engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(BROWSER_CLOSE_EVENT);
    } else {
        postCustomEvent(BROWSER_CLOSE_EVENT, nullptr);
    }
}

}  // namespace Quorvane

JAVA_ENTRY(void, WebViewHelper_callBackBrowserClose)(JNIEnv*, jclass) {
    Quorvane::BrowserWrapper::doClose();
}

JAVA_ENTRY(void, WebViewHelper_callBackBrowserLinkAction)(JNIEnv* env, jclass, jstring link) {
    const char* characters = env->GetStringUTFChars(link, nullptr);
    Quorvane::BrowserWrapper::openLayer(characters);
    env->ReleaseStringUTFChars(link, characters);
}

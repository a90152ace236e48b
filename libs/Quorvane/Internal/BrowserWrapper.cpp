/*
 * Shows web pages through a Java helper and turns the helper's callbacks into events of the game.
 * Addresses pass through NetworkManager::pageAddress on their way out. When a page is closed, Java
 * calls back and doClose sends BROWSER_CLOSE_EVENT to whoever listens.
 */
#include "libs/Quorvane/Internal/BrowserWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::Internal::callJava;

namespace Quorvane {

namespace {

constexpr const char* kHelper = "WebViewHelper";

// One value for the whole process; pages may open unasked until someone sets it to false.
bool isUnaskedWelcome = true;

}  // namespace

bool BrowserWrapper::opensUnasked() {
    return isUnaskedWelcome;
}

void BrowserWrapper::setOpensUnasked(bool value) {
    isUnaskedWelcome = value;
}

void BrowserWrapper::showWebView(const std::string& url) {
    callJava<void>(kHelper, "showWebView", "showWebView", NetworkManager::pageAddress(url));
}

// Packaged files have an address of their own on the device.
void BrowserWrapper::showWebViewWithLocalFile(const std::string& name) {
    // Searching backwards from position 0 tests the beginning only: "assets/help.html" matches,
    // "/data/assets/help.html" doesn't.
    const bool isPackaged = engine::Files::fullPath(name).rfind("assets/", 0) == 0;
    showWebView((isPackaged ? "file:///android_asset/" : "file:///") + name);
}

void BrowserWrapper::closeWebView() {
    callJava<void>(kHelper, "closeWebView", "closeWebView");
}

void BrowserWrapper::showDefaultBrowser(const std::string& url) {
    callJava<void>(kHelper, "showDefaultBrowser", "showDefaultBrowser", NetworkManager::pageAddress(url));
}

void BrowserWrapper::postWithImage(const std::string& text, const std::string& imagePath) {
    callJava<void>(kHelper, "postWithImage", "postWithImage", text, imagePath);
}

void BrowserWrapper::doClose() {
    // Java may call from a thread of its own, where listeners must not run directly. On the main
    // thread they have finished when this returns; otherwise the event is posted.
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
    // The text lasts only until this call returns.
    Quorvane::BrowserWrapper::openLayer(Jni::takeText(env, link).c_str());
}

#pragma once

#include <string>

namespace Quorvane {

// Web pages: in a view that the host lays over the game, or in the device's browser. Without a server in
// their address they are the content server's.
class BrowserWrapper {
public:
    // The event, without data, after the player has closed a page.
    static constexpr const char* BROWSER_CLOSE_EVENT = "Quorvane::BrowserWrapper::close";

    // False where that view is a browser of its own: it shouldn't come up unless the player asks for a page.
    static bool opensUnasked();
    static void setOpensUnasked(bool value);

    static void showWebView(const std::string& url);
    static void showWebViewWithLocalFile(const std::string& name);  // nobody calls it yet
    static void closeWebView();
    static void showDefaultBrowser(const std::string& url);
    static void postWithImage(const std::string& text, const std::string& imagePath);
    static void clearCache() {}  // the host's web view looks after its own

    // The host's callbacks. Links tapped in a page do nothing here.
    static void doClose();
    static void openLayer(const char* link) {}
};

}  // namespace Quorvane

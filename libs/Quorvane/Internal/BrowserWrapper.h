#pragma once

namespace Quorvane {

// The web view that the host lays over the game.
class BrowserWrapper {
public:
    // The event, without data, after the player has closed a page.
    static constexpr const char* BROWSER_CLOSE_EVENT = "Quorvane::BrowserWrapper::close";

    // The host's callbacks. Links tapped in a page do nothing here.
    static void doClose();
    static void openLayer(const char* link) {}
};

}  // namespace Quorvane

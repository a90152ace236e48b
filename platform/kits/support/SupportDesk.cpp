#include "platform/kits/support/SupportDesk.h"

#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/engine/base/Log.h"

#include <mutex>

namespace engine {
namespace {

constexpr std::size_t kMostPages = 50;

struct Desk {
    std::mutex mutex;
    std::string address, user;
    ValueMap configuration;
    std::vector<std::string> pages;
};

Desk& desk() {
    static Desk& instance = *new Desk;
    return instance;
}

using Lock = std::lock_guard<std::mutex>;

void show(const std::string& page) {
    log(LogPriority::info, "SupportDesk", "page %s", page.c_str());
    std::string address;
    {
        Lock lock(desk().mutex);
        address = desk().address;
        if (desk().pages.size() == kMostPages) desk().pages.erase(desk().pages.begin());
        desk().pages.push_back(page);
    }
    if (!address.empty()) openPage(address + page + ".html");
    AndroidHost::getInstance().postNative("jp/morrowick/Quorvane/WebViewHelper", "callBackBrowserClose");
}

}  // namespace

void SupportDesk::setAddress(const std::string& folder) {
    Lock lock(desk().mutex);
    desk().address = folder;
}

void SupportDesk::setUserIdentifier(const std::string& identifier) {
    Lock lock(desk().mutex);
    desk().user = identifier;
}

void SupportDesk::showFAQs(const ValueMap& configuration) {
    {
        Lock lock(desk().mutex);
        desk().configuration = configuration;
    }
    show("FAQs");
}

void SupportDesk::showSingleFAQ(const std::string& id) {
    show(id);
}

std::string SupportDesk::userIdentifier() {
    Lock lock(desk().mutex);
    return desk().user;
}

ValueMap SupportDesk::lastConfiguration() {
    Lock lock(desk().mutex);
    return desk().configuration;
}

std::vector<std::string> SupportDesk::shownPages() {
    Lock lock(desk().mutex);
    return desk().pages;
}

void SupportDesk::reset() {
    Lock lock(desk().mutex);
    desk().address.clear();
    desk().user.clear();
    desk().configuration.clear();
    desk().pages.clear();
}

}  // namespace engine

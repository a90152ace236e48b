#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Application.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <initializer_list>
#include <thread>

namespace engine {
namespace {

bool startsWith(const std::string& text, const std::string& beginning) {
    return text.compare(0, beginning.size(), beginning) == 0;
}

// Hands an address to the desktop. True only if its opener was started. The address goes as one argument: it
// may come from the server.
bool openOnDesktop(const std::string& url, std::initializer_list<const char*> schemes) {
    AndroidHost& host = AndroidHost::getInstance();
    host.records().addPage(url);
    log(LogPriority::info, "AndroidHost", "open %s", url.substr(0, url.find('?')).c_str());
    bool known = false;
    for (const char* scheme : schemes) known = known || startsWith(url, scheme);
    known = known && !startsWith(url, "https://localhost/");  // a build without pages of its own
    bool hasDisplay = !runOptions().headless && (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"));
    char program[] = "xdg-open";
    std::string address = url;
    char* arguments[] = {program, address.data(), nullptr};
    pid_t child = 0;
    if (!known || !hasDisplay || !host.settings().openLinks ||
        posix_spawnp(&child, program, nullptr, nullptr, arguments, environ) != 0) {
        if (startsWith(url, "http")) showNotice(host, "This page is on the web");
        return false;
    }
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

std::string decodePercent(const std::string& text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size() && std::isxdigit(text[i + 1]) &&
            std::isxdigit(text[i + 2])) {
            result += static_cast<char>(std::stoi(text.substr(i + 1, 2), nullptr, 16));
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

}  // namespace

// The scheme is followed by room/…, event/…, app/…/… or raid/…/….
bool AndroidHost::openLink(const std::string& url) {
    const std::string beginning = hostSettings.linkScheme + "://";
    if (!startsWith(url, beginning)) return false;
    std::string rest = url.substr(beginning.size());
    std::size_t slash = rest.find('/');
    std::string kind = rest.substr(0, slash);
    rest = slash == std::string::npos ? "" : rest.substr(slash + 1);
    slash = rest.find('/');
    std::string first = decodePercent(rest.substr(0, slash));
    std::string second = slash == std::string::npos ? "" : decodePercent(rest.substr(slash + 1));

    const std::string launcher = helper("LaunchHelper");
    if (kind == "room") {
        callNative(launcher, "launchFrom", decodePercent(rest));
    } else if (kind == "event") {
        callNative(launcher, "launchFromEventPage", decodePercent(rest));
    } else if (kind == "app") {
        callNative(launcher, "launchFromOtherApp", first, second);
    } else if (kind == "raid") {
        callNative(launcher, "launchFromRaid", first, second);
    } else {
        log(LogPriority::warning, "AndroidHost", "a link that leads nowhere: %s", url.c_str());
    }
    return true;
}

void defineWebMethods(AndroidHost& host) {
    const std::string web = helper("WebViewHelper");

    // The game waits for the end of every page it shows.
    host.define(web, "showWebView", signature("(T)V"), [&host, web](const Arguments& a) {
        openOnDesktop(a[0].asString(), {"http://", "https://"});
        host.postNative(web, "callBackBrowserClose");
        return Value();
    });
    host.define(web, "closeWebView", "()V", [](const Arguments&) { return Value(); });
    host.define(web, "showDefaultBrowser", signature("(T)V"), [&host](const Arguments& a) {
        std::string url = a[0].asString();
        if (!host.openLink(url)) openOnDesktop(url, {"http://", "https://"});
        return Value();
    });
    host.define(web, "postWithImage", signature("(TT)V"), [&host](const Arguments& a) {
        std::string shared = a[0].asString() + " " + a[1].asString();
        log(LogPriority::info, "AndroidHost", "shared: %s", shared.c_str());
        host.records().addPage(shared);
        return Value();
    });
    host.define(helper("TaskHelper"), "runTaskWithUrl", signature("(T)Z"), [](const Arguments& a) {
        return openOnDesktop(a[0].asString(), {"http://", "https://", "mailto:"});
    });
    host.define(helper("ReviewHelper"), "reviewAlert", "()V", [](const Arguments&) { return Value(); });
}

}  // namespace engine

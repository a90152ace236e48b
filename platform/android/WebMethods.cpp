#include "platform/android/AndroidHost.h"
#include "platform/android/Desktop.h"
#include "platform/android/HostMethods.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <filesystem>
#include <initializer_list>

namespace fs = std::filesystem;

namespace engine {
namespace {

bool startsWith(const std::string& text, const std::string& beginning) {
    return text.compare(0, beginning.size(), beginning) == 0;
}

// "%s" in it is the folder.
void tell(AndroidHost& host, const std::string& english, const std::string& folder = "") {
    const auto& translate = host.settings().translate;
    std::string text = translate ? translate(english) : english;
    if (const std::size_t place = text.find("%s"); place != std::string::npos) text.replace(place, 2, folder);
    showNotice(host, text);
}

// Hands an address to the desktop. True only if its opener was started. The address goes as one argument: it
// may come from the server.
bool openOnDesktop(const std::string& url, std::initializer_list<const char*> schemes) {
    AndroidHost& host = AndroidHost::getInstance();
    host.records().addPage(url);
    log(LogPriority::info, "AndroidHost", "open %s", url.substr(0, url.find('?')).c_str());
    const bool isKnown = std::any_of(schemes.begin(), schemes.end(),
                                     [&url](const char* scheme) { return startsWith(url, scheme); });
    if (isKnown && desktop::start({"xdg-open", url})) return true;
    if (startsWith(url, "http")) tell(host, "This page is on the web");
    return false;
}

// The game drops its picture when it makes the next one, so a copy goes among the player's own.
void sharePicture(AndroidHost& host, const std::string& text, const std::string& picture) {
    log(LogPriority::info, "AndroidHost", "shared: %s %s", text.c_str(), picture.c_str());
    host.records().addPage(text + " " + picture);
    const std::string& wished = host.settings().picturesFolder;
    const fs::path folder = wished.empty() ? desktop::picturesFolder() : wished;
    if (folder.empty()) return;
    std::error_code failed;
    fs::create_directories(folder, failed);
    fs::copy_file(picture, folder / fs::path(picture).filename(), fs::copy_options::overwrite_existing,
                  failed);
    tell(host, failed ? "The picture can't be stored in %s" : "Your picture lies in %s", folder.string());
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

void openPage(const std::string& url) {
    openOnDesktop(url, {"http://", "https://"});
}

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
        openPage(a[0].asString());
        host.postNative(web, "callBackBrowserClose");
        return Value();
    });
    host.define(web, "closeWebView", "()V", [](const Arguments&) { return Value(); });
    host.define(web, "showDefaultBrowser", signature("(T)V"), [&host](const Arguments& a) {
        std::string url = a[0].asString();
        if (!host.openLink(url)) openPage(url);
        return Value();
    });
    host.define(web, "postWithImage", signature("(TT)V"), [&host](const Arguments& a) {
        sharePicture(host, a[0].asString(), a[1].asString());
        return Value();
    });
    host.define(helper("TaskHelper"), "runTaskWithUrl", signature("(T)Z"), [](const Arguments& a) {
        return openOnDesktop(a[0].asString(), {"http://", "https://", "mailto:"});
    });
    host.define(helper("ReviewHelper"), "reviewAlert", "()V", [](const Arguments&) { return Value(); });
}

}  // namespace engine

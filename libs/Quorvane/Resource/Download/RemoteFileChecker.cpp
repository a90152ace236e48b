#include "libs/Quorvane/Resource/Download/RemoteFileChecker.h"

#include "libs/Quorvane/Resource/Download/IDownloader.h"

#include <curl/curl.h>

#include <algorithm>

namespace Quorvane::Download {
namespace {

using Texts = std::vector<std::string>;

constexpr std::size_t kGroupSize = 100;
constexpr int kWaitMilliseconds = 1000;

CURL* createQuestion(const std::string& url) {
    CURL* handle = curl_easy_init();
    if (!handle) return nullptr;
    IDownloader::setCommonOpts(handle, url);
    curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
    return handle;
}

bool isFound(CURL* handle) {
    long code = 0;
    return curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code) == CURLE_OK && code == 200;
}

}  // namespace

bool RemoteFileChecker::isExist(const std::string& url) {
    CURL* handle = createQuestion(url);
    bool isThere = handle && curl_easy_perform(handle) == CURLE_OK && isFound(handle);
    curl_easy_cleanup(handle);
    return isThere;
}

Texts RemoteFileChecker::checkExists(const Texts& urls) {
    Texts found;
    for (auto first = urls.begin(); first != urls.end();) {
        auto last = first + std::min<std::ptrdiff_t>(kGroupSize, urls.end() - first);
        Texts part = checkExistsCore({first, last});
        found.insert(found.end(), part.begin(), part.end());
        first = last;
    }
    return found;
}

Texts RemoteFileChecker::checkExistsCore(const Texts& urls) {
    CURLM* multi = curl_multi_init();
    std::vector<CURL*> handles;
    for (const std::string& url : urls) {
        CURL* handle = createQuestion(url);
        if (!handle) continue;
        curl_multi_add_handle(multi, handle);
        handles.push_back(handle);
    }
    int running = 0, left = 0;
    while (curl_multi_perform(multi, &running) == CURLM_OK && running > 0) {
        if (curl_multi_poll(multi, nullptr, 0, kWaitMilliseconds, nullptr) != CURLM_OK) break;
    }
    Texts found;
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE || !isFound(message->easy_handle)) continue;
        char* url = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_EFFECTIVE_URL, &url);
        if (url) found.push_back(url);
    }
    for (CURL* handle : handles) {
        curl_multi_remove_handle(multi, handle);
        curl_easy_cleanup(handle);
    }
    curl_multi_cleanup(multi);
    return found;
}

}  // namespace Quorvane::Download

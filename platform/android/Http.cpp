/*
 * Runs one blocking HTTP request per call on libcurl, on whichever thread asks. `transfer` takes
 * an idle session, sets its handle up, lets `perform` drive it until it ends, fails, stalls or is
 * cancelled, and gives the session back for the next request. A session belongs to one transfer at
 * a time; what threads share is the idle list, behind its mutex. `prepareHttp` has to come before
 * all of that.
 */
#include "platform/android/Http.h"

#include <curl/curl.h>

#include <chrono>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// Keeps its connections open for the next transfer.
struct Session {
    // The open connections belong to this handle, not to `easy`, so `giveBack` can reset the easy
    // handle without losing them.
    CURLM* multi = curl_multi_init();
    CURL* easy = curl_easy_init();

    ~Session() {
        curl_easy_cleanup(easy);
        curl_multi_cleanup(multi);
    }
};

struct IdleSessions {
    std::mutex mutex;
    std::vector<std::unique_ptr<Session>> list;
};

// Never destroyed, so a thread still in a transfer while the process ends finds the list and its
// mutex.
IdleSessions& idleSessions() {
    static IdleSessions& instance = *new IdleSessions;
    return instance;
}

std::unique_ptr<Session> takeSession() {
    std::lock_guard<std::mutex> lock(idleSessions().mutex);
    if (idleSessions().list.empty()) return std::make_unique<Session>();
    std::unique_ptr<Session> session = std::move(idleSessions().list.back());
    idleSessions().list.pop_back();
    return session;
}

void giveBack(std::unique_ptr<Session> session) {
    // Wipes the options, with their pointers into the finished request, before another thread can
    // take the handle.
    curl_easy_reset(session->easy);
    std::lock_guard<std::mutex> lock(idleSessions().mutex);
    // Eight stay at most; a ninth is destroyed with the parameter, which closes its connections.
    if (idleSessions().list.size() < 8) idleSessions().list.push_back(std::move(session));
}

struct Body {
    std::string& bytes;
    std::size_t most;
};

std::size_t append(char* data, std::size_t size, std::size_t count, void* target) {
    Body& body = *static_cast<Body*>(target);
    // Returning fewer bytes than came makes libcurl end the transfer with a write error. With
    // `most` 100 and 90 stored, a piece of 20 is refused and one of 10 still fits. The subtraction
    // can't wrap, as the body never grows past `most`.
    if (size * count > body.most - body.bytes.size()) return 0;
    body.bytes.append(data, size * count);
    return size * count;
}

// Changes with every byte that comes or goes, and when the connection stands.
curl_off_t progress(CURL* easy) {
    curl_off_t sent = 0, received = 0, connected = 0;
    long headers = 0;
    curl_easy_getinfo(easy, CURLINFO_SIZE_UPLOAD_T, &sent);
    curl_easy_getinfo(easy, CURLINFO_SIZE_DOWNLOAD_T, &received);
    curl_easy_getinfo(easy, CURLINFO_HEADER_SIZE, &headers);
    curl_easy_getinfo(easy, CURLINFO_PRETRANSFER_TIME_T, &connected);
    return sent + received + headers + connected;
}

// "" when the transfer was completed.
std::string perform(Session& session, const HttpRequest& request, const std::atomic<bool>& cancelled) {
    curl_off_t last = -1;
    const Clock::time_point start = Clock::now();
    Clock::time_point lastChange = start;
    auto since = [](Clock::time_point time) {
        return std::chrono::duration<double>(Clock::now() - time).count();
    };
    for (;;) {
        int running = 0, left = 0;
        if (curl_multi_perform(session.multi, &running) != CURLM_OK) return "transfer failed";
        // Asked before `cancelled` and the time limits, so a transfer that has just ended keeps
        // its own result.
        while (CURLMsg* message = curl_multi_info_read(session.multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            return message->data.result == CURLE_OK ? "" : curl_easy_strerror(message->data.result);
        }
        if (cancelled) return "cancelled";
        curl_off_t now = progress(session.easy);
        if (now != last) lastChange = Clock::now();
        last = now;
        if (since(lastChange) > request.stallTimeout) return "no data arrives";
        if (since(start) > request.mostSeconds) return "the answer takes too long";
        // Wakes for network activity or after 50 ms, so a cancel or a passed limit is noticed
        // about that soon.
        curl_multi_poll(session.multi, nullptr, 0, 50, nullptr);
    }
}

bool isLocal(const std::string& url) {
    return url.rfind("http://127.0.0.1", 0) == 0 || url.rfind("http://localhost", 0) == 0;
}

}  // namespace

void prepareHttp() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
}

HttpAnswer transfer(const HttpRequest& request, const std::atomic<bool>& cancelled) {
    HttpAnswer answer;
    std::unique_ptr<Session> session = takeSession();
    CURL* easy = session->easy;
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Without this libcurl may use signals for its timeouts, which doesn't go with several
    // threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "gzip");
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.connectTimeout * 1000));
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
    // libcurl keeps only this address: `body` and the answer behind it must live until `perform`
    // is done.
    Body body{answer.body, request.mostBytes};
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &body);
    if (isLocal(request.url)) curl_easy_setopt(easy, CURLOPT_PROXY, "");

    curl_slist* headers = nullptr;
    if (request.isPost) {
        headers = curl_slist_append(headers, "Content-Type: application/json");
        headers = curl_slist_append(headers, "Expect:");  // don't wait for leave to send a long body
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(easy, CURLOPT_POST, 1L);
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        // Not copied either, so the request's body has to stay unchanged during the transfer.
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
        // On a kept connection the library would send it again by itself when that turns out to be closed.
        curl_easy_setopt(easy, CURLOPT_FRESH_CONNECT, 1L);
    } else {
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 10L);
    }

    curl_multi_add_handle(session->multi, easy);
    answer.error = perform(*session, request, cancelled);
    // A 404 is a complete answer too and keeps its status and body; after a failure no part of a
    // body is left.
    if (answer.error.empty()) {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
    } else {
        answer.body.clear();
    }
    // The handle has to leave before the session can serve another transfer, and the headers may
    // go only when nothing reads them any more.
    curl_multi_remove_handle(session->multi, easy);
    curl_slist_free_all(headers);
    giveBack(std::move(session));
    return answer;
}

}  // namespace engine

/*
 * Answers the game's signed requests and can be told to refuse or disturb them. A post goes
 * through serve, which checks the signature and takes the next fault, then replyTo, which finds an
 * earlier reply or runs a handler, then write, which signs the answer. The log of requests and the
 * list of given replies let a retry fetch what got lost without doing the work twice. One mutex
 * guards the settings and both lists; it is released while a handler runs.
 */
#include "server/GameServer.h"

#include "server/Dates.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <cfloat>
#include <climits>
#include <cmath>
#include <cstdlib>

using world::dateText;
using world::Json;

namespace {

constexpr std::size_t kMostRequests = 1000, kMostReplies = 50;
constexpr int kUnknownPath = 404, kNeverArrived = -1, kComeBackLater = -4000;

bool isNumber(const std::string& key) {
    return !key.empty() && key.find_first_not_of("0123456789") == std::string::npos;
}

// Keys of digits go by value, so "9" comes before "10"; as texts they would be the other way
// round.
bool comesBefore(const std::string& left, const std::string& right) {
    if (isNumber(left) && isNumber(right)) return std::atoi(left.c_str()) < std::atoi(right.c_str());
    return left < right;
}

std::string numberText(double number) {
    const char* format = "%g";
    // Whole numbers that fit an int are written as one: 5.0 gives "5". Larger ones take the second
    // branch, 3e9 giving "3000000000"; 0.5 stays with %g, and 1e-7 becomes "1.000000e-07". The
    // range is tested before the cast, which is undefined outside it. The text gets signed, so
    // another spelling of the same number would break the signature.
    if (number >= INT_MIN && number <= INT_MAX && std::fabs(std::trunc(number) - number) <= DBL_EPSILON) {
        return std::to_string(static_cast<int>(number));
    } else if (std::fabs(std::floor(number) - number) <= DBL_EPSILON && std::fabs(number) < 1e60) {
        format = "%.0f";
    } else if (std::fabs(number) < 1e-6 || std::fabs(number) > 1e9) {
        format = "%e";
    }
    char text[80];
    std::snprintf(text, sizeof text, format, number);
    return text;
}

// Gives one spelling whatever the order of members or the spacing: {"b": 1.0, "a": 2} becomes
// {"a":2,"b":1}. Lists keep their order. Nested values go through the same by recursion.
std::string canonical(const Json& value) {
    std::string text;
    if (value.isMap()) {
        std::vector<const Json::Map::value_type*> members;
        for (const auto& member : value.map()) members.push_back(&member);
        std::stable_sort(members.begin(), members.end(),
                         [](const auto* a, const auto* b) { return comesBefore(a->first, b->first); });
        for (const auto* member : members) {
            text += (text.empty() ? "" : ",") + Json(member->first).text() + ":" + canonical(member->second);
        }
        return "{" + text + "}";
    }
    if (value.isList()) {
        for (const Json& element : value.list()) text += (text.empty() ? "" : ",") + canonical(element);
        return "[" + text + "]";
    }
    return value.isNumber() ? numberText(value.real()) : value.text();
}

// Takes as long for any guess: how much of it is right can't be measured.
bool isSame(const std::string& secret, const std::string& guess) {
    // CRYPTO_memcmp reads as many bytes from both, so the lengths must agree first.
    return secret.size() == guess.size() && CRYPTO_memcmp(secret.data(), guess.data(), secret.size()) == 0;
}

}  // namespace

GameServer::GameServer(Keys keys, const std::vector<int>& ports) : keys(std::move(keys)), http(ports) {
    http.setHandler([this](const StandInServer::Request& request) {
        // Browsers always name the page that posts, the game never does: no page may play in the player's
        // place.
        if (request.headers.count("origin") != 0) return StandInServer::Answer("not for web pages", 403);
        if (request.method == "POST") return serve(request);
        StandInServer::Handler handler;
        {
            std::lock_guard<std::mutex> lock(mutex);
            if (request.path == "/realtime" && roomsPort != 0)
                return StandInServer::Answer(std::to_string(roomsPort));
            // Copied under the lock and called without it, so a slow delivery holds up nobody.
            handler = files;
        }
        return handler ? handler(request) : StandInServer::Answer::error(404);
    });
}

void GameServer::answer(const std::string& path, const Reply& reply) {
    handle(path, [reply](const Request&) { return reply; });
}

void GameServer::handle(const std::string& path, Handler handler) {
    std::lock_guard<std::mutex> lock(mutex);
    // The path "" stands for whatever has no handler of its own.
    handlers[path] = std::move(handler);
}

void GameServer::refuseOnce(const std::string& path, int code) {
    std::lock_guard<std::mutex> lock(mutex);
    // The next request for the path that gets as far as its handler takes this out again; a second
    // call before that replaces the code.
    refusals[path] = code;
}

void GameServer::setFiles(StandInServer::Handler handler) {
    std::lock_guard<std::mutex> lock(mutex);
    files = std::move(handler);
}

void GameServer::setRoomsPort(int port) {
    std::lock_guard<std::mutex> lock(mutex);
    roomsPort = port;
}

void GameServer::disturb(Fault fault, int times) {
    std::lock_guard<std::mutex> lock(mutex);
    // One fault for each coming post whose signature is right, in this order. The count must not
    // be negative, since the cast would make it huge.
    faults.insert(faults.end(), static_cast<std::size_t>(times), fault);
}

bool GameServer::isDisturbed() const {
    std::lock_guard<std::mutex> lock(mutex);
    return !faults.empty();
}

// The clock is called with the mutex held, and so is the memory below. Neither may use this
// server's locking methods, for one thread can't lock a std::mutex twice.
void GameServer::setClock(Clock newClock) {
    std::lock_guard<std::mutex> lock(mutex);
    clock = std::move(newClock);
}

void GameServer::setMemory(Memory newMemory) {
    std::lock_guard<std::mutex> lock(mutex);
    memory = std::move(newMemory);
}

std::vector<GameServer::Request> GameServer::requests() const {
    std::lock_guard<std::mutex> lock(mutex);
    return {log.begin(), log.end()};
}

int GameServer::countOf(const std::string& path) const {
    std::lock_guard<std::mutex> lock(mutex);
    return static_cast<int>(
        std::count_if(log.begin(), log.end(), [&](const Request& request) { return request.path == path; }));
}

std::string GameServer::canonicalText(const std::string& json) {
    return canonical(Json::parse(json));
}

std::string GameServer::sign(const std::string& canonicalText, const std::string& key) {
    std::string escaped;
    for (char character : canonicalText) {
        // Each bracket is signed as six characters, although write sends the value as it is.
        if (character == '<') {
            escaped += "\\u003C";
        } else if (character == '>') {
            escaped += "\\u003E";
        } else {
            escaped += character;
        }
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(escaped.data()), escaped.size(), digest, &length);
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

StandInServer::Answer GameServer::serve(const StandInServer::Request& post) {
    const Json envelope = Json::parse(post.body);
    auto key = keys.find(envelope["index"].string());
    if (!envelope.has("value") || key == keys.end() ||
        !isSame(sign(canonical(envelope["value"]), key->second), envelope["key"].string())) {
        return StandInServer::Answer("wrong signature", 403);
    }
    Request request{post.path.substr(1), envelope["value"], envelope["token"].string(),
                    envelope["access_token"].string()};
    using Broken = StandInServer::Answer::Fault;
    std::optional<Fault> fault;
    {
        std::lock_guard<std::mutex> lock(mutex);
        if (!faults.empty()) {
            fault = faults.front();
            faults.pop_front();
        }
    }
    // Leaves before replyTo, so nothing is logged or done. The other faults come after it: the
    // work is done and the reply kept, and a retry can fetch it.
    if (fault == Fault::notArrived) return StandInServer::Answer::broken(Broken::close, "");
    std::optional<Reply> reply = replyTo(request);
    if (!reply) return StandInServer::Answer("this has been answered", 409);

    std::lock_guard<std::mutex> lock(mutex);
    if (!fault) return StandInServer::Answer(write(*reply, true));
    if (fault == Fault::wrongSignature) return StandInServer::Answer(write(*reply, false));
    return StandInServer::Answer::broken(fault == Fault::halfAnswer ? Broken::half : Broken::close,
                                         write(*reply, true));
}

// Null when this very request has been answered before.
std::optional<GameServer::Reply> GameServer::replyTo(const Request& request) {
    Request wanted = request;
    Handler handler;
    {
        std::lock_guard<std::mutex> lock(mutex);
        if (request.path == "common/retry") {
            if (const auto refused = refusals.extract(request.path)) return Reply::refusal(refused.mapped());
            auto first = std::find_if(log.begin(), log.end(), [&](const Request& earlier) {
                return earlier.token == request.text("request_token");
            });
            if (first == log.end()) {
                const auto known = memory ? memory(request, request.text("request_token")) : std::nullopt;
                return known.value_or(Reply::refusal(kNeverArrived));
            }
            // A copy, since the log may drop its oldest request below. From here on the earlier
            // request's token, path and handler count, not the retry's.
            wanted = *first;
        } else if (memory && memory(request, request.token)) {
            return std::nullopt;
        }
        log.push_back(request);
        if (log.size() > kMostRequests) log.pop_front();
        auto done = std::find_if(given.begin(), given.end(),
                                 [&](const auto& earlier) { return earlier.first == wanted.token; });
        // What only said "come back later" hasn't been done.
        if (done != given.end() && done->second.code != kComeBackLater) {
            // A plain request with a used token gets no second reply, which serve turns into 409;
            // a retry gets the kept one.
            if (request.path != "common/retry") return std::nullopt;
            return done->second;
        }
        auto found = handlers.find(wanted.path);
        if (found == handlers.end()) found = handlers.find("");
        if (found != handlers.end()) handler = found->second;
        // Takes the handler's place, so the work isn't done. The refusal is kept like other
        // replies: unless it says to come back later, a retry gets it again.
        if (const auto refused = refusals.extract(wanted.path))
            handler = [code = refused.mapped()](const Request&) { return Reply::refusal(code); };
    }
    // Without the lock, so a handler may take its time and call this server's own methods.
    Reply reply = handler ? handler(wanted) : Reply::refusal(kUnknownPath);
    std::lock_guard<std::mutex> lock(mutex);
    // At the front, so that the search meets a token's latest reply before an older "come back
    // later".
    given.emplace_front(wanted.token, reply);
    if (given.size() > kMostReplies) given.pop_back();
    return reply;
}

// Needs the mutex held, for it reads the log and the clock, and at least one key, for the
// remainder below.
std::string GameServer::write(const Reply& reply, bool rightly) const {
    // Each answer with another key, as it comes.
    auto key = std::next(keys.begin(), static_cast<long>(log.size() % keys.size()));
    // The signature covers the canonical text while the value is sent as written, so its spacing
    // and order are free. One space added to the signed text is enough to make it wrong.
    std::string signature = sign(canonicalText(reply.value) + (rightly ? "" : " "), key->second);
    return "{\"code\":" + std::to_string(reply.code) + ",\"index\":\"" + key->first + "\",\"key\":\"" +
           signature + "\",\"date\":\"" + dateText(clock ? clock() : std::time(nullptr)) +
           "\",\"access_token\":\"" + reply.accessToken +
           "\",\"resource_update_required\":" + (reply.resourceUpdateRequired ? "true" : "false") +
           ",\"value\":" + reply.value + "}";
}

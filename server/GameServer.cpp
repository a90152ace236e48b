#include "server/GameServer.h"

#include <cJSON.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <cfloat>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <memory>

namespace {

constexpr std::size_t kMostRequests = 1000;
constexpr int kUnknownPath = 404;

using Json = std::unique_ptr<cJSON, decltype(&cJSON_Delete)>;

Json parse(const std::string& text) {
    return {cJSON_ParseWithLength(text.data(), text.size()), cJSON_Delete};
}

std::string printed(const cJSON* item) {
    char* text = cJSON_PrintUnformatted(item);
    std::string copy = text ? text : "";
    cJSON_free(text);
    return copy;
}

std::string textOf(const cJSON* object, const char* name) {
    const char* text = cJSON_GetStringValue(cJSON_GetObjectItemCaseSensitive(object, name));
    return text ? text : "";
}

bool isNumber(const std::string& key) {
    return !key.empty() && key.find_first_not_of("0123456789") == std::string::npos;
}

bool comesBefore(const cJSON* a, const cJSON* b) {
    std::string left = a->string, right = b->string;
    if (isNumber(left) && isNumber(right)) return std::atoi(left.c_str()) < std::atoi(right.c_str());
    return left < right;
}

std::string numberText(double number) {
    const char* format = "%g";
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

std::string canonical(const cJSON* item) {
    if (cJSON_IsNumber(item)) return numberText(item->valuedouble);
    if (!cJSON_IsArray(item) && !cJSON_IsObject(item)) return printed(item);
    std::vector<const cJSON*> children;
    for (const cJSON* child = item->child; child; child = child->next) children.push_back(child);
    bool isObject = cJSON_IsObject(item);
    if (isObject) std::stable_sort(children.begin(), children.end(), comesBefore);
    std::string text;
    for (const cJSON* child : children) {
        if (!text.empty()) text += ',';
        if (isObject) {
            Json key(cJSON_CreateString(child->string), cJSON_Delete);
            text += printed(key.get()) + ":";
        }
        text += canonical(child);
    }
    return isObject ? "{" + text + "}" : "[" + text + "]";
}

std::string gameTime() {
    std::time_t now = std::time(nullptr) + 9 * 3600;
    std::tm fields{};
    gmtime_r(&now, &fields);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &fields);
    return text;
}

}  // namespace

double GameServer::Request::number(const std::string& name) const {
    Json all = parse(parameters);
    const cJSON* item = cJSON_GetObjectItemCaseSensitive(all.get(), name.c_str());
    return cJSON_IsNumber(item) ? item->valuedouble : 0;
}

std::string GameServer::Request::text(const std::string& name) const {
    return textOf(parse(parameters).get(), name.c_str());
}

GameServer::GameServer(Keys keys) : keys(std::move(keys)) {
    http.setHandler([this](const StandInServer::Request& post) { return serve(post); });
}

void GameServer::answer(const std::string& path, const Reply& reply) {
    handle(path, [reply](const Request&) { return reply; });
}

void GameServer::handle(const std::string& path, Handler handler) {
    std::lock_guard<std::mutex> lock(mutex);
    handlers[path] = std::move(handler);
}

void GameServer::disturb(Fault fault, int times) {
    std::lock_guard<std::mutex> lock(mutex);
    faults.insert(faults.end(), static_cast<std::size_t>(times), fault);
}

void GameServer::setDate(const std::string& text) {
    std::lock_guard<std::mutex> lock(mutex);
    date = text;
}

std::vector<GameServer::Request> GameServer::requests() const {
    std::lock_guard<std::mutex> lock(mutex);
    return {log.begin(), log.end()};
}

std::string GameServer::canonicalText(const std::string& json) {
    Json tree = parse(json);
    return tree ? canonical(tree.get()) : "";
}

std::string GameServer::sign(const std::string& canonicalText, const std::string& key) {
    std::string escaped;
    for (char character : canonicalText) {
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
    Json envelope = parse(post.body);
    const cJSON* value = cJSON_GetObjectItemCaseSensitive(envelope.get(), "value");
    auto key = keys.find(textOf(envelope.get(), "index"));
    if (!value || key == keys.end() || sign(canonical(value), key->second) != textOf(envelope.get(), "key")) {
        return StandInServer::Answer("wrong signature", 403);
    }
    Request request;
    request.path = post.path.substr(1);
    request.parameters = printed(value);
    request.token = textOf(envelope.get(), "token");
    request.accessToken = textOf(envelope.get(), "access_token");
    Reply reply = replyTo(request);

    std::lock_guard<std::mutex> lock(mutex);
    // A transfer library may send a request again by itself: that counts as the same try.
    if (request.token != lastToken) {
        lastToken = request.token;
        lastFault.reset();
        if (!faults.empty()) {
            lastFault = faults.front();
            faults.pop_front();
        }
    }
    if (!lastFault) return StandInServer::Answer(write(reply, true));
    Fault fault = *lastFault;
    using Broken = StandInServer::Answer::Fault;
    if (fault == Fault::wrongSignature) return StandInServer::Answer(write(reply, false));
    return StandInServer::Answer::broken(fault == Fault::halfAnswer ? Broken::half : Broken::close,
                                         write(reply, true));
}

GameServer::Reply GameServer::replyTo(const Request& request) {
    Request wanted = request;
    Handler handler;
    {
        std::lock_guard<std::mutex> lock(mutex);
        log.push_back(request);
        if (log.size() > kMostRequests) log.pop_front();
        if (request.path == "common/retry") {
            wanted.token = request.text("request_token");
            wanted.path = request.text("api").substr(1);
            for (const Request& earlier : log) {
                if (earlier.token == wanted.token) wanted.parameters = earlier.parameters;
            }
        }
        auto done = given.find(wanted.token);
        // What only said "come back later" hasn't been done.
        if (done != given.end() && done->second.code != -4000) return done->second;
        auto found = handlers.find(wanted.path);
        if (found == handlers.end()) found = handlers.find("");
        if (found != handlers.end()) handler = found->second;
    }
    Reply reply = handler ? handler(wanted) : Reply::refusal(kUnknownPath);
    std::lock_guard<std::mutex> lock(mutex);
    if (given.size() > kMostRequests) given.clear();
    return given[wanted.token] = reply;
}

std::string GameServer::write(const Reply& reply, bool rightly) const {
    // Each answer with another key, as it comes.
    auto key = std::next(keys.begin(), static_cast<long>(log.size() % keys.size()));
    std::string signature = sign(canonicalText(reply.value) + (rightly ? "" : " "), key->second);
    return "{\"code\":" + std::to_string(reply.code) + ",\"index\":\"" + key->first + "\",\"key\":\"" +
           signature + "\",\"date\":\"" + (date.empty() ? gameTime() : date) + "\",\"access_token\":\"" +
           reply.accessToken +
           "\",\"resource_update_required\":" + (reply.resourceUpdateRequired ? "true" : "false") +
           ",\"value\":" + reply.value + "}";
}

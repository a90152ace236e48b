#pragma once

#include "server/Json.h"
#include "server/StandInServer.h"

#include <ctime>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// Stands in for the game's server on the loopback address: takes signed requests, checks them, and signs its
// answers.
//
//     GameServer server(keys);
//     server.answer("giftbox/unreceived_list", R"({"gifts": []})");
//     server.answer("quest/solo/scan", GameServer::Reply::refusal(2001));
//     server.handle("unit/sell", [](const GameServer::Request& request) {
//         return request.number("player_id") == 7 ? "{}" : GameServer::Reply::refusal(1);
//     });
//
// Requests of web pages are refused. As the real one it does the work of a request once. Who didn't get the
// answer asks "common/retry" for it, with the request's token; the same token on the same path again is
// refused with status 409.
class GameServer {
public:
    using Json = world::Json;
    using Keys = std::map<std::string, std::string>;  // by index, "A1" to "D4"

    struct Request {
        std::string path;  // "unit/sell"
        Json parameters;   // with the header
        std::string token, accessToken;

        // A member of the parameters; 0 or "" when it isn't there.
        double number(const std::string& name) const { return parameters[name].real(); }
        std::string text(const std::string& name) const { return parameters[name].string(); }
    };

    struct Reply {
        std::string value = "{}";  // JSON
        int code = 0;
        std::string accessToken;
        bool resourceUpdateRequired = false;

        Reply() = default;
        Reply(std::string value, int code = 0) : value(std::move(value)), code(code) {}
        Reply(const char* value) : value(value) {}
        static Reply refusal(int code) { return Reply("{}", code); }
    };
    // Runs on the server's threads, one request at a time.
    using Handler = std::function<Reply(const Request&)>;

    enum class Fault { notArrived, noAnswer, halfAnswer, wrongSignature };

    using Clock = std::function<std::time_t()>;

    explicit GameServer(Keys keys, const std::vector<int>& ports = {0});  // the first that is free

    std::string address() const { return http.url("/"); }  // "http://127.0.0.1:41234/"
    int port() const { return http.port(); }

    // For a path, or with "" for every path that has no answer of its own; those else get code 404.
    void answer(const std::string& path, const Reply& reply);
    void handle(const std::string& path, Handler handler);
    // The next request for the path gets this code, those after it their usual answer.
    void refuseOnce(const std::string& path, int code = 2001);
    // Answers every GET, which else get status 404.
    void setFiles(StandInServer::Handler handler);
    // Where players meet, on this computer: GET /realtime tells it. 0: nowhere.
    void setRoomsPort(int port);
    // What the next answers suffer on their way, whatever the path. The work has been done, unless the
    // request itself hasn't arrived.
    void disturb(Fault fault, int times = 1);
    bool isDisturbed() const;  // some of that is still to come
    // Which date answers bear; null: the computer's.
    void setClock(Clock clock);

    // What an earlier run has answered to a token: asked where this one doesn't know it. From any thread.
    using Memory = std::function<std::optional<Reply>(const Request& request, const std::string& token)>;
    void setMemory(Memory memory);

    // Those with a right signature, oldest first; the last thousand.
    std::vector<Request> requests() const;
    int countOf(const std::string& path) const;

    // How client and server write a value before they sign it: members in order, no spaces, numbers short.
    static std::string canonicalText(const std::string& json);
    static std::string sign(const std::string& canonicalText, const std::string& key);

private:
    StandInServer::Answer serve(const StandInServer::Request& post);
    std::optional<Reply> replyTo(const Request& request);
    std::string write(const Reply& reply, bool rightly) const;

    const Keys keys;
    mutable std::mutex mutex;
    std::map<std::string, Handler> handlers;
    std::map<std::string, int> refusals;  // codes, by path
    StandInServer::Handler files;
    int roomsPort = 0;
    std::deque<Fault> faults;
    Clock clock;
    Memory memory;
    std::deque<Request> log;
    std::deque<std::pair<std::string, Reply>> given;  // by the first try's token; newest first
    StandInServer http;                               // last: its threads use the others
};

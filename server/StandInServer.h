#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// A small HTTP server on the loopback address with answers to order, in place of the game's servers:
//
//     StandInServer server;
//     server.answer("/auth/login", StandInServer::Answer("{}"));
//     server.answer("/list", {StandInServer::Answer::error(503), StandInServer::Answer("second try")});
//     ... server.url("/auth/login") ... server.requests().back().body
class StandInServer {
public:
    struct Request {
        std::string method, path, query, body;
        std::map<std::string, std::string> headers;  // names in lower case
    };

    struct Answer {
        enum class Fault {
            none,
            stall,  // headers and half of the body, then nothing more until the server ends
            half,   // the connection closes in the middle of the body
            close,  // the connection closes without a word
        };

        int status = 200;
        std::string body;
        std::map<std::string, std::string> headers;  // "Location", "Content-Type"
        double delay = 0;                            // seconds
        double bytesPerSecond = 0;                   // 0: all at once
        Fault fault = Fault::none;

        Answer() = default;
        explicit Answer(std::string body, int status = 200) : status(status), body(std::move(body)) {}
        static Answer error(int status) { return Answer("", status); }
        static Answer broken(Fault fault, std::string body = std::string(1000, 'x')) {
            Answer answer(std::move(body));
            answer.fault = fault;
            return answer;
        }
        static Answer late(double seconds, std::string body) {
            Answer answer(std::move(body));
            answer.delay = seconds;
            return answer;
        }
    };
    // Runs on the server's threads, one request at a time.
    using Handler = std::function<Answer(const Request&)>;

    // On the first of these ports that is free; 0: any.
    explicit StandInServer(const std::vector<int>& ports = {0});
    ~StandInServer();
    StandInServer(const StandInServer&) = delete;
    StandInServer& operator=(const StandInServer&) = delete;

    int port() const;  // 0: none was free
    std::string url(const std::string& path = "/") const;

    // An answer a try; the last one is given for all further tries.
    void answer(const std::string& path, std::vector<Answer> tries);
    void answer(const std::string& path, Answer always) {
        answer(path, std::vector<Answer>{std::move(always)});
    }
    // For all other paths, which else get status 404.
    void setHandler(Handler handler);

    std::vector<Request> requests() const;  // oldest first; the last thousand
    void clearRequests();

private:
    struct State;
    std::unique_ptr<State> state;
};

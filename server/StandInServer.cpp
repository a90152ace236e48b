/*
 * Runs a small HTTP server on the loopback address, which gives prepared answers and can delay,
 * slow down or break them. One thread accepts connections and starts another for each, which reads
 * requests in turn, logs them and answers from the path's queue or else through the handler. State
 * is shared by these threads and the owner under one mutex. The destructor wakes whoever waits,
 * then joins all threads before it closes their sockets.
 */
#include "server/StandInServer.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <list>
#include <mutex>
#include <thread>
#include <utility>

namespace {

constexpr std::size_t kLargestHead = 64 * 1024, kLargestBody = 64 * 1024 * 1024, kMostRequests = 1000;

// tolower needs a value that isn't negative, hence the unsigned char. Header names are stored this
// way, so they are found however the client writes them.
std::string lowerCase(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

std::string trimmed(const std::string& text) {
    std::size_t first = text.find_first_not_of(" \t"), last = text.find_last_not_of(" \t\r");
    return first == std::string::npos ? "" : text.substr(first, last - first + 1);
}

bool sendAll(int socket, const std::string& bytes) {
    for (std::size_t sent = 0; sent < bytes.size();) {
        // send may take only a part, so the loop goes on from there. MSG_NOSIGNAL turns a
        // connection closed by the client into an error here; without it the signal could end the
        // whole program.
        ssize_t count = send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return false;
        sent += static_cast<std::size_t>(count);
    }
    return true;
}

// Reads one request; `rest` keeps what already belongs to the next one. False at the end of the connection.
bool readRequest(int socket, std::string& rest, StandInServer::Request& request) {
    auto readMore = [&] {
        char buffer[16384];
        ssize_t count = recv(socket, buffer, sizeof buffer, 0);
        if (count > 0) rest.append(buffer, static_cast<std::size_t>(count));
        return count > 0;
    };
    std::size_t end;
    while ((end = rest.find("\r\n\r\n")) == std::string::npos) {
        // The limit is checked before each read, so a head that doesn't end can't grow the buffer
        // without bound.
        if (rest.size() > kLargestHead || !readMore()) return false;
    }
    std::string head = rest.substr(0, end);
    // Also drops the empty line. What stays is the start of the body, or of the next request if
    // there is no body.
    rest.erase(0, end + 4);

    std::size_t lineEnd = head.find("\r\n");
    std::string line = head.substr(0, lineEnd);
    // The path lies between the first and the last space: "GET /a?b=1 HTTP/1.1" gives the method
    // "GET", the path "/a" and the query "b=1". A line with fewer than two spaces ends the
    // connection.
    std::size_t first = line.find(' '), second = line.rfind(' ');
    if (first == std::string::npos || second <= first) return false;
    request.method = line.substr(0, first);
    request.path = line.substr(first + 1, second - first - 1);
    std::size_t mark = request.path.find('?');
    if (mark != std::string::npos) {
        request.query = request.path.substr(mark + 1);
        request.path.resize(mark);
    }
    while (lineEnd != std::string::npos) {
        std::size_t begin = lineEnd + 2;
        lineEnd = head.find("\r\n", begin);
        std::string header = head.substr(begin, lineEnd == std::string::npos ? lineEnd : lineEnd - begin);
        std::size_t colon = header.find(':');
        if (colon != std::string::npos) {
            // If a header comes twice, the later one replaces the earlier.
            request.headers[lowerCase(header.substr(0, colon))] = trimmed(header.substr(colon + 1));
        }
    }

    // Without this header the text is empty and the length 0, so the request has no body.
    std::size_t length = std::strtoul(request.headers["content-length"].c_str(), nullptr, 10);
    if (length > kLargestBody) return false;
    // Such a client may hold its body back until it gets this line, so it has to go out before the
    // body is read.
    if (lowerCase(request.headers["expect"]) == "100-continue")
        sendAll(socket, "HTTP/1.1 100 Continue\r\n\r\n");
    while (rest.size() < length) {
        if (!readMore()) return false;
    }
    request.body = rest.substr(0, length);
    rest.erase(0, length);
    return true;
}

}  // namespace

// Lives behind a pointer that the threads use, too. `mutex` guards the end flag, the answers, the
// handler, the log and the list of connections.
struct StandInServer::State {
    int listener = -1, port = 0;
    std::thread acceptor;

    mutable std::mutex mutex;
    std::condition_variable ending;
    bool ends = false;
    std::map<std::string, std::deque<Answer>> answers;
    Handler handler;
    // Lets the handler run one call at a time, apart from `mutex`, so a slow handler doesn't hold
    // up prepared answers and may itself call the server's methods that lock `mutex`.
    std::mutex handling;
    std::deque<Request> log;
    struct Connection {
        int socket;
        bool done = false;
        std::thread thread;
    };
    // A list, because each thread keeps a reference to its connection, which has to stay valid
    // while others are added and removed.
    std::list<Connection> connections;

    // False when the server ends before.
    bool wait(double seconds) {
        std::unique_lock<std::mutex> lock(mutex);
        // wait_for answers the state of the flag, so the result is true when the full time has
        // passed. The flag is also checked first, so no wait starts after the end.
        return !ending.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return ends; });
    }

    Answer answerTo(const Request& request) {
        Handler other;
        {
            std::lock_guard<std::mutex> lock(mutex);
            log.push_back(request);
            if (log.size() > kMostRequests) log.pop_front();
            auto found = answers.find(request.path);
            if (found != answers.end() && !found->second.empty()) {
                Answer answer = found->second.front();
                // The last answer stays for good: after A and B are set, the requests get A, B, B
                // and so on.
                if (found->second.size() > 1) found->second.pop_front();
                return answer;
            }
            // Copied under the lock and called after it is released, so setHandler can replace it
            // meanwhile.
            other = handler;
        }
        std::lock_guard<std::mutex> lock(handling);
        return other ? other(request) : Answer("not found", 404);
    }

    // False when the connection is to be closed.
    bool give(int socket, const Request& request, const Answer& answer) {
        if (answer.delay > 0 && !wait(answer.delay)) return false;
        if (answer.fault == Answer::Fault::close) return false;
        std::string head = "HTTP/1.1 " + std::to_string(answer.status) + " Answer\r\n";
        for (const auto& header : answer.headers) head += header.first + ": " + header.second + "\r\n";
        // Gives the full length even for HEAD and for answers that break off, so the client can
        // tell that half a body is missing.
        head += "Content-Length: " + std::to_string(answer.body.size()) + "\r\n\r\n";
        std::string body = request.method == "HEAD" ? "" : answer.body;
        if (answer.fault != Answer::Fault::none) {
            sendAll(socket, head + body.substr(0, body.size() / 2));
            // Leaves the connection open and silent for up to an hour, or until the server ends.
            // Other faults that get here close it right after the half.
            if (answer.fault == Answer::Fault::stall) wait(3600);
            return false;
        }
        if (answer.bytesPerSecond <= 0 || body.empty()) return sendAll(socket, head + body);
        constexpr std::size_t kPart = 64 * 1024;
        for (std::size_t sent = 0; sent < body.size(); sent += kPart) {
            // exchange hands out the head once and leaves it empty, so only the first part carries
            // it. At 65536 bytes per second there is one part a second.
            if (!sendAll(socket, std::exchange(head, "") + body.substr(sent, kPart))) return false;
            if (!wait(static_cast<double>(kPart) / answer.bytesPerSecond)) return false;
        }
        return true;
    }

    void serve(Connection& connection) {
        int on = 1;
        setsockopt(connection.socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        std::string rest;
        for (;;) {
            Request request;
            if (!readRequest(connection.socket, rest, request) ||
                !give(connection.socket, request, answerTo(request))) {
                break;
            }
        }
        // Only shuts the socket down. It is closed after this thread is joined, so its number
        // can't pass to another connection while the destructor may still use it.
        shutdown(connection.socket, SHUT_RDWR);
        std::lock_guard<std::mutex> lock(mutex);
        connection.done = true;
    }

    void accept() {
        for (;;) {
            int socket = ::accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
            std::lock_guard<std::mutex> lock(mutex);
            // Checked under the lock: a connection that arrives during the end is closed here,
            // since the destructor has already gone through the list.
            if (ends || socket < 0) {
                if (socket >= 0) close(socket);
                return;
            }
            // Finished threads are cleared away when the next connection comes, not by a timer, so
            // some may linger until then or until the destructor.
            for (auto old = connections.begin(); old != connections.end();) {
                if (!old->done) {
                    ++old;
                    continue;
                }
                old->thread.join();
                close(old->socket);
                old = connections.erase(old);
            }
            Connection& connection = connections.emplace_back();
            connection.socket = socket;
            // Started while the lock is held, so nobody else sees the entry before its thread is
            // set.
            connection.thread = std::thread([this, &connection] { serve(connection); });
        }
    }
};

StandInServer::StandInServer(const std::vector<int>& ports) : state(std::make_unique<State>()) {
    state->listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int on = 1;
    setsockopt(state->listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    // Takes the first port in the list that is free. If none is, or listening fails, no thread
    // starts and port() stays 0.
    const bool isBound = std::any_of(ports.begin(), ports.end(), [&](int port) {
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        return bind(state->listener, plain, length) == 0;
    });
    if (!isBound || listen(state->listener, 64) != 0) return;
    // Asks for the real port, since binding to 0 lets the system choose one.
    getsockname(state->listener, plain, &length);
    state->port = ntohs(address.sin_port);
    state->acceptor = std::thread([this] { state->accept(); });
}

StandInServer::~StandInServer() {
    {
        std::lock_guard<std::mutex> lock(state->mutex);
        // Set before the wake-up below, under the lock, so a thread can't miss it between its
        // check and its sleep.
        state->ends = true;
        for (State::Connection& connection : state->connections) shutdown(connection.socket, SHUT_RDWR);
    }
    state->ending.notify_all();
    // Wakes the acceptor out of its blocking call. Once it is joined, the list no longer changes
    // and can be walked without the lock, which the connection threads still need in order to
    // finish.
    shutdown(state->listener, SHUT_RDWR);
    if (state->acceptor.joinable()) state->acceptor.join();
    for (State::Connection& connection : state->connections) {
        connection.thread.join();
        close(connection.socket);
    }
    close(state->listener);
}

int StandInServer::port() const {
    return state->port;
}

std::string StandInServer::url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(state->port) + path;
}

void StandInServer::answer(const std::string& path, std::vector<Answer> tries) {
    std::lock_guard<std::mutex> lock(state->mutex);
    // Replaces what was left for this path. An empty list sends its requests to the handler again.
    state->answers[path].assign(tries.begin(), tries.end());
}

void StandInServer::setHandler(Handler handler) {
    std::lock_guard<std::mutex> lock(state->mutex);
    state->handler = std::move(handler);
}

// Answers a copy, the oldest first, which holds at most the last 1000 requests.
std::vector<StandInServer::Request> StandInServer::requests() const {
    std::lock_guard<std::mutex> lock(state->mutex);
    return {state->log.begin(), state->log.end()};
}

void StandInServer::clearRequests() {
    std::lock_guard<std::mutex> lock(state->mutex);
    state->log.clear();
}

/*
 * Carries a Service to other programs of this computer. Bytes from each socket are cut into
 * frames, hear() turns these into calls on the service, and tellAll() fetches what the service has
 * to say and writes it out. A timer gives the service its time. After the constructor has set up
 * the first handlers, all of this runs in one io_context on one thread, so State needs no locks. A
 * client has to begin with a visitor frame that holds the password; any other beginning closes its
 * socket.
 */
#include "platform/kits/realtime/Relay.h"

#include "platform/kits/realtime/Service.h"
#include "platform/kits/realtime/Wire.h"

#include <openssl/crypto.h>

#include <array>
#include <boost/asio.hpp>
#include <chrono>
#include <deque>
#include <list>
#include <thread>

using boost::asio::ip::tcp;
using Clock = std::chrono::steady_clock;

namespace engine::realtime {
namespace {

// What a client sends is answered at once from read(). The tick serves what comes with time alone:
// timeouts, late frames, cuts, and the news that somebody else's connection has closed.
constexpr std::chrono::milliseconds kTick{10};

// A client's socket. It lives until nothing of it is under way any more.
struct Connection {
    explicit Connection(tcp::socket socket) : socket(std::move(socket)) {}

    struct Late {
        Clock::time_point due;
        std::string frame;
    };
    tcp::socket socket;
    FrameReader reader{kMostRequestBytes};
    std::array<char, 16 << 10> arrived;
    // Sorted by `due`, since each frame gets the same delay; so write() looks at the front alone.
    std::deque<Late> late;
    std::string waiting, leaving;  // `leaving` is what the system takes just now
    // 0 until a visitor frame has been accepted, and again after close().
    Service::SessionId session = 0;
    Clock::time_point since = Clock::now();
    // `isCut`: nothing is read or written any more, though the socket stays open. `ends`: the
    // dropped message is queued, and write() closes the socket once everything has left.
    bool isCut = false, ends = false;
};
using ConnectionPtr = std::shared_ptr<Connection>;

// Takes as long for any guess: how much of it is right can't be measured.
bool isSame(const std::string& secret, const std::string& guess) {
    // Sizes first: CRYPTO_memcmp takes one length for both and would read past the end of a
    // shorter guess.
    return secret.size() == guess.size() && CRYPTO_memcmp(secret.data(), guess.data(), secret.size()) == 0;
}

}  // namespace

struct Relay::State {
    State(Faults faults, std::string password) : faults(faults), password(std::move(password)) {}

    // After a failure the acceptor is closed again, because open() for the next port fails on one
    // that is still open.
    bool listen(int port) {
        boost::system::error_code failed;
        // For port 0 the system picks a free one, which is why the constructor asks the acceptor
        // for the real number.
        const tcp::endpoint place(boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(port));
        acceptor.open(place.protocol(), failed);
        acceptor.set_option(tcp::acceptor::reuse_address(true), failed);
        acceptor.bind(place, failed);
        if (!failed) acceptor.listen(boost::asio::socket_base::max_listen_connections, failed);
        if (failed) acceptor.close();
        return acceptor.is_open();
    }

    void accept() {
        acceptor.async_accept([this](boost::system::error_code failed, tcp::socket socket) {
            if (!acceptor.is_open()) return;
            if (!failed) {
                boost::system::error_code ignored;
                socket.set_option(tcp::no_delay(true), ignored);
                read(connections.emplace_back(std::make_shared<Connection>(std::move(socket))));
            }
            // After a failed accept too, or nobody else could come in.
            accept();
        });
    }

    // One read at a time: the next starts when the last has been handled, so `arrived` isn't
    // overwritten while in use. The handler holds `client`, which keeps the buffer alive after the
    // list has let go of it.
    void read(const ConnectionPtr& client) {
        client->socket.async_read_some(
            boost::asio::buffer(client->arrived),
            [this, client](boost::system::error_code failed, std::size_t size) {
                // No new read follows, so the service hears nothing more and the session runs into
                // its timeout.
                if (client->isCut) return;
                const auto hear = [&](Frame kind, const msgpack::object& content) {
                    return this->hear(*client, kind, content);
                };
                if (failed || !client->reader.read({client->arrived.data(), size}, hear))
                    return close(*client);
                tellAll();
                read(client);
            });
    }

    // False for what a client doesn't say.
    bool hear(Connection& client, Frame kind, const msgpack::object& content) {
        // A second visitor frame, with a session already open, ends up in the last `else` and
        // closes the connection. Content that doesn't convert throws, and FrameReader::read makes
        // false of that.
        if (kind == Frame::visitor && client.session == 0) {
            const Visitor visitor = content.as<Visitor>();
            if (!isSame(password, visitor.password)) return false;
            client.session = service.open(visitor.applicationId, visitor.version, visitor.userName,
                                          visitor.timeoutMilliseconds);
            if (faults.refuseEvery > 0) tell(client, writeFrame(Frame::refusals, faults.refuseEvery));
            return true;
        }
        if (client.session == 0) return false;
        if (kind == Frame::request) {
            // A Request can't be built without a kind; convert() then writes into its members.
            Request request(Request::Kind::leaveLobby);
            content.convert(request);
            service.handle(client.session, request);
        } else if (kind == Frame::ping) {
            service.hear(client.session);
            tell(client, writeFrame(Frame::pong, content.as<std::int64_t>()));
        } else {
            return false;
        }
        return true;
    }

    // Clients leave the list only here, after both loops. close() just shuts the socket, so
    // write() may call it while the list is being walked.
    void tellAll() {
        for (const ConnectionPtr& client : connections) {
            if (client->session == 0 || client->ends) continue;
            std::vector<Message> messages;
            service.collect(client->session, messages);
            for (const Message& message : messages) {
                tell(*client, writeFrame(Frame::message, message));
                client->ends |= message.kind == Message::Kind::dropped;
            }
        }
        for (const ConnectionPtr& client : connections) write(client);
        connections.remove_if([](const ConnectionPtr& client) { return !client->socket.is_open(); });
    }

    void tell(Connection& client, std::string frame) {
        if (faults.delay > 0)
            client.late.push_back({Clock::now() + std::chrono::milliseconds(faults.delay), std::move(frame)});
        else
            client.waiting += frame;
    }

    void write(const ConnectionPtr& client) {
        if (!client->socket.is_open() || client->isCut) return;
        while (!client->late.empty() && client->late.front().due <= Clock::now()) {
            client->waiting += client->late.front().frame;
            client->late.pop_front();
        }
        // Comes before the check of `leaving`: when a client stops reading, its write stays under
        // way and `waiting` grows behind it.
        if (client->waiting.size() > kMostWaiting) return close(*client);
        if (!client->leaving.empty()) return;
        if (client->waiting.empty()) {
            if (client->ends && client->late.empty()) close(*client);
            return;
        }
        // async_write needs its buffer unchanged until it is done, so new frames gather in
        // `waiting` meanwhile. `leaving` is empty here, and the swap leaves `waiting` empty.
        client->leaving.swap(client->waiting);
        boost::asio::async_write(client->socket, boost::asio::buffer(client->leaving),
                                 [this, client](boost::system::error_code failed, std::size_t) {
                                     client->leaving.clear();
                                     if (failed) return close(*client);
                                     write(client);
                                 });
    }

    // The others hear of it with the next tick.
    void close(Connection& client) {
        // Can run twice for one client, as closing also ends its pending read with an error. The
        // session is 0 by then, an id that the service never gives out.
        boost::system::error_code ignored;
        client.socket.close(ignored);
        service.close(client.session);
        client.session = 0;
    }

    void tick() {
        timer.expires_after(kTick);
        timer.async_wait([this](boost::system::error_code stopped) {
            if (stopped) return;
            const auto now = Clock::now();
            const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(now - last);
            // Not `last = now`, which would lose the fractions: of two ticks 10.6 ms apart the
            // first counts 10 and the second 11.
            last += passed;
            service.advance(passed.count());
            for (const ConnectionPtr& client : connections)
                client->isCut |=
                    faults.cutAfter > 0 && now > client->since + std::chrono::seconds(faults.cutAfter);
            tellAll();
            tick();
        });
    }

    const Faults faults;
    const std::string password;
    Service service;
    // Before the acceptor and the timer, which refer to it and must be gone first.
    boost::asio::io_context context;
    tcp::acceptor acceptor{context};
    boost::asio::steady_timer timer{context};
    Clock::time_point last = Clock::now();
    std::list<ConnectionPtr> connections;
    int port = 0;
    std::thread thread;  // last: it uses the others
};

Relay::Relay(const std::vector<int>& ports, Faults faults, std::string password)
    : state(std::make_unique<State>(faults, std::move(password))) {
    // none_of stops at the first port that works. With none, `port` stays 0 and no thread starts.
    if (std::none_of(ports.begin(), ports.end(), [this](int port) { return state->listen(port); })) return;
    state->port = state->acceptor.local_endpoint().port();
    state->accept();
    state->tick();
    // Only after accept() and tick(): run() returns as soon as it has nothing to wait for.
    state->thread = std::thread([this] { state->context.run(); });
}

Relay::~Relay() {
    // The handlers use State, so the thread has to be over before State is destroyed.
    state->context.stop();
    if (state->thread.joinable()) state->thread.join();
}

int Relay::getPort() const {
    return state->port;
}

}  // namespace engine::realtime

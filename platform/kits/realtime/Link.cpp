/*
 * Gives clients their way to the service: direct calls within this process, or frames over a TCP
 * socket to a relay on the loopback address. Link::open picks one by relayPort, so useRelay
 * affects only links opened after it. Both kinds take their time from the frame clock, and the
 * local one also moves the service's clock on. The socket never waits for data: what can't be
 * written stays in `unsent`, and each receive flushes it and reads what has arrived.
 */
#include "platform/kits/realtime/Link.h"

#include "platform/engine/base/Thread.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/realtime/Service.h"
#include "platform/kits/realtime/Wire.h"

#include <array>
#include <boost/asio.hpp>
#include <chrono>
#include <random>
#include <thread>

using boost::asio::ip::tcp;

namespace engine::realtime {
namespace {

int relayPort = 0;
std::string relayPassword;

std::int64_t frameTime() {
    return static_cast<std::int64_t>(Director::getInstance()->frameClock() * 1000);
}

// The service's clock runs by the time of the frames, however many clients ask for it.
void advanceClock() {
    // Going from 1000 to 1016, the first call adds 16 and later ones in that frame add nothing. If
    // the frame clock falls back, nothing is added and counting goes on from the lower value.
    static std::int64_t last = 0;
    const std::int64_t now = frameTime();
    if (now > last) Service::shared().advance(now - last);
    last = now;
}

class LocalLink : public Link {
public:
    explicit LocalLink(Service::SessionId session) : session(session) {}
    ~LocalLink() override { service.close(session); }

    bool send(const Request& request) override { return service.handle(session, request); }
    bool receive(std::vector<Message>& messages) override { return service.take(session, messages); }
    bool refusesEvent() override { return service.refusesEvent(session); }
    int getPing() const override { return service.ping(session); }
    std::int64_t now() const override {
        // Asking for the time moves the service on, so Client::service, which asks first, finds it
        // up to date.
        advanceClock();
        return service.now();
    }
    int getSession() const override { return session; }

private:
    Service& service = Service::shared();
    const Service::SessionId session;
};

// Nothing blocks but the first call and the last: the relay is on this computer.
class SocketLink : public Link {
public:
    SocketLink(int port, Visitor visitor) {
        socket.connect({boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)}, failed);
        if (failed) return;
        socket.set_option(tcp::no_delay(true), failed);
        // Set only after connecting, so that connect waits for its result, while later reads and
        // writes return at once.
        socket.non_blocking(true, failed);
        visitor.password = relayPassword;
        say(writeFrame(Frame::visitor, visitor));
    }
    // What has been said still arrives, unless the relay hangs.
    ~SocketLink() override {
        // With 1 ms of sleep between tries, this holds up the caller for roughly half a second at
        // most, more if the system sleeps longer.
        constexpr int kMostTries = 500;
        for (int i = 0; i < kMostTries && !failed && !unsent.empty(); ++i) {
            flush();
            if (!unsent.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    bool isOpen() const { return !failed; }

    bool send(const Request& request) override {
        // On false the client queues the request itself. The size is checked before the frame is
        // added, so one frame may go beyond the limit.
        if (unsent.size() > kMostUnsent) return false;
        say(writeFrame(Frame::request, request));
        return true;
    }

    bool receive(std::vector<Message>& messages) override {
        constexpr std::int64_t kPingEvery = 250;
        if (now() >= lastPing + kPingEvery) {
            lastPing = now();
            // The frame clock decides when to ping, but the ping carries real time, as frames are
            // too coarse to measure the way there and back.
            say(writeFrame(Frame::ping, realTime()));
        }
        flush();
        bool isHeard = false;
        std::array<char, 64 << 10> arrived;
        while (!failed) {
            const std::size_t size = socket.read_some(boost::asio::buffer(arrived), failed);
            // Any bytes count, even a lone pong, so an idle relay that answers pings doesn't run
            // into the client's timeout.
            isHeard |= size > 0;
            const auto take = [&](Frame kind, const msgpack::object& content) {
                return this->take(kind, content, messages);
            };
            if (!reader.read({arrived.data(), size}, take)) failed = boost::asio::error::invalid_argument;
        }
        // The normal end of reading: nothing more is there for now. It must be cleared, since a
        // set `failed` means that the connection is lost.
        if (failed == boost::asio::error::would_block) {
            failed.clear();
            return isHeard;
        }
        // A loss is passed on as a message, unless the relay's last one already gave a reason.
        if (messages.empty() || messages.back().kind != Message::Kind::dropped)
            messages.emplace_back(Message::Kind::dropped, kDropped);
        return true;
    }

    // With 4, about one event in four is refused. The test for 0 comes first, as it would be a
    // division by zero.
    bool refusesEvent() override { return refuseEvery > 0 && chance() % refuseEvery == 0; }
    int getPing() const override { return ping; }
    std::int64_t now() const override { return frameTime(); }

private:
    static constexpr std::size_t kMostUnsent = 64 << 10;  // the client keeps what comes after

    static std::int64_t realTime() {
        using namespace std::chrono;
        return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    }

    void say(const std::string& frame) {
        unsent += frame;
        flush();
    }

    void flush() {
        boost::system::error_code full;
        while (!unsent.empty() && !full)
            unsent.erase(0, socket.write_some(boost::asio::buffer(unsent), full));
    }

    bool take(Frame kind, const msgpack::object& content, std::vector<Message>& messages) {
        if (kind == Frame::message) {
            Message message(Message::Kind::event);
            content.convert(message);
            messages.push_back(std::move(message));
        } else if (kind == Frame::pong) {
            // A ping sent at 5000 whose pong is read at 5012 gives 12.
            ping = static_cast<int>(realTime() - content.as<std::int64_t>());
        } else if (kind == Frame::refusals) {
            refuseEvery = content.as<unsigned>();
        } else {
            return false;
        }
        return true;
    }

    // Declared before the socket, which is built on it and has to be destroyed first.
    boost::asio::io_context context;
    tcp::socket socket{context};
    boost::system::error_code failed;
    FrameReader reader{kMostWaiting};
    std::string unsent;
    std::int64_t lastPing = 0;
    int ping = 0;
    unsigned refuseEvery = 0;
    std::minstd_rand chance;
    const WorkUnderWay pace;  // others live in real time
};

}  // namespace

void Link::useRelay(int port, const std::string& password) {
    relayPort = port;
    relayPassword = password;
}

std::unique_ptr<Link> Link::open(const Visitor& visitor) {
    if (relayPort != 0) {
        auto link = std::make_unique<SocketLink>(relayPort, visitor);
        return link->isOpen() ? std::move(link) : nullptr;
    }
    // Brings the clock up to date first, so that time from before the session isn't added once it
    // is open.
    advanceClock();
    const auto session = Service::shared().open(visitor.applicationId, visitor.version, visitor.userName,
                                                visitor.timeoutMilliseconds);
    return session ? std::make_unique<LocalLink>(session) : nullptr;
}

}  // namespace engine::realtime

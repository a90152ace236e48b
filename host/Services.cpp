#include "host/Services.h"

#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/Crypto.h"
#include "platform/android/Http.h"
#include "platform/android/KeyStore.h"
#include "platform/engine/base/Log.h"
#include "platform/kits/realtime/Link.h"
#include "server/WorldServer.h"

#include <filesystem>
#include <fstream>
#include <optional>
#include <random>

using engine::realtime::Link;
using engine::realtime::Relay;
using Quorvane::NetworkManager;
using Quorvane::NetworkManagerKeyHelper;

namespace {

// What a program leaves there for others.
std::string addressFile(const std::string& dataFolder) {
    return dataFolder + "/server/address";
}

// The build's keys are no secret to others on this computer. Requests to its own world are signed with one
// that only this user can read, and the same one opens its rooms: whoever else reaches the ports plays no
// part.
class WorldKey {
public:
    explicit WorldKey(const std::string& dataFolder) : key(engine::secretKey(dataFolder + "/server/key")) {
        // Nobody can join then, and nobody can guess it.
        std::random_device chance;
        if (key.empty()) key = std::to_string(chance()) + std::to_string(chance()) + std::to_string(chance());
    }

    void signRequests() const {
        NetworkManagerKeyHelper::Keys keys = NetworkManagerKeyHelper::keys();
        for (auto& entry : keys) entry.second = engine::hmacSha256Hex("requests " + entry.first, key);
        NetworkManagerKeyHelper::setKeys(keys);
    }
    std::string roomsPassword() const { return engine::hmacSha256Hex("rooms", key); }

private:
    std::string key;
};

// The port of the rooms; 0 where there are none. Nothing when nobody answers.
std::optional<int> askForRooms(const std::string& address) {
    engine::HttpRequest question;
    question.url = address + "realtime";
    question.mostSeconds = 5;
    question.mostBytes = 100;
    const engine::HttpAnswer answer = engine::transfer(question, std::atomic<bool>(false));
    if (answer.status == 0) return std::nullopt;
    return answer.status == 200 ? std::atoi(answer.body.c_str()) : 0;
}

// Answers come as late as over a good connection.
void slowDown() {
    engine::AndroidHost::getInstance().settings().answerDelay = 0.3;
}

}  // namespace

Services::Services() = default;
Services::~Services() = default;

void Services::bring(const std::string& dataFolder, std::time_t clock, const Relay::Faults& faults) {
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "";
    const std::string state = std::filesystem::path(dataFolder) / "server/";
    std::error_code failed;
    std::filesystem::create_directories(state, failed);
    const WorldKey key(dataFolder);
    key.signRequests();
    world =
        std::make_unique<WorldServer>(NetworkManagerKeyHelper::keys(), WorldServer::Folders{build, state});
    if (clock != 0) {
        const std::time_t ahead = clock - std::time(nullptr);
        world->setClock([ahead] { return std::time(nullptr) + ahead; });
    }
    world->setDownloadSpeed(4e6);
    world->listFiles();
    relay = std::make_unique<Relay>(std::vector<int>{world->port() + 1, 0}, faults, key.roomsPassword());
    world->setRoomsPort(relay->getPort());
    std::ofstream(addressFile(dataFolder), std::ios::trunc) << getAddress() << '\n';
    NetworkManager::setServerAddress(getAddress());
    Link::useRelay(relay->getPort(), key.roomsPassword());
    slowDown();
}

bool Services::join(const std::string& dataFolder) {
    std::string address;
    std::ifstream(addressFile(dataFolder)) >> address;
    const auto rooms = address.empty() ? std::nullopt : askForRooms(address);
    if (!rooms) return false;
    NetworkManager::setServerAddress(address);
    const WorldKey key(dataFolder);
    key.signRequests();
    Link::useRelay(*rooms, key.roomsPassword());
    slowDown();
    return true;
}

void Services::use(const std::string& address) {
    const std::string folder = address.back() == '/' ? address : address + "/";
    NetworkManager::setServerAddress(folder);
    const int rooms = askForRooms(folder).value_or(0);
    if (rooms == 0)
        engine::log(engine::LogPriority::info, "host",
                    "%s knows no rooms: nobody else can come into this player's", folder.c_str());
    Link::useRelay(rooms);
}

std::string Services::getAddress() const {
    return world ? world->address() : NetworkManager::serverAddress();
}

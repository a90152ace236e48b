#include "host/Services.h"

#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/Http.h"
#include "platform/engine/base/Log.h"
#include "platform/kits/realtime/Link.h"
#include "server/WorldServer.h"

#include <filesystem>
#include <fstream>
#include <optional>

using engine::realtime::Link;
using engine::realtime::Relay;
using Quorvane::NetworkManager;

namespace {

// What a program leaves there for others.
std::string addressFile(const std::string& dataFolder) {
    return dataFolder + "/server/address";
}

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
    world = std::make_unique<WorldServer>(Quorvane::NetworkManagerKeyHelper::keys(),
                                          WorldServer::Folders{build, state});
    if (clock != 0) {
        const std::time_t ahead = clock - std::time(nullptr);
        world->setClock([ahead] { return std::time(nullptr) + ahead; });
    }
    world->setDownloadSpeed(4e6);
    world->listFiles();
    relay = std::make_unique<Relay>(std::vector<int>{world->port() + 1, 0}, faults);
    world->setRoomsPort(relay->getPort());
    std::ofstream(addressFile(dataFolder), std::ios::trunc) << getAddress() << '\n';
    NetworkManager::setServerAddress(getAddress());
    Link::useRelay(relay->getPort());
    slowDown();
}

bool Services::join(const std::string& dataFolder) {
    std::string address;
    std::ifstream(addressFile(dataFolder)) >> address;
    const auto rooms = address.empty() ? std::nullopt : askForRooms(address);
    if (!rooms) return false;
    NetworkManager::setServerAddress(address);
    Link::useRelay(*rooms);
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

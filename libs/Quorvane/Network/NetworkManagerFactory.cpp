/*
 * Hands out the factory that makes network requests, falling back to a built-in one whenever none
 * is set.
 */
#include "libs/Quorvane/Network/NetworkManagerFactory.h"

#include "libs/Quorvane/Network/NetworkManager.h"

namespace Quorvane {

INetworkManagerFactory* NetworkManagerFactory::instance = nullptr;

INetworkManagerFactory* NetworkManagerFactory::getInstance() {
    static NetworkManagerFactory standard;
    // Tested on every call, so a factory set to null gives way to the standard one here.
    if (!instance) instance = &standard;
    return instance;
}

INetworkManager* NetworkManagerFactory::createManager() {
    auto* manager = new NetworkManager;
    manager->autorelease();
    return manager;
}

}  // namespace Quorvane

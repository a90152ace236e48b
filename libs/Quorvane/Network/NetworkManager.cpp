#include "libs/Quorvane/Network/NetworkManager.h"

#include "libs/Quorvane/Network/NetworkCache.h"
#include "libs/Quorvane/Network/NetworkManagerFactory.h"

namespace Quorvane {

INetworkManager* NetworkManager::create() {
    return NetworkManagerFactory::getInstance()->createManager();
}

NetworkManager::~NetworkManager() = default;

void NetworkManager::setTarget(Ref* newTarget, SuccessHandler newSuccess, FailureHandler newFailure) {
    target = newTarget;
    success = newSuccess;
    failure = newFailure;
}

void NetworkManager::asyncConnection(const std::string& newPath, const ValueMap& newParameters) {
    path = newPath;
    parameters = newParameters;
    NetworkCache::shared()->addManager(this);
}

void NetworkManager::executeConnection() {
    fail(-1);
}

void NetworkManager::fail(int code) {
    if (target && failure) (target->*failure)(code);
    releaseData();
}

void NetworkManager::releaseData() {
    target.reset();
    NetworkCache::shared()->popQueue();
}

}  // namespace Quorvane

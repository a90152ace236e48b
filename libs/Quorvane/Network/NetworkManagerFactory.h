#pragma once

namespace Quorvane {

class INetworkManager;

// Makes the requests of all controllers. Tests and the tutorial put their own in place.
class INetworkManagerFactory {
public:
    virtual ~INetworkManagerFactory() = default;
    // A request in the release pool.
    virtual INetworkManager* createManager() = 0;
};

class NetworkManagerFactory : public INetworkManagerFactory {
public:
    // The one in use: this class itself until another is set.
    static INetworkManagerFactory* getInstance();
    // The caller keeps the factory alive; null stands for this class again.
    static void setInstance(INetworkManagerFactory* factory) { instance = factory; }

    INetworkManager* createManager() override;

private:
    static INetworkManagerFactory* instance;
};

}  // namespace Quorvane

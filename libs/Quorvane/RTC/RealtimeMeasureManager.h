#pragma once

#include "platform/engine/base/Ref.h"
#include "platform/kits/realtime/Client.h"

#include <memory>
#include <string>

namespace Quorvane::RTC::Photon {

struct RealtimeMeasureDelegate {
    virtual ~RealtimeMeasureDelegate() = default;
    virtual void onSucceedMeasure(std::string token, int roundTripTime) {}  // milliseconds
    virtual void onFailedMeasure(std::string token) {}
};

// Connects to one region of the real-time service, only to learn whether it answers, and leaves it again.
class RealtimeMeasureManager : public engine::Ref, public engine::realtime::Listener {
public:
    // The delegate hears one result, from inside a timer. It has to live until then.
    explicit RealtimeMeasureManager(RealtimeMeasureDelegate* delegate) : measureDelegate(delegate) {}
    ~RealtimeMeasureManager() override;

    void startMeasure(const std::string& applicationId, const std::string& regionToken);

    void connectReturn(int code, const std::string& text) override;
    void disconnectReturn() override;
    void onAvailableRegions(const std::vector<std::string>& tokens,
                            const std::vector<std::string>& servers) override;

private:
    std::unique_ptr<engine::realtime::Client> client;
    std::string token;
    bool measureSucceeded = false;
    RealtimeMeasureDelegate* measureDelegate;
};

}  // namespace Quorvane::RTC::Photon

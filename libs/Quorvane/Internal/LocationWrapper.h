#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

// A place as the device's location service tells it, in degrees.
struct Coordinate {
    double latitude = 0;
    double longitude = 0;
    bool isValid = false;
    double extra = 0;  // passed on as it comes
};

enum class GetLocationError { Denied, TimeOut, Failed, Unexpected };
enum class GetLocationAccuracy { Default, Level1, Level2, Level3, Level4 };

namespace Internal {

// Asks the device where it is, one question at a time. Main thread.
class LocationWrapper {
public:
    using SuccessHandler = void (Ref::*)(Coordinate place);
    using FailureHandler = void (Ref::*)(GetLocationError error, const std::string& reason);

    static LocationWrapper* getInstance();
    static bool isLocationEnable();

    // The target lives until it has been answered. Always true.
    bool getLocationInfo(Ref* target, SuccessHandler onSuccess, FailureHandler onFail, float timeout,
                         GetLocationAccuracy accuracy);
    template <class Target>
    bool getLocationInfo(Target* target, void (Target::*onSuccess)(Coordinate),
                         void (Target::*onFail)(GetLocationError, const std::string&), float timeout,
                         GetLocationAccuracy accuracy) {
        return getLocationInfo(static_cast<Ref*>(target), static_cast<SuccessHandler>(onSuccess),
                               static_cast<FailureHandler>(onFail), timeout, accuracy);
    }
    // Nobody is answered any more.
    void getLocationCancel();

    void onSuccessGetLocation(Coordinate place);
    void onFailGetLocation(GetLocationError error, const std::string& reason);

    // Whether two places lie at most so many metres apart.
    static bool isRange(Coordinate a, Coordinate b, unsigned int radius);

private:
    struct Question {
        bool isOpen = false;
        RefPtr<Ref> target;
        SuccessHandler onSuccess = nullptr;
        FailureHandler onFail = nullptr;
    };
    Question question;
};

}  // namespace Internal
}  // namespace Quorvane

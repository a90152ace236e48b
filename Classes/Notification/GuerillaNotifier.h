#pragma once

#include "platform/engine/base/Vector.h"

#include <vector>

class GuerillaAreaModel;

namespace Quorvane {
class DateTime;
}

// Tells the player when quests open that have short windows.
class GuerillaNotifier {
public:
    using Areas = engine::Vector<GuerillaAreaModel*>;

    static bool isEnabled();
    static void setEnabled(bool enabled);
    static void subscribe();
    // Of the quests that are available now.
    static void unsubscribe();

    // Two for each quest: its current window and the one after it.
    static std::vector<Quorvane::DateTime> getStartDateTimes();
    static std::vector<Quorvane::DateTime> getStartDateTimes(const Areas& areas);
    static int createId(const Quorvane::DateTime& date);
};

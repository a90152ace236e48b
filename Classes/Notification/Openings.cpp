/*
 * Turns opening dates into notice ids and settles which date keeps an id that several share.
 */
#include "Classes/Notification/Openings.h"

using Quorvane::DateTime;

int Openings::createId(const DateTime& date) {
    return std::stoi(date.toString("%d%H%M%S"));
}

std::map<int, DateTime> Openings::byId(const std::vector<DateTime>& dates) {
    DateTime now = DateTime::now(true);
    std::map<int, DateTime> chosen;
    for (const DateTime& date : dates) {
        // An id already taken keeps its entry, so kept is either this date or the earlier holder,
        // replaced in place below.
        DateTime& kept = chosen.emplace(createId(date), date).first->second;
        bool isComing = date > now, keptIsComing = kept > now;
        if (isComing != keptIsComing ? isComing : date < kept) kept = date;
    }
    return chosen;
}

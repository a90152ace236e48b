#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

// A quest that opens in short windows of the day.
class GuerillaAreaModel : public Quorvane::ModelBase {
public:
    static GuerillaAreaModel* create();
    static engine::Vector<GuerillaAreaModel*> getAvailableAreas() { return {}; }

    // The player's window that the server last told.
    virtual Quorvane::DateTime getStart() { return start; }
    virtual Quorvane::DateTime getEnd() { return end; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    // The window that is open at that time, or the next one.
    virtual Quorvane::DateTime getStart(const Quorvane::DateTime&) { return start; }

private:
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
};

/*
 * Holds what one badge shows and for how long: its kind, picture, priority and period, with the
 * draw and the schedule it belongs to. The static query fills these fields directly from the
 * database, and the setters allow a badge to be put together by hand.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

// What marks the tab of the draws while one of them runs.
class GachaBadgeModel : public Quorvane::ModelBase {
public:
    // Other stands for a word that the table of toBadgeType lacks, so a switch over the kinds
    // should expect it.
    enum class GachaBadgeType { Free, Event, New, Other };

    static GachaBadgeModel* create();
    // The highest priority first; one for each draw of a schedule. Any thread.
    static engine::Vector<GachaBadgeModel*> getAvailableGachaBadges();
    static GachaBadgeType toBadgeType(const std::string& text);

    int getGachaId() const { return gachaId; }  // 0: its schedule has no draw
    void setGachaId(int value) { gachaId = value; }
    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }
    GachaBadgeType getBadgeType() const { return badgeType; }
    void setBadgeType(GachaBadgeType value) { badgeType = value; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& text) { filename = text; }
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }
    const Quorvane::DateTime& getStartDate() const { return startDate; }
    void setStartDate(const Quorvane::DateTime& date) { startDate = date; }
    const Quorvane::DateTime& getEndDate() const { return endDate; }
    void setEndDate(const Quorvane::DateTime& date) { endDate = date; }

private:
    int gachaId = 0;
    int scheduleId = 0;
    // A badge from create() starts as New, whereas an unknown word read from the database gives
    // Other.
    GachaBadgeType badgeType = GachaBadgeType::New;
    std::string filename;
    int priority = 0;
    // Until dates are set the period spans the whole range of DateTime, so a badge made by hand
    // does not count as expired.
    Quorvane::DateTime startDate = Quorvane::DateTime::min();
    Quorvane::DateTime endDate = Quorvane::DateTime::max();
};

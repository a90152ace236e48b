#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <string>

// A scratch card: its pictures, what a draw costs, and from when to when it is there.
class ScratchModel : public Quorvane::ModelBase {
public:
    static ScratchModel* create();
    // Both give null when no such card is there now. Of several the last to start is the current one.
    static ScratchModel* createFromId(int id);
    static ScratchModel* createFromDate();

    int getScratchId() const { return scratchId; }
    void setScratchId(int value) { scratchId = value; }
    const std::string& getImageFileName() const { return image; }
    void setImageFileName(const std::string& file) { image = file; }
    // With "%d" for the box's number.
    const std::string& getButtonImageFileName() const { return buttonImage; }
    void setButtonImageFileName(const std::string& file) { buttonImage = file; }
    const std::string& getTitleImageFileName() const { return titleImage; }
    void setTitleImageFileName(const std::string& file) { titleImage = file; }
    const std::string& getIconImageFileName() const { return iconImage; }
    void setIconImageFileName(const std::string& file) { iconImage = file; }
    int getUseBit() const { return useBit; }
    void setUseBit(int value) { useBit = value; }
    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    static ScratchModel* createWhere(const std::string& condition, const engine::ValueVector& values);

    int scratchId = 0, useBit = 0, scheduleId = 0;
    std::string image, buttonImage, titleImage, iconImage;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
};

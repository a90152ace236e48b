#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <string>

class GiftItemModel;

// What one day's login brings.
class LoginBonusModel : public Quorvane::ModelBase {
public:
    LoginBonusModel();
    ~LoginBonusModel() override;
    static LoginBonusModel* create();
    // The daily sequence, by day; of several rewards of a day each has its own entry.
    static engine::Vector<LoginBonusModel*> getBonuses();
    // The campaign that goes on now, by day; a day's final reward comes last.
    static engine::Vector<LoginBonusModel*> getLimitedBonuses();

    int getDay() const { return day; }
    void setDay(int value) { day = value; }
    int getGiftId() const { return giftId; }  // within a calendar
    void setGiftId(int value) { giftId = value; }
    GiftItemModel* getItem() const { return item; }
    void setItem(GiftItemModel* reward);
    // What the master data lack still has its kind and count.
    void setItem(const std::string& type, int value, int count, int level, int hpPlus, int attackPlus,
                 int defensePlus, int healPlus, int plusLimit, int skillLevel, int bug, int potentialPoint,
                 int potentialBug);

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getDetail() const { return detail; }
    void setDetail(const std::string& text) { detail = text; }
    const std::string& getMessage() const { return message; }
    void setMessage(const std::string& text) { message = text; }
    // Its own picture, in place of the reward's; "" without one.
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& file) { imageFilename = file; }
    bool isSmallGoal() const { return smallGoal; }
    void setSmallGoal(bool value) { smallGoal = value; }
    bool isExtra() const { return extra; }  // thanks for the whole campaign
    void setExtra(bool value) { extra = value; }

private:
    int day = 0, giftId = 0;
    engine::RefPtr<GiftItemModel> item;
    std::string title, detail, message, imageFilename;
    bool smallGoal = false, extra = false;
};

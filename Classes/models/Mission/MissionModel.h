#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

enum class MissionState { Upcoming, New, Checked, Completed, Received, Expired };

// A task with a reward.
class MissionModel : public Quorvane::ModelBase {
public:
    class Category;  // a kind of missions

    static MissionModel* create();

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    // By its dates and the server's clock.
    MissionState getStatus() const;
    const Quorvane::DateTime& getBeginDate() const { return beginDate; }
    const Quorvane::DateTime& getExpiredDate() const { return expiredDate; }
    void setBeginDate(const Quorvane::DateTime& date) { beginDate = date; }
    void setExpiredDate(const Quorvane::DateTime& date) { expiredDate = date; }
    void setCheckedDate(const Quorvane::DateTime& date) { checkedDate = date; }
    void setCompletedDate(const Quorvane::DateTime& date) { completedDate = date; }
    void setReceivedDate(const Quorvane::DateTime& date) { receivedDate = date; }
    void setReceiveExpiredDate(const Quorvane::DateTime& date) { receiveExpiredDate = date; }
    // The rewards.
    engine::Vector<GiftItemModel*>& getAchievements() { return achievements; }

private:
    std::string title;
    engine::Vector<GiftItemModel*> achievements;
    // Unlimited: not yet, or without end.
    Quorvane::DateTime beginDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime expiredDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime checkedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime completedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime receivedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime receiveExpiredDate = Quorvane::DateTime::unlimited();
};

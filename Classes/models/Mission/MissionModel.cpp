#include "Classes/models/Mission/MissionModel.h"

MissionModel* MissionModel::create() {
    auto* model = new MissionModel;
    model->autorelease();
    return model;
}

MissionState MissionModel::getStatus() const {
    auto now = Quorvane::DateTime::now(true);
    if (beginDate > now) return MissionState::Upcoming;
    if (receivedDate <= now) return MissionState::Received;
    if (receiveExpiredDate <= now) return MissionState::Expired;
    if (completedDate <= now) return MissionState::Completed;
    if (expiredDate <= now) return MissionState::Expired;
    return checkedDate <= now ? MissionState::Checked : MissionState::New;
}

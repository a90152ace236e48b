#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"

PushNotificationQuestScheduleModel* PushNotificationQuestScheduleModel::create() {
    auto* model = new PushNotificationQuestScheduleModel;
    model->autorelease();
    return model;
}

/*
 * Asks the server two things for the team picker: the size of the lobby and the text of an
 * invitation. Each task sends its request in execute. A success is stored first, in information()
 * or in the keeper, and only then told to the delegate, which can read it at once; a failure
 * stores nothing and passes on the code.
 */
#include "Classes/Keeper/Team/MultiTasks.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/Make.h"

TeamPickerKeeper::MultiPhotonTask* TeamPickerKeeper::MultiPhotonTask::create(TeamPickerKeeper* keeper) {
    return engine::make<MultiPhotonTask>(keeper);
}

void TeamPickerKeeper::MultiPhotonTask::execute() {
    ask("common/photon", {});
}

void TeamPickerKeeper::MultiPhotonTask::succeeded(const Fields& answer) {
    // Both values are taken together or not at all. If one is absent the old pair stays, and the
    // delegate still hears of a success.
    if (answer.has("max_member") && answer.has("scaleout")) {
        information()->setLobbyScaleOutMax(answer.number("max_member"));
        information()->setLobbyScaleOut(answer.flag("scaleout"));
    }
    if (keeper->delegate) keeper->delegate->successPhotonRequest();
}

void TeamPickerKeeper::MultiPhotonTask::failed(int code) {
    if (keeper->delegate) keeper->delegate->failPhotonRequest(code);
}

TeamPickerKeeper::MultiInviteTask* TeamPickerKeeper::MultiInviteTask::create(TeamPickerKeeper* keeper) {
    return engine::make<MultiInviteTask>(keeper);
}

void TeamPickerKeeper::MultiInviteTask::execute() {
    ask("quest/multi/invite_sns_matching", {{"quest_id", information()->getArea()->getAreaId()},
                                            {"stage_id", information()->getStage()->getStageId()}});
}

void TeamPickerKeeper::MultiInviteTask::succeeded(const Fields& answer) {
    keeper->setInviteMessage(answer.text("message"));
    if (keeper->delegate) keeper->delegate->successInviteRequest();
}

void TeamPickerKeeper::MultiInviteTask::failed(int code) {
    if (keeper->delegate) keeper->delegate->failInviteRequest(code);
}

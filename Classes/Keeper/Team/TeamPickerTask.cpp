#include "Classes/Keeper/Team/TeamPickerTask.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"

bool TeamPickerKeeper::RequestTask::init(TeamPickerKeeper* picker) {
    keeper = picker;
    return true;
}

std::string TeamPickerKeeper::RequestTask::ask(const std::string& path, ValueMap parameters,
                                               const std::string& token) {
    parameters["player_id"] = My::player()->getId();
    Quorvane::INetworkManager* request = Quorvane::NetworkManager::create();
    request->setTarget(this, &RequestTask::answered, &RequestTask::dropped);
    if (!token.empty()) request->setToken(token);
    request->asyncConnection(path, parameters);
    return request->getToken();
}

void TeamPickerKeeper::RequestTask::answered(Quorvane::TransferDataModel* answer) {
    if (cancelled) return;
    if (answer->getCode() != 0) return dropped(answer->getCode());
    RefPtr<TeamPickerKeeper> alive = keeper;
    succeeded(Fields(std::move(answer->getValue())));
    state = Succeeded;
}

void TeamPickerKeeper::RequestTask::dropped(int code) {
    if (cancelled) return;
    RefPtr<TeamPickerKeeper> alive = keeper;
    state = Failed;
    // With a new queue, for the delegate may try again at once.
    keeper->executor->cancel();
    keeper->executor = Quorvane::SequentialExecutor::create();
    failed(code);
}

void TeamPickerKeeper::RequestTask::failed(int code) {
    if (keeper->delegate) keeper->delegate->battleAborted(code);
}

bool TeamPickerKeeper::RequestTask::isTraversal() const {
    return information()->getArea()->getType() == QuestType::Traversal;
}

RaidModel* TeamPickerKeeper::RequestTask::getRaid() const {
    auto* stage = dynamic_cast<RaidStageModel*>(information()->getStage());
    return stage ? stage->getRaidModel() : nullptr;
}

void TeamPickerKeeper::RequestTask::addRaid(ValueMap& parameters) const {
    RaidModel* raid = getRaid();
    if (!raid || information()->getArea()->getType() != QuestType::Raid) return;
    if (information()->getStage()->getType() != StageType::Raid) return;
    parameters["raid_discovery_id"] = raid->getRaidDiscoveryId();
    parameters["raid_host_id"] = raid->getHostId();
}

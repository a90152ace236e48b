#include "Classes/Keeper/Raid/RaidRescueKeeper.h"

#include "Classes/Keeper/Answer/RaidRecord.h"

void RaidRescueKeeper::sendSnsMessage(int discoveryId) {
    auto done = [this](const Fields& answer) {
        if (delegate) delegate->successRescueMessage(answer.text("message"));
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failRescueMessage(code);
    };
    ask("raid/help/sns_message", {{"raid_discovery_id", discoveryId}}, done, failed);
}

void RaidRescueKeeper::sendRaidHelpAll(int discoveryId) {
    call(RescueType::All, "raid/help/all", {{"raid_discovery_id", discoveryId}});
}

void RaidRescueKeeper::sendRaidHelpFriend(int discoveryId) {
    call(RescueType::Friend, "raid/help/friends", {{"raid_discovery_id", discoveryId}});
}

void RaidRescueKeeper::sendRaidHelpJoin(const std::string& discoveryCode, const std::string& hostCode) {
    call(RescueType::Sns, "raid/help/sns",
         {{"raid_discovery_code", discoveryCode}, {"raid_host_code", hostCode}});
}

void RaidRescueKeeper::call(RescueType type, const std::string& path, engine::ValueMap parameters) {
    auto done = [this, type](const Fields& answer) {
        if (raid) {
            readNextCalls(answer.part("help"), raid.get());
        } else if (delegate) {
            delegate->readTimes(answer.part("help"));
        }
        if (delegate) delegate->successHelp(type);
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failHelp(code);
    };
    // Who follows a post twice has still joined once.
    if (type == RescueType::Sns) return (void)ask(path, std::move(parameters), done, failed);
    send(path, std::move(parameters), done, failed);
}

#include "Classes/View/Raid/RaidSupplies.h"

#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/node/Node.h"

#include <utility>

RaidSupplies::RaidSupplies(Node& screen)
    : ticketIndicator(screen), boosterIndicator(screen), screen(screen) {}

void RaidSupplies::payAttack(RaidModel* boss, StageModel* stage, std::function<void()> then) {
    const PlayerModel* player = My::player();
    if (!boss->isMy()) {
        return boss->getChallenge() < 1 ? then() : payTicket(std::move(then));
    }
    const int cost = stage->getCost();
    if (player->getEnergy() >= cost) return then();
    showEnergyRecovery(stage, engine::whileAlive(&screen, [then = std::move(then), cost] {
                           if (My::player()->getEnergy() >= cost) then();
                       }));
}

void RaidSupplies::payTicket(std::function<void()> then) {
    const auto raids = RaidAreaModel::getAvailableAreas();
    const bool isOpen = !raids.empty() && raids.front()->getState() == RaidAreaModel::Open;
    const bool isMissing = isOpen && My::player()->getRaidQuestTickets() < 1;
    isMissing ? ticketIndicator.buy(std::move(then)) : then();
}

void RaidSupplies::useBooster(RaidModel* boss, std::function<void()> used) {
    const auto use = [this, boss = engine::RefPtr<RaidModel>(boss), used = std::move(used)] {
        const std::string question = Quorvane::Localized::textOf("RaidBossView", "USE_BOOSTER");
        askOn(screen, Quorvane::String::format(boss->getRaidName(), question),
              [this, boss, used] { boosterIndicator.use(boss, used); });
    };
    My::player()->getRaidAttackBoosters() > 0 ? use() : boosterIndicator.buy(use);
}

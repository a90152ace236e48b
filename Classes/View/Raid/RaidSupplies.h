#pragma once

#include "Classes/View/Raid/RaidIndicator.h"

class StageModel;

// What attacks on raid bosses take. A member of the screen that offers them.
class RaidSupplies {
public:
    explicit RaidSupplies(Node& screen);

    RaidTicketIndicator ticketIndicator;
    RaidBoosterIndicator boosterIndicator;

    // An attack takes the finder the stage's energy, and others a ticket from their second one on. `then`
    // comes once the player has it; if need be he is offered more.
    void payAttack(RaidModel* boss, StageModel* stage, std::function<void()> then);
    // The same for a ticket. Once the raid is over nobody is offered any: `then` says so.
    void payTicket(std::function<void()> then);
    // Asks whether to use a booster against the boss, after he has bought some if there is none.
    void useBooster(RaidModel* boss, std::function<void()> used);

private:
    Node& screen;
};

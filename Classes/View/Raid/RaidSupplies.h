#pragma once

#include "Classes/Keeper/Raid/AttackBoosterKeeper.h"
#include "Classes/Keeper/Raid/RaidTicketKeeper.h"
#include "platform/engine/base/RefPtr.h"

#include <functional>
#include <memory>
#include <string>

class RaidModel;
class StageModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// What attacks on raid bosses take: tickets, and boosters that make them stronger. A member of the screen
// that shows them; the player can fill either up for polygons.
class RaidSupplies : RaidTicketKeeper::Delegate, AttackBoosterKeeper::Delegate {
public:
    explicit RaidSupplies(Node& screen);
    ~RaidSupplies() override;

    // In these parts of the screen's layout. Their buttons offer new ones.
    void showTickets(Drelm::Framework::UI::UILayer* part);
    void showBoosters(Drelm::Framework::UI::UILayer* part);

    // Asks whether to buy tickets. `then` comes once they are there.
    void buyTickets(std::function<void()> then);
    // An attack takes the finder the stage's energy, and others a ticket from their second one on. `then`
    // comes once the player has it; if need be he is offered more.
    void payAttack(RaidModel* boss, StageModel* stage, std::function<void()> then);
    // Asks whether to use a booster against the boss, after he has bought some if there is none.
    void useBooster(RaidModel* boss, std::function<void()> used);

private:
    struct Kind;
    static const Kind kTickets, kBoosters;

    void show(Drelm::Framework::UI::UILayer* part, const Kind& kind);
    void refresh();
    void offer(const Kind& kind);
    void buy(const Kind& kind, std::function<void()> then);
    void recharge(const Kind& kind, std::function<void()> then);
    void ask(const std::string& question, std::function<void()> confirmed);
    void succeed();
    void fail(int code);

    void successRechargeTicket() override { succeed(); }
    void failRechargeTicket(int code) override { fail(code); }
    void successRechargeBooster() override { succeed(); }
    void failRechargeBooster(int code) override { fail(code); }
    void successUseBooster() override { succeed(); }
    void failUseBooster(int code) override { fail(code); }

    Node& screen;
    const engine::RefPtr<RaidTicketKeeper> tickets = RaidTicketKeeper::create();
    const engine::RefPtr<AttackBoosterKeeper> boosters = AttackBoosterKeeper::create();
    Drelm::Framework::UI::UILayer *ticketPart = nullptr, *boosterPart = nullptr;
    int shownSeconds = 0;  // until the next ticket
    bool isOffering = false;
    std::function<void()> done;  // after the request that is under way
    std::shared_ptr<void> loading;
};

#pragma once

#include "Classes/Keeper/Raid/AttackBoosterKeeper.h"
#include "Classes/Keeper/Raid/RaidTicketKeeper.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/WeakPtr.h"

#include <functional>
#include <memory>
#include <string>

class RaidModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Asks; `confirmed` comes only while the screen is there.
void askOn(Node& screen, const std::string& question, std::function<void()> confirmed);

// How much the player has of something that attacks on raid bosses take. It can be filled up for polygons. A
// member of the screen that shows it.
class RaidIndicator {
public:
    RaidIndicator(const RaidIndicator&) = delete;
    RaidIndicator& operator=(const RaidIndicator&) = delete;

    // The part of the screen's layout that shows it. Its button offers to fill up.
    void setUILayer(Drelm::Framework::UI::UILayer* layer);
    // Asks whether to buy some, or polygons if they don't reach. `then` comes once it is there.
    void buy(std::function<void()> then);

protected:
    struct Kind;
    static const Kind kTickets, kBoosters;

    RaidIndicator(Node& screen, const Kind& kind) : screen(screen), kind(kind) {}
    ~RaidIndicator() = default;

    virtual void update() = 0;
    virtual void sendRecharge() = 0;
    // One request at a time, under the loading sign.
    void request(const std::function<void()>& send, std::function<void()> then);
    void succeed();
    void fail(int code);

    Node& screen;
    const Kind& kind;
    Drelm::Framework::UI::UILayer* hostLayer = nullptr;

private:
    void offer();
    void recharge(std::function<void()> then);

    engine::WeakPtr<Node> offered;  // the question; a link from outside may close it unanswered
    std::function<void()> done;     // after the request that is under way
    std::shared_ptr<void> loading;
};

class RaidTicketIndicator : public RaidIndicator, RaidTicketKeeper::Delegate {
public:
    explicit RaidTicketIndicator(Node& screen);
    ~RaidTicketIndicator() override { keeper->setDelegate(nullptr); }

    void updateTicket();
    void updateTicketTime();  // until the next one

private:
    void update() override;
    void sendRecharge() override { keeper->sendRechargeTicket(); }
    void successRechargeTicket() override { succeed(); }
    void failRechargeTicket(int code) override { fail(code); }

    const engine::RefPtr<RaidTicketKeeper> keeper = RaidTicketKeeper::create();
    int shownSeconds = 0;
};

// Boosters make attacks stronger.
class RaidBoosterIndicator : public RaidIndicator, AttackBoosterKeeper::Delegate {
public:
    explicit RaidBoosterIndicator(Node& screen);
    ~RaidBoosterIndicator() override { keeper->setDelegate(nullptr); }

    void updateBooster();
    void use(RaidModel* boss, std::function<void()> used);

private:
    void update() override { updateBooster(); }
    void sendRecharge() override { keeper->sendRechargeBooster(); }
    void successRechargeBooster() override { succeed(); }
    void failRechargeBooster(int code) override { fail(code); }
    void successUseBooster() override { succeed(); }
    void failUseBooster(int code) override { fail(code); }

    const engine::RefPtr<AttackBoosterKeeper> keeper = AttackBoosterKeeper::create();
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// A player's record. The signed-in player's is My::player(). What screens show announces its changes with
// events, which arrive in the next frame.
class PlayerModel : public Quorvane::ModelBase {
public:
    static PlayerModel* create();

    int getId() const { return id; }
    void setId(int value) { id = value; }
    int getRank() const { return rank; }
    void setRank(int value) { store(rank, value, "NOTIFY_RANK_UPDATED"); }
    int getPurchaseCount() const { return purchaseCount; }
    void setPurchaseCount(int value) { purchaseCount = value; }

    int getEnergy() const { return energy; }
    void setEnergy(int value) { store(energy, value, "NOTIFY_ENERGY_UPDATED"); }
    int getEnergyMax() const { return energyMax; }
    void setEnergyMax(int value) { energyMax = value; }
    // Seconds for one point, and those already counted towards the next.
    int getEnergyTimerMax() const { return energyTimerMax; }
    void setEnergyTimerMax(int value) { energyTimerMax = value; }
    int getEnergyTimerElapsed() const { return energyTimerElapsed; }
    void setEnergyTimerElapsed(int value) { store(energyTimerElapsed, value, "NOTIFY_ENERGY_TIMER_UPDATED"); }
    void addEnergyTimerElapsed(int seconds) { setEnergyTimerElapsed(energyTimerElapsed + seconds); }

    int getRaidQuestTickets() const { return raidQuestTickets; }
    void setRaidQuestTickets(int value) { store(raidQuestTickets, value, "NOTIFY_RAID_TICKET_UPDATED"); }
    int getRaidQuestTicketsMax() const { return raidQuestTicketsMax; }
    void setRaidQuestTicketsMax(int value) { raidQuestTicketsMax = value; }
    int getRaidQuestTicketsRecoveryTime() const { return raidQuestTicketsRecoveryTime; }
    void setRaidQuestTicketsRecoveryTime(int value) {
        store(raidQuestTicketsRecoveryTime, value, "NOTIFY_RAID_TICKET_TIMER_UPDATED");
    }
    int getRaidQuestTicketTimerElapsed() const { return raidQuestTicketTimerElapsed; }
    void setRaidQuestTicketTimerElapsed(int value) {
        store(raidQuestTicketTimerElapsed, value, "NOTIFY_RAID_TICKET_TIMER_UPDATED");
    }
    void addRaidQuestTicketTimerElapsed(int seconds) {
        setRaidQuestTicketTimerElapsed(raidQuestTicketTimerElapsed + seconds);
    }

private:
    static void store(int& member, int value, const char* event) {
        member = value;
        dispatchCustomEvent(event);
    }

    int id = 0, rank = 0, purchaseCount = 0;
    int energy = 0, energyMax = 0, energyTimerMax = 0, energyTimerElapsed = 0;
    int raidQuestTickets = 0, raidQuestTicketsMax = 10;
    int raidQuestTicketsRecoveryTime = 0, raidQuestTicketTimerElapsed = 0;
};

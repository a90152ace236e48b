/*
 * Carries the outcome of a raid fight to whoever shows it: the result, chips and points by source,
 * items by role, the finder's experience and the milestones reached. It is mostly a plain holder,
 * filled after `create` through setters or, for the items, through the references that their
 * getters return. Nothing here checks that the parts agree. `getItems` does the only real work and
 * merges the three lists of items at the time of the call.
 */
#pragma once

#include "Classes/models/Item/ItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/Names.h"

#include <string>
#include <vector>

// What the end of a raid boss has brought the signed-in player.
class RaidCollectModel : public Quorvane::ModelBase {
public:
    // The numbers are fixed explicitly and leave out 2, so a raw number must not be taken for a
    // position in the list.
    enum class BattleResultType { None = 0, Lose = 1, Win = 3 };
    // Declared here and defined below the class, since the lists need only pointers to it.
    class AccessionBonus;

    static RaidCollectModel* create();

    BattleResultType getBattleResult() const { return battleResult; }
    void setBattleResult(BattleResultType value) { battleResult = value; }
    bool isWin() const { return battleResult == BattleResultType::Win; }
    int getLinks() const { return links; }  // consolation for a lost fight
    void setLinks(int value) { links = value; }
    bool isMy() const { return my; }  // the player has found the boss
    void setMy(bool value) { my = value; }

    int getChipsMvp() const { return chipsMvp; }
    void setChipsMvp(int value) { chipsMvp = value; }
    int getChipsSemiMvp() const { return chipsSemiMvp; }
    void setChipsSemiMvp(int value) { chipsSemiMvp = value; }
    int getChipsDiscovery() const { return chipsDiscovery; }
    void setChipsDiscovery(int value) { chipsDiscovery = value; }
    int getChipsParticipation() const { return chipsParticipation; }
    void setChipsParticipation(int value) { chipsParticipation = value; }

    long long getPointsDamage() const { return pointsDamage; }
    void setPointsDamege(long long value) { pointsDamage = value; }
    int getPointsRemainingMinutes() const { return pointsRemainingMinutes; }
    void setPointsRemainingMinutes(int value) { pointsRemainingMinutes = value; }
    int getPointsInviteBonus() const { return pointsInviteBonus; }
    void setPointsInviteBonus(int value) { pointsInviteBonus = value; }

    // By role, and all of them with one entry an item.
    Vector<ItemModel*>& getItemsMvp() { return itemsMvp; }
    Vector<ItemModel*>& getItemsDiscovery() { return itemsDiscovery; }
    Vector<ItemModel*>& getItemsParticipation() { return itemsParticipation; }
    // Builds a new list of new items on each call, so changes to it don't reach the three lists
    // above.
    Vector<ItemModel*> getItems() const;

    // Of the finder, whose rank it can raise.
    int getHostExperience() const { return hostExperience; }
    void setHostExperience(int value) { hostExperience = value; }
    bool shouldShowExperience() const { return experienceShown; }
    void setShouldShowExperience(bool value) { experienceShown = value; }
    int getStartRank() const { return startRank; }
    void setStartRank(int value) { startRank = value; }
    int getEndRank() const { return endRank; }
    void setEndRank(int value) { endRank = value; }

    // Returns a copy of the list, but the pointers in it lead to the same bonuses.
    Vector<AccessionBonus*> getAccessionBonus() const { return accessionBonus; }
    void setAccessionBonus(const Vector<AccessionBonus*>& bonuses) { accessionBonus = bonuses; }

private:
    BattleResultType battleResult = BattleResultType::None;
    int links = 0, chipsMvp = 0, chipsSemiMvp = 0, chipsDiscovery = 0, chipsParticipation = 0;
    int pointsRemainingMinutes = 0, pointsInviteBonus = 0, hostExperience = 0, startRank = 0, endRank = 0;
    // Wider than the other points, so that damage beyond the range of an int fits.
    long long pointsDamage = 0;
    bool my = false, experienceShown = false;
    Vector<ItemModel*> itemsMvp, itemsDiscovery, itemsParticipation;
    Vector<AccessionBonus*> accessionBonus;
};

// A milestone that was reached.
class RaidCollectModel::AccessionBonus : public Quorvane::ModelBase {
public:
    enum Kind { Points = 1, DefeatedEnemies = 2 };

    static AccessionBonus* create(Kind kind, int threshold);

    // The kind is held as an int; the enum is unscoped, so its values convert without a cast. The
    // titles aren't part of `create` and start empty.
    int kind = Points, threshold = 0;
    std::vector<std::string> rewardTitles;
};

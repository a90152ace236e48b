/*
 * Holds the terms and dates of one raid in plain fields, and the open raid and its schedule in
 * static ones that all objects share. An object is filled by loadExpanded or through the setters,
 * which store what they get without checking ranges or the order of the dates. isVisible and
 * getState read the dates anew on each call, so a date that was set late counts from the next call
 * on.
 */
#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

// The quest of a raid, with the raid's own terms and phases.
class RaidAreaModel : public EventAreaModel {
public:
    // getState hands these out as plain int. RankingAreaModel and TotalWarAreaModel declare the
    // same five names in the same order, so the numbers 0 to 4 agree between them.
    enum State { Hidden, Preview, Open, Calculating, Result };

    // The object is autoreleased: whoever keeps the pointer for longer must retain it.
    static RaidAreaModel* create();
    static RaidAreaModel* create(int areaId);

    static engine::Vector<RaidAreaModel*> getAreas();
    static engine::Vector<RaidAreaModel*> getAvailableAreas();

    // Reads no field and takes the id as an argument, so it can be run without an object. Its
    // columns come in the order in which loadExpanded takes them.
    static std::vector<Row> selectRaidsValues(Quorvane::SQLiteManager* db, int raidId);
    // What the master data say of its raid. False unless they know it, with one schedule.
    bool loadExpanded();

    // What the server last told.
    static void setOpenRaidId(int id) { openRaidId = id; }
    // 0 until the setter has run.
    static int getOpenRaidId() { return openRaidId; }
    static void setOpenRaidSchedulesId(int id) { openRaidSchedulesId = id; }
    static int getOpenRaidSchedulesId() { return openRaidSchedulesId; }

    // True from the second of previewOpen up to, but without, the second of storeClose.
    bool isVisible() override;
    bool shouldShowOnSchedule() override { return false; }
    bool canReserve() override { return false; }
    // Hidden stands for two cases, the time before previewOpen and the time after storeClose;
    // compare the dates to tell them apart.
    int getState() const;

    int getRaidId() const { return raidId; }
    void setRaidId(int value) { raidId = value; }
    int getBoosterMax() const { return boosterMax; }
    void setBoosterMax(int value) { boosterMax = value; }
    float getBoostDamageMultiplier() const { return boostDamageMultiplier; }
    void setBoostDamageMultiplier(float value) { boostDamageMultiplier = value; }
    float getBoostChipsMultiplier() const { return boostChipsMultiplier; }
    void setBoostChipsMultiplier(float value) { boostChipsMultiplier = value; }
    float getBoostPointsMultiplier() const { return boostPointsMultiplier; }
    void setBoostPointsMultiplier(float value) { boostPointsMultiplier = value; }
    int getTicketsMax() const { return ticketsMax; }
    void setTicketsMax(int value) { ticketsMax = value; }
    int getTicketRecoveryInSeconds() const { return ticketRecoveryInSeconds; }
    void setTicketRecoveryInSeconds(int value) { ticketRecoveryInSeconds = value; }
    int getConsolationLinks() const { return consolationLinks; }
    void setConsolationLinks(int value) { consolationLinks = value; }
    int getPlayerRankThreshold() const { return playerRankThreshold; }
    void setPlayerRankThreshold(int value) { playerRankThreshold = value; }
    int getBuffLimitAttack() const { return buffLimitAttack; }
    void setBuffLimitAttack(int value) { buffLimitAttack = value; }
    // loadExpanded has no column for this limit, so it stays at -1 unless the setter is called.
    int getBuffLimitDefense() const { return buffLimitDefense; }
    void setBuffLimitDefense(int value) { buffLimitDefense = value; }
    int getBuffLimitHeal() const { return buffLimitHeal; }
    void setBuffLimitHeal(int value) { buffLimitHeal = value; }
    float getBuffOffvalueAttackCommand() const { return buffOffvalueAttackCommand; }
    void setBuffOffvalueAttackCommand(float value) { buffOffvalueAttackCommand = value; }
    const std::string& getRaidQuestDetail() const { return raidQuestDetail; }
    void setRaidQuestDetail(const std::string& text) { raidQuestDetail = text; }
    const std::string& getRaidTopImageFile() const { return raidTopImageFile; }
    void setRaidTopImageFile(const std::string& text) { raidTopImageFile = text; }
    // The two messages come in through their setters; loadExpanded leaves them as they are.
    const std::string& getMessageForCalculating() const { return messageForCalculating; }
    void setMessageForCalculating(const std::string& text) { messageForCalculating = text; }
    const std::string& getMessageForResult() const { return messageForResult; }
    void setMessageForResult(const std::string& text) { messageForResult = text; }

    Quorvane::DateTime getPreviewOpen() const { return previewOpen; }
    void setPreviewOpen(const Quorvane::DateTime& date) { previewOpen = date; }
    Quorvane::DateTime getRaidOpen() const { return raidOpen; }
    void setRaidOpen(const Quorvane::DateTime& date) { raidOpen = date; }
    Quorvane::DateTime getRaidResultStart() const { return raidResultStart; }
    void setRaidResultStart(const Quorvane::DateTime& date) { raidResultStart = date; }
    Quorvane::DateTime getCompleteStart() const { return completeStart; }
    void setCompleteStart(const Quorvane::DateTime& date) { completeStart = date; }
    Quorvane::DateTime getStoreClose() const { return storeClose; }
    void setStoreClose(const Quorvane::DateTime& date) { storeClose = date; }

protected:
    // Protected, so that outside code has to go through the create methods, which return
    // autoreleased objects. The type is set here and thus holds for a subclass as well.
    RaidAreaModel() { setType(QuestType::Raid); }

private:
    static int openRaidId, openRaidSchedulesId;

    int raidId = 0, boosterMax = 0;
    float boostDamageMultiplier = 0, boostChipsMultiplier = 0, boostPointsMultiplier = 0;
    int ticketsMax = 0, ticketRecoveryInSeconds = 0, consolationLinks = 0, playerRankThreshold = 0;
    // Starting values, in force until loadExpanded succeeds. It then replaces the limits for
    // attack and heal and the value below, but not the one for defense.
    int buffLimitAttack = 15000, buffLimitDefense = -1, buffLimitHeal = 15000;
    float buffOffvalueAttackCommand = 0.5F;
    std::string raidQuestDetail, raidTopImageFile, messageForCalculating, messageForResult;
    // With these defaults a new object is Open: the present lies after `min`, which passes Hidden
    // and Preview, and before the unlimited raidResultStart.
    Quorvane::DateTime previewOpen = Quorvane::DateTime::min(), raidOpen = Quorvane::DateTime::min();
    Quorvane::DateTime raidResultStart = Quorvane::DateTime::unlimited();
    Quorvane::DateTime completeStart = Quorvane::DateTime::unlimited();
    Quorvane::DateTime storeClose = Quorvane::DateTime::unlimited();
};

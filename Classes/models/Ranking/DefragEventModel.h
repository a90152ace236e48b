#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class StageModel;
class UnitModel;

// An event whose points fill one gauge after the other. The gauges count from 1.
class DefragEventModel : public Quorvane::ModelBase {
public:
    enum class BonusTarget { Cost, Color, BaseCharacter, Tribe, Type, StageDifficulty, Quest };

    // Who or what earns more points.
    struct Bonus {
        BonusTarget target;
        std::string threshold, comparison;
        long long point;

        static BonusTarget toTarget(const std::string& condition);
        std::string getValue(UnitModel* unit) const;
        bool compare(UnitModel* unit) const;
    };

    // What a unit says when the gauge grows.
    class DefragSerifModel : public Quorvane::ModelBase {
    public:
        static DefragSerifModel* create();

        const std::string& getSerif() const { return serif; }
        void setSerif(const std::string& text) { serif = text; }
        int getDefragSerifId() const { return id; }
        void setDefragSerifId(int value) { id = value; }
        int getCharacterId() const { return characterId; }
        void setCharacterId(int value) { characterId = value; }

    private:
        std::string serif;
        int id = 0, characterId = 0;
    };

    static DefragEventModel* create();
    static DefragEventModel* createFromId(int scheduleId);  // null when there is none
    static void clearCache();  // the master data have changed: it may have been ended early
    static DefragEventModel* getAvailableDefragEvent();  // the one that runs, or null; main thread
    static DefragEventModel* createAvailable();          // the same, made anew

    int getId() const { return id; }
    void setId(int value) { id = value; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    const std::string& getBannerFileName() const { return bannerFileName; }
    void setBannerFileName(const std::string& text) { bannerFileName = text; }

    long long getGaugeStartPoint(int gauge) const;
    long long getGaugeMaxPoint(int gauge) const;
    int getMaxGauge() const;
    engine::Vector<DefragSerifModel*> getSerifs(int startGauge, int endGauge, long long endPoint) const;

    const std::vector<Bonus>& getBonuses();  // read once
    std::vector<Bonus> getUnitBonuses();
    std::vector<Bonus> getQuestBonuses();
    std::vector<Bonus> getOtherBonuses();
    long long getBonusPoint(UnitModel* unit);
    long long getBonusPoint(StageModel* stage);
    bool selectBonuses(Quorvane::SQLiteManager* db);
    static std::string encodeBonusTarget(const std::string& condition);
    static std::string encodeBonus(const Bonus& bonus);
    static std::string encodeStageDifficulty(int difficultyId);

    // What an automatic repetition has gathered.
    static void deleteAutoPlayDefragResult();

private:
    static DefragEventModel* createWhere(const std::string& condition, const engine::Value& value);

    int id = 0;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    std::string bannerFileName;
    std::vector<Bonus> bonuses;
    bool areBonusesLoaded = false;
};

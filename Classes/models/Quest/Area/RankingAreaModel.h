#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

#include <optional>

// A quest whose scores are ranked. It stays in view after its end, for the result.
class RankingAreaModel : public EventAreaModel {
public:
    enum State { Hidden, Preview, Open, Calculating, Result, Ended };  // `Ended`: the server hasn't told more

    static RankingAreaModel* create();
    static RankingAreaModel* create(int areaId);

    static engine::Vector<RankingAreaModel*> getAreas();
    static engine::Vector<RankingAreaModel*> getAvailableAreas();

    // What the server last told: the ranking of the quest that has ended is final. Null: nothing yet.
    static void setRankingFixed(std::optional<bool> fixed) { isRankingFixed = fixed; }

    bool isVisible() override;
    bool shouldShowOnSchedule() override { return false; }
    bool canReserve() override { return false; }
    int getState() const;

    int getNeedRank() const { return needRank; }
    void setNeedRank(int value) { needRank = value; }
    Quorvane::DateTime getViewOpen() const { return viewOpen; }
    void setViewOpen(const Quorvane::DateTime& date) { viewOpen = date; }
    Quorvane::DateTime getViewClose() const { return viewClose; }
    void setViewClose(const Quorvane::DateTime& date) { viewClose = date; }
    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& text) { banner = text; }
    const std::string& getMessageForCalculating() const { return messageForCalculating; }
    void setMessageForCalculating(const std::string& text) { messageForCalculating = text; }
    const std::string& getMessageForResult() const { return messageForResult; }
    void setMessageForResult(const std::string& text) { messageForResult = text; }

private:
    static inline std::optional<bool> isRankingFixed;

    int needRank = 0;
    Quorvane::DateTime viewOpen = Quorvane::DateTime::min(), viewClose = Quorvane::DateTime::unlimited();
    std::string banner, messageForCalculating, messageForResult;
};

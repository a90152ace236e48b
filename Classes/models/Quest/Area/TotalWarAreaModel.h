#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

// The quest of a total war, with the war's own terms and phases.
class TotalWarAreaModel : public EventAreaModel {
public:
    enum State { Hidden, Preview, Open, Calculating, Result };

    static TotalWarAreaModel* create();
    static TotalWarAreaModel* create(int areaId);

    static engine::Vector<TotalWarAreaModel*> getAreas();
    static engine::Vector<TotalWarAreaModel*> getAvailableAreas();

    static std::vector<Row> selectTotalWarsValues(Quorvane::SQLiteManager* db, int totalWarId);
    // What the master data say of the war `m_totalWarId`. False unless they know it, with one schedule.
    bool loadExpanded();

    // What the server last told.
    static void setOpenTotalWarId(int id) { m_openTotalWarId = id; }
    static void setOpenTotalWarSchedulesId(int id) { m_openTotalWarSchedulesId = id; }
    static int m_openTotalWarId, m_openTotalWarSchedulesId;

    bool isVisible() override;
    int getState() const;

    int m_totalWarId = 0, m_simultaneousTries = 0, m_totalWarScheduleId = 0;
    float m_limitSkill = 0.5F;
    std::string m_name, m_detail, m_story, m_imageFilename, m_webUrl;
    Quorvane::DateTime m_previewOpen = Quorvane::DateTime::min(), m_open = Quorvane::DateTime::min();
    Quorvane::DateTime m_resultStart = Quorvane::DateTime::unlimited();
    Quorvane::DateTime m_completeStart = Quorvane::DateTime::unlimited();
    Quorvane::DateTime m_storeClose = Quorvane::DateTime::unlimited();
    std::string m_messageForCalculating, m_messageForResult;

protected:
    TotalWarAreaModel() { setType(QuestType::TotalWar); }
};

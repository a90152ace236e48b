#pragma once

#include <memory>
#include <vector>

namespace thinker {
class Base;
}

// Those who decide for the player, and what there is to know of a stage that is played again and again by
// itself: its course is kept for the life of the process, the player's preferences for good.
class AutoPlayModel {
public:
    AutoPlayModel();
    virtual ~AutoPlayModel();

    void initialize() { deleteThinker(); }
    void addThinker(thinker::Base* thinker);  // takes it over; asked after all before it
    void deleteThinker();
    bool think();  // false: nobody has decided
    bool isThinking() const { return thinking; }

    static void setAutomaticallyLoop(bool on) { m_automaticallyLoop = on; }
    static bool getAutomaticallyLoop() { return m_automaticallyLoop; }
    static void setLoopTotalCount(int count) { m_autoLoopTotalCount = count; }
    static int getLoopTotalCount() { return m_autoLoopTotalCount; }
    static void setLoopCount(int count) { m_autoLoopCount = count; }
    static int getLoopCount() { return m_autoLoopCount; }  // 1 in the first run
    static void increaseLoopCount() { ++m_autoLoopCount; }
    static void setAreaId(int id) { m_areaId = id; }
    static int getAreaId() { return m_areaId; }
    static void setStageId(int id) { m_stageId = id; }
    static int getStageId() { return m_stageId; }
    static void setGameOverStop(bool on) { m_isGameOverStop = on; }
    static bool getGameOverStop() { return m_isGameOverStop; }
    static void setVibration(bool on) { m_isVibration = on; }  // when the loop ends
    static bool getVibration() { return m_isVibration; }
    // The two options stay, and the device may sleep again.
    static void resetAutomaticallyLoop();

    // What may be spent when the energy runs out
    static void saveUsingEnrgyDrink50(bool on);
    static bool loadUsingEnrgyDrink50();
    static void saveUsingEnrgyDrink100(bool on);
    static bool loadUsingEnrgyDrink100();
    static void saveUsingPolygon(bool on);
    static bool loadUsingPolygon();
    static bool isAutoHeal();  // anything of it

    static void saveAutoContinue(bool on);
    static bool loadAutoContinue();
    static void saveHelperMyselfFix(bool on);  // the player's own unit helps in each run
    static bool loadHelperMyselfFix();

private:
    std::vector<std::unique_ptr<thinker::Base>> thinkers;
    bool thinking = false;

    static inline bool m_automaticallyLoop = false, m_isGameOverStop = false, m_isVibration = false;
    static inline int m_autoLoopTotalCount = -1, m_autoLoopCount = -1, m_areaId = -1, m_stageId = -1;
};

#pragma once

// A stage that is played again and again by itself. Kept for the life of the process.
class AutoPlayModel {
public:
    static void setAutomaticallyLoop(bool on) { m_automaticallyLoop = on; }
    static bool getAutomaticallyLoop() { return m_automaticallyLoop; }
    static void setLoopTotalCount(int count) { m_autoLoopTotalCount = count; }
    static int getLoopTotalCount() { return m_autoLoopTotalCount; }
    static void setLoopCount(int count) { m_autoLoopCount = count; }
    static int getLoopCount() { return m_autoLoopCount; }  // 1 in the first run
    static void increaseLoopCount() { ++m_autoLoopCount; }
    static void setGameOverStop(bool on) { m_isGameOverStop = on; }
    static bool getGameOverStop() { return m_isGameOverStop; }
    static void setVibration(bool on) { m_isVibration = on; }  // when the loop ends
    static bool getVibration() { return m_isVibration; }
    // The two options stay, and the device may sleep again.
    static void resetAutomaticallyLoop();

private:
    static inline bool m_automaticallyLoop = false, m_isGameOverStop = false, m_isVibration = false;
    static inline int m_autoLoopTotalCount = -1, m_autoLoopCount = -1;
};

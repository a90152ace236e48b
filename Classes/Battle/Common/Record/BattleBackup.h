#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

// The battle that was interrupted, as rows of the device's texts by name. It is written in the background:
// all rows or none, and the newest wins. Main thread.
class BattleBackup {
public:
    using Rows = std::vector<std::pair<std::string, std::string>>;
    using Edit = std::function<std::string(const std::string& battle)>;
    static constexpr const char* kBattleKey = "BATTLE_STASHED_DATA";

    // The battle's text, and what the random streams know of their next values.
    static Rows makeRows(const std::string& battle);
    static void save(Rows rows);
    // Written when it returns: for a battle that is being paid for. False when the device is full; whatever
    // else goes wrong is only logged.
    static bool saveNow(Rows rows);
    // Changes the stored text, on another thread; "" leaves it. A battle that is saved later replaces it.
    static void change(Edit edit);
    // Saves that still wait are dropped: a finished battle isn't offered again.
    static bool remove();
    // There was one, but its text couldn't be read any more when the file was made anew: only its streams are
    // left.
    static bool isDamaged();

private:
    static void put(Rows rows);
    static bool writeNewest();
};

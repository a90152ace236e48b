#pragma once

#include <string>
#include <vector>

// Remembers on this device which new things the player has seen, so that their badges go. A thing is a
// category and an id; what was never marked counts as unseen.
class NotificationChecker {
public:
    using Ids = std::vector<std::string>;

    enum NotificationCategory {
        ItemStoreProduct,  // "<store>_<product>" and the store's start date
        ShopProduct,       // "<product>" and its start date
        PayLoginBonus,     // "": all of them together
        Gacha,             // "<gacha>"
        StoryStage         // "<area>_<stage>"
    };

    static void check(int category, const std::string& id);
    static void unCheck(int category, const std::string& id);
    static bool isChecked(int category, const std::string& id);

    // `batch` is the most ids for one statement; what the database doesn't take at once is split anyway.
    static void check(int category, const Ids& ids, int batch);
    // Whether all are marked: not of an empty list, nor of one that names an id twice.
    static bool isChecked(int category, const Ids& ids, int batch);
};

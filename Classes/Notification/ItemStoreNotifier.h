#pragma once

namespace Quorvane {
class DateTime;
}

// Tells the player, three days ahead, that a store closes in which they could afford something.
class ItemStoreNotifier {
public:
    static bool isEnabled();
    static void setEnabled(bool enabled);
    static void subscribe();
    static void unsubscribe();

    // Month and day: one notice a day.
    static int createId(const Quorvane::DateTime& date);
};

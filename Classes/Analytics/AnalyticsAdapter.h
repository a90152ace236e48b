#pragma once

namespace Quorvane {

class PurchaseModel;

// The game's only contact with the analytics kit. Main thread.
class AnalyticsAdapter {
public:
    static void init();      // at launch
    static void initHost();  // every later event says to which servers the game talks
    static void login();     // and which player it is
    static void trackPurchase(const PurchaseModel* purchase);  // null: nothing
};

}  // namespace Quorvane

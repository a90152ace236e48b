#pragma once

#include "Classes/models/Mission/Missions.h"

// Reminds the player, a day later, of what the guide missions still have to give.
class GuideMissionNotifier {
public:
    static void subscribe();
    static void unsubscribe();

    // The premium currency of the open missions.
    static int openReward(const Missions::Levels& levels);
};

#pragma once

// Asks the player to review the game in the store.
class ReviewHelper {
public:
    static void appReviewAlert();  // nothing where the host has no such prompt
};

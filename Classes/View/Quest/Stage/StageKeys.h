#pragma once

class StageModel;

// The text sections that say what is missing.
struct UnlockWords {
    const char *polygons, *items;
};

// Whether the player can open a stage that waits for a key, also one that waits for none. If not, he has been
// told why.
bool canUnlock(StageModel* stage, const UnlockWords& words);

#pragma once

#include "platform/engine/node/Node.h"

// A row of stars: so many are lit. Its children are the stars from left to right.
class RareStars : public engine::Node {
public:
    // `total`: with the unlit ones. The spacing doesn't count for the row's size.
    static RareStars* create(int count, bool ex, int total, float spacing);
    static RareStars* create(int count, bool ex) { return create(count, ex, count, 0); }
    static RareStars* createForThumbnails(int count, bool ex, int total);
    static RareStars* createForThumbnails(int count, bool ex) {
        return createForThumbnails(count, ex, count);
    }
    // In two rows from 7 on.
    static RareStars* createWrapped(int rarity, bool ex);  // nobody calls it yet

    // Shows the first ones, and adds what is missing. The size stays.
    void changeRarity(int count);

private:
    struct Pictures;
    static RareStars* create(int count, bool ex, int total, float spacing, const Pictures& pictures);
};

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>
#include <iterator>
#include <string>

namespace {

using DrawResult = GachaKeeper::DrawResult;

// ---- Chances: the master data give each outcome a rate ----

// The row of a table for what chance makes of this step; null when none fits. Some outcomes have a second
// one: then that counts.
template <class Row, std::size_t count>
const Row* decide(const Row (&table)[count], const std::string& step) {
    const auto rowOf = [&](const std::string& outcome) {
        const Row* row = std::find_if(std::begin(table), std::end(table),
                                      [&](const Row& each) { return outcome == each.outcome; });
        return row == std::end(table) ? nullptr : row;
    };
    const std::string first = GachaModel::decideRarityBump(step);
    if (first.empty()) return nullptr;
    const Row* second = rowOf(GachaModel::decideRarityBump(first));
    return second ? second : rowOf(first);
}

// ---- What kind of unit it is: the rules changed in November 2021 ----

enum class Rank { Plain, High, Highest };  // outcomes "…_C", "…_B" and "…_A"

Rank rankOf(const DrawResult& result, bool isOld) {
    const UnitModel& unit = *result.giftItem->getUnit();
    const int cost = unit.isMaterial() ? 0 : unit.getCost();
    if (isOld ? result.isPickupUnit : cost > 64) return Rank::Highest;
    return cost >= (isOld ? 60 : 59) ? Rank::High : Rank::Plain;
}

bool isPremium(const std::string& label, bool isOld) {
    if (label == "Pre_65" || label == "Pre_60") return true;
    if (!isOld) return label == "Pre_Collab_60" || label == "Pre_Collab_65";
    return label.find("Collab") != std::string::npos || label.find("rank") != std::string::npos;
}

// ---- The announcement ----

enum class Roulette { AsDrawn, Four, Five, Chance };  // chance: a five that may begin as a four

struct Announcement {
    const char* outcome;
    bool isShown, isHeard;
    Roulette roulette;
};

constexpr Announcement kAnnouncements[] = {
    {"usagi-chan_A-1", true, true, Roulette::Five},       {"usagi-chan_A-2", true, false, Roulette::AsDrawn},
    {"usagi-chan_A-2-1", true, false, Roulette::Chance},  {"usagi-chan_A-2-2", true, false, Roulette::Four},
    {"usagi-chan_A-3", false, false, Roulette::Chance},   {"usagi-chan_B-1", true, false, Roulette::AsDrawn},
    {"usagi-chan_B-1-1", true, false, Roulette::Chance},  {"usagi-chan_B-1-2", true, false, Roulette::Four},
    {"usagi-chan_B-2-1", false, false, Roulette::Chance}, {"usagi-chan_B-2-2", false, false, Roulette::Four},
    {"usagi-chan_C-1-1", false, false, Roulette::Chance}, {"usagi-chan_C-1-2", false, false, Roulette::Four},
};

// ---- The eggs ----

enum Change { None = 0, Up = 1, Twice = 2, Promoted = 4, Top = 8, DiamondSound = 16 };

struct Egg {
    const char* outcome;
    EggColor first, middle, last;
    int changes;
};

constexpr Egg kEggs[] = {
    {"humpty_A-1", EggColor::Diamond, EggColor::White, EggColor::Diamond, Top | DiamondSound},
    {"humpty_A-2-1", EggColor::Rainbow, EggColor::White, EggColor::Diamond, Up | Promoted | Top},
    {"humpty_A-2-2", EggColor::Rainbow, EggColor::White, EggColor::Rainbow, Up | Top},
    {"humpty_A-3", EggColor::Gold, EggColor::Rainbow, EggColor::Diamond, Up | Twice | Promoted},
    {"humpty_B-1", EggColor::Rainbow, EggColor::White, EggColor::Rainbow, Top},
    {"humpty_B-2", EggColor::Gold, EggColor::White, EggColor::Rainbow, Up | Promoted},
};
constexpr Egg kOldEggs[] = {
    {"humpty_A-1", EggColor::Special, EggColor::White, EggColor::Special, Top},
    {"humpty_A-2-1", EggColor::Rainbow, EggColor::White, EggColor::Rainbow, Promoted | Top},
    {"humpty_A-2-2", EggColor::Rainbow, EggColor::White, EggColor::Rainbow, Top},
    {"humpty_A-3", EggColor::Gold, EggColor::White, EggColor::Rainbow, Up | Promoted},
    {"humpty_B-1", EggColor::Rainbow, EggColor::White, EggColor::Rainbow, Top},
    {"humpty_B-2", EggColor::Gold, EggColor::White, EggColor::Rainbow, Up | Promoted},
};

// Answers which of the flags `Top` and `DiamondSound` the egg raises.
int fill(DrawResult& result, bool isOld) {
    const UnitModel& unit = *result.giftItem->getUnit();
    const std::string label = unit.getDropLabel();
    EggColor color = unit.getEggColor();
    const Rank rank = rankOf(result, isOld);
    result.isPremiumDrop = isPremium(label, isOld);
    if (rank == Rank::Plain && isOld &&
        (label.find("Collab") != std::string::npos || label.find("rank") != std::string::npos))
        color = EggColor::Rainbow;
    Egg egg{"", color, EggColor::White, color, color == EggColor::Rainbow ? Top : None};
    if (rank != Rank::Plain) {
        const char* step = rank == Rank::Highest ? "humpty_A" : "humpty_B";
        const Egg* drawn = isOld ? decide(kOldEggs, step) : decide(kEggs, step);
        egg.changes = None;
        if (drawn) egg = *drawn;
    }
    result.eggColor = static_cast<int>(egg.first);
    result.eggMiddleColor = static_cast<int>(egg.middle);
    result.eggFinalColor = static_cast<int>(egg.last);
    result.eggUp = egg.changes & Up;
    result.eggUpTwice = egg.changes & Twice;
    result.eggPromoted = egg.changes & Promoted;
    return egg.changes & (Top | DiamondSound);
}

}  // namespace

void GachaKeeper::decidePromotionEffect() {
    static const Quorvane::DateTime kNewRules = Quorvane::DateTime::fromString("2021-11-19 15:00:00");
    const bool isOld = Quorvane::DateTime::now(true) < kNewRules;
    int best = 1;
    Rank rank = Rank::Plain;
    for (const DrawResult* result : drawResults) {
        best = std::max(best, result->giftItem->getUnit()->getEggRarity());
        rank = std::max(rank, rankOf(*result, isOld));
    }
    showZozorodozAnnounce = playChanceVoice = promotionRoulette = false;
    rouletteRarity = promotionRarity = best;
    const auto roll = [this](int first, int last) {
        promotionRoulette = first < last;
        rouletteRarity = first;
        promotionRarity = last;
    };
    if (best > 4) {
        static constexpr const char* kSteps[] = {"usagi-chan_C-1", "usagi-chan_B", "usagi-chan_A"};
        if (const Announcement* drawn = decide(kAnnouncements, kSteps[static_cast<int>(rank)])) {
            showZozorodozAnnounce = drawn->isShown;
            playChanceVoice = drawn->isHeard;
            if (drawn->roulette == Roulette::Four) roll(4, 4);
            if (drawn->roulette == Roulette::Five) roll(5, 5);
            if (drawn->roulette == Roulette::Chance) roll(GachaModel::getFakeRarity(5) > 4 ? 5 : 4, 5);
        }
    }

    int flags = 0;
    for (DrawResult* result : drawResults) flags |= fill(*result, isOld);
    // The roulette must not promise less than the eggs.
    if (flags & Top && rouletteRarity <= 4) roll(4, 5);
    if (!isOld) playDiamondEggSE = flags & DiamondSound;
}

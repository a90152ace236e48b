/*
 * Chooses what thumbnails say: the main label from the order of the list, and the second label's
 * variant that includes bugs. Both functions are plain switches without state, and what has no
 * case of its own falls to the default, which is the level in the first and the unchanged figure
 * in the second. A new sort order therefore compiles without a case and shows the level.
 */
#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/SortOrder.h"

// What the thumbnails of a list say that is sorted by this.
inline ThumbnailViewModel::IndicateStatuses thumbnailStatusOf(SortOrder order) {
    using Shown = ThumbnailViewModel::IndicateStatuses;
    switch (order) {
        // Two orders share this label, so the order can't be worked out again from what is shown.
        case SortOrder::Id:
        case SortOrder::Base:
            return Shown::Number;
        case SortOrder::Type:
            return Shown::Type;
        case SortOrder::Tribe:
            return Shown::Tribe;
        case SortOrder::Cost:
            return Shown::Cost;
        case SortOrder::Rarity:
            return Shown::Rarity;
        case SortOrder::Hp:
            return Shown::Hp;
        case SortOrder::Attack:
            return Shown::Attack;
        case SortOrder::Heal:
            return Shown::Heal;
        case SortOrder::Defense:
            return Shown::Defense;
        case SortOrder::Bug:
            return Shown::Bug;
        case SortOrder::Potentials:
            return Shown::Potentials;
        case SortOrder::DeepLog:
            return Shown::DeepLog;
        // Has a label of its own, different from the plain level that the default gives.
        case SortOrder::UsedTraversal:
            return Shown::LevelTraversal;
        case SortOrder::DefragBonus:
            return Shown::DefragBonus;
        // SortOrder::Default ends here as well.
        default:
            return Shown::Level;
    }
}

// The same figure as it counts in the total war, where a unit's bugs raise it; others stay.
inline ThumbnailViewModel::SubIndicateStatuses withBugs(ThumbnailViewModel::SubIndicateStatuses figure) {
    using Shown = ThumbnailViewModel::SubIndicateStatuses;
    // Figures that already include bugs have no case and come back as they are, so a second call
    // changes nothing.
    switch (figure) {
        case Shown::Attack:
            return Shown::AttackWithBug;
        case Shown::Heal:
            return Shown::HealWithBug;
        case Shown::Defense:
            return Shown::DefenseWithBug;
        case Shown::Hp:
            return Shown::HpWithBug;
        default:
            return figure;
    }
}

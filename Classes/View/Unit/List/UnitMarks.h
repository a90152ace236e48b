#pragma once

#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"

class ThumbnailViewModel;

// What lists write across a unit. The pictures are in the player's language where there is one.
void markInUse(ThumbnailViewModel* entry);        // in a team, lent out
void markTooDear(ThumbnailViewModel* entry);      // for the team's cost
void markUsedOnBoard(ThumbnailViewModel* entry);  // it has fought on a stage of a traversal board
void markOwned(ThumbnailViewModel* entry);        // the player has one of its line
void markGrowing(ThumbnailViewModel* entry);      // others are spent for it
void markUseless(ThumbnailViewModel* entry);      // its bugs are of no use
// How many the player has of it, and what keeps him from using them.
enum class Obstacle { None, InUse, Favorite, FewBugs };
void markOwned(ThumbnailViewModel* entry, int count, Obstacle obstacle = Obstacle::None);

// Who is in one of the player's teams.
void markThoseInTeams(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries);
// Those, and who is lent out.
void markThoseInUse(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries);

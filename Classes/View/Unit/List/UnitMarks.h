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

// Who is in one of the player's teams or lent out.
void markThoseInUse(const Quorvane::SimpleThumbnailTableView::Thumbnails& entries);

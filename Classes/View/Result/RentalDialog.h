#pragma once

#include "Classes/models/Friend/FriendModel.h"

// After a battle with a unit on loan: where one can get such a unit. Nothing for other helpers, or when the
// loan is over.
void showRentalPromotionDialog(const engine::Vector<FriendModel*>& helpers);

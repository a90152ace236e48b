#include "Classes/Keeper/Answer/Rewards.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

// Stand-in: only the plain balances are written.
Rewards applyRewards(const Quorvane::Fields& block) {
    PlayerModel* player = My::player();
    if (block.has("bits")) player->setBit(block.number("bits"));
    if (block.has("links")) player->setLink(block.number("links"));
    if (block.has("ghosts")) player->setGhosts(block.number("ghosts"));
    return {};
}

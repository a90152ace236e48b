/*
 * Wraps a single unit in a FriendModel, so that it can serve as a helper with no friend behind it.
 * The unit is either one the player lends out, under the player's own model, or one the stage
 * names, under a placeholder player. The unit is made first, and both functions stop with null
 * when there is none.
 */
#include "Classes/models/Friend/SpecialHelpers.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/HelpUnitStatusModel.h"
#include "Classes/models/Unit/UnitModel.h"

FriendModel* ownHelper(UnitColor color) {
    const auto& lent = My::player()->getHelperUnitSeqs();
    auto found = lent.find(color);
    UnitModel* unit = found == lent.end() ? nullptr : UnitModel::createFromSeq(found->second);
    if (!unit) return nullptr;
    FriendModel* own = FriendModel::create();
    own->setPlayer(My::player());
    own->setHelper(color, unit);
    own->selectColorForHelper(color);
    return own;
}

FriendModel* helperOf(const StageModel& stage) {
    constexpr int kNobody = -100;  // owns what a stage lends
    // An id of 0 or less means that the stage lends nobody, so nothing is loaded.
    UnitModel* unit = stage.getHelpUnitStatusId() > 0
                          ? HelpUnitStatusModel::loadUnitFromId(stage.getHelpUnitStatusId())
                          : nullptr;
    if (!unit) return nullptr;
    PlayerModel* nobody = PlayerModel::create();
    nobody->setId(kNobody);
    FriendModel* helper = FriendModel::create();
    helper->setPlayer(nobody);
    helper->setHelper(unit);
    return helper;
}

/*
 * Tells the server which unit is to help others in which colour and enters the confirmed choice in
 * the player's record. Colours travel as words, so fromType() translates on the way out and
 * toType() on the way back.
 */
#include "Classes/Keeper/Friend/HelperSelectKeeper.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <iterator>

// A word's position is the number of its colour, so a change in UnitColor's order needs the same
// change here.
static constexpr const char* kWords[] = {"free", "red", "green", "blue", "yellow"};  // by UnitColor

// Defined here because the header merely declares BattleInformationModel, while the RefPtr member
// needs the whole type to release it.
HelperSelectKeeper::HelperSelectKeeper() = default;
HelperSelectKeeper::~HelperSelectKeeper() = default;

HelperSelectKeeper* HelperSelectKeeper::create(BattleInformationModel* battle) {
    auto keeper = engine::RefPtr<HelperSelectKeeper>::adopt(new HelperSelectKeeper);
    keeper->setBattleInfo(battle);
    return engine::pooled(keeper);
}

void HelperSelectKeeper::setBattleInfo(BattleInformationModel* battle) {
    battleInfo = battle;
}

UnitColor HelperSelectKeeper::toType(const std::string& word) {
    const auto found = std::find(std::begin(kWords), std::end(kWords), word);
    // "green" is found at position 2 and becomes the colour numbered 2; an unknown word counts as
    // colourless.
    return found == std::end(kWords) ? UnitColor::Colorless : static_cast<UnitColor>(found - kWords);
}

std::string HelperSelectKeeper::fromType(UnitColor color) {
    const auto index = static_cast<std::size_t>(color);
    // A negative colour would turn into a huge index, so one comparison catches values on both
    // sides.
    return index < std::size(kWords) ? kWords[index] : kWords[0];
}

void HelperSelectKeeper::setToHelper(UnitModel* unit, UnitColor color) {
    auto done = [this](const Fields& answer) {
        // Colour and unit number both come from the answer, not from the arguments.
        My::player()->getHelperUnitSeqs()[toType(answer.text("helper_type"))] =
            answer.number("helper_folder_unit_no");
        dispatchCustomEvent("NOTIFY_TEAM_CHANGED");
        if (delegate) delegate->successSetToHelper();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failSetToHelper(code);
    };
    ask("unit/set_to_helper", {{"folder_unit_no", unit->getSeq()}, {"helper_type", fromType(color)}}, done,
        failed);
}

/*
 * Changes one unit through the server, or fetches potential points, and takes the answer over on
 * the device before the delegate hears of it. The two requests that change a unit keep a reference
 * to it, so a setUnit() meanwhile doesn't send the answer to another one. They need a unit to be
 * set, as its folder number goes with them.
 */
#include "Classes/Keeper/Unit/UnitDetailKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Unit/ChangeUnit.h"
#include "libs/Quorvane/Storage/Transaction.h"

using Quorvane::Fields;

// The mark changes only in the answer's handler, so a refusal leaves it as it was.
void UnitDetailKeeper::setFavorite(bool favorite) {
    auto done = [this, favorite, marked = unit](const Fields&) {
        changeUnit(marked, [favorite](UnitModel* unit) { unit->setFavorite(favorite); });
        if (delegate) delegate->successSetFavorite();
    };
    ask("unit/set_to_favorite", {{"folder_unit_no", unit->getSeq()}, {"is_favorite", favorite ? 1 : 0}}, done,
        [this](int code) {
            if (delegate) delegate->failSetFavorite(code);
        });
}

void UnitDetailKeeper::inquirePotentials(int baseCharacterId) {
    // The flag doesn't tell lines apart: after one success, a call with another id is also
    // answered from here without asking the server.
    if (potentialsInquired) {
        if (delegate) delegate->successInquirePotentials();
        return;
    }
    auto failed = [this](int code) {
        if (delegate) delegate->failInquirePotentials(code);
    };
    auto done = [this, baseCharacterId, failed](const Fields& answer) {
        constexpr int kCantStore = -9999;
        if (answer.isList("unit_potentials")) {
            Quorvane::Transaction writes;
            if (baseCharacterId < 0) UnitModel::deletePotentialPoints();  // else the others' points stay
            applyPotentials(answer.list("unit_potentials"));
            // Leaves before the flag is set, so that the next call asks again.
            if (!writes.commit()) return failed(kCantStore);
        }
        potentialsInquired = true;
        if (delegate) delegate->successInquirePotentials();
    };
    engine::ValueMap parameters;
    // Without this parameter the request isn't narrowed to one line; 0 still counts as an id.
    if (baseCharacterId >= 0) parameters["base_character_id"] = baseCharacterId;
    ask("unit/potential_list", parameters, done, failed);
}

void UnitDetailKeeper::setPotentialPoint(int points) {
    auto done = [this, grown = unit](const Fields& answer) {
        Quorvane::Transaction writes;
        if (answer.isMap("unit")) {
            changeUnit(grown, [record = answer.part("unit")](UnitModel* unit) {
                // An answer without a level leaves the present one standing.
                if (record.has("level")) unit->setLevel(record.number("level"));
                readFigures(record, unit);
            });
        }
        if (answer.isList("unit_potentials")) applyPotentials(answer.list("unit_potentials"));
        writes.commit();
        if (delegate) delegate->successSetPotentialPoint();
    };
    send("unit/set_potential_points", {{"folder_unit_no", unit->getSeq()}, {"potential_points", points}},
         done, [this](int code) {
             if (delegate) delegate->failSetPotentialPoint(code);
         });
}

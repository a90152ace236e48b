#include "Classes/Keeper/Unit/UnitDetailKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "libs/Quorvane/Storage/Transaction.h"

using Quorvane::Fields;

void UnitDetailKeeper::setFavorite(bool favorite) {
    auto done = [this, favorite, marked = unit](const Fields&) {
        marked->setFavorite(favorite);
        marked->save();
        if (delegate) delegate->successSetFavorite();
    };
    send("unit/set_to_favorite", {{"folder_unit_no", unit->getSeq()}, {"is_favorite", favorite ? 1 : 0}}, done,
         [this](int code) {
             if (delegate) delegate->failSetFavorite(code);
         });
}

void UnitDetailKeeper::inquirePotentials(int baseCharacterId) {
    if (potentialsInquired) {
        if (delegate) delegate->successInquirePotentials();
        return;
    }
    auto done = [this](const Fields& answer) {
        if (answer.isList("unit_potentials")) {
            Quorvane::Transaction writes;
            UnitModel::deletePotentialPoints();
            applyPotentials(answer.list("unit_potentials"));
            writes.commit();
        }
        potentialsInquired = true;
        if (delegate) delegate->successInquirePotentials();
    };
    engine::ValueMap parameters;
    if (baseCharacterId >= 0) parameters["base_character_id"] = baseCharacterId;
    send("unit/potential_list", parameters, done, [this](int code) {
        if (delegate) delegate->failInquirePotentials(code);
    });
}

void UnitDetailKeeper::setPotentialPoint(int points) {
    auto done = [this, grown = unit](const Fields& answer) {
        Quorvane::Transaction writes;
        if (answer.isMap("unit")) {
            const Fields record = answer.part("unit");
            grown->setLevel(record.number("level"));
            readFigures(record, grown);
            grown->save();
        }
        if (answer.isList("unit_potentials")) applyPotentials(answer.list("unit_potentials"));
        writes.commit();
        if (delegate) delegate->successSetPotentialPoint();
    };
    send("unit/set_potential_points", {{"folder_unit_no", unit->getSeq()}, {"potential_points", points}}, done,
         [this](int code) {
             if (delegate) delegate->failSetPotentialPoint(code);
         });
}

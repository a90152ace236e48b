/*
 * Sells units by their folder numbers. The numbers are gathered before the request and travel with
 * it, so the answer removes just what was offered, even if the caller's list has changed by then.
 */
#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"

#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

void UnitDisposalKeeper::load() {
    reloadFolder();
    if (delegate) delegate->successLoad();
}

void UnitDisposalKeeper::disposal(const engine::Vector<UnitModel*>& units) {
    engine::ValueVector seqs;
    for (const UnitModel* unit : units) seqs.push_back(unit->getSeq());
    send(
        "unit/sell", {{"units", seqs}}, [this, seqs](const Fields& answer) { successDisposal(answer, seqs); },
        [this](int code) {
            if (delegate) delegate->failDisposal(code);
        });
}

void UnitDisposalKeeper::successDisposal(const Fields& answer, const engine::ValueVector& seqs) {
    constexpr int kCantStore = -9999;
    Quorvane::Transaction writes;
    PlayerModel* player = My::player();
    // Amounts that the answer leaves out stay as they are.
    if (answer.has("bits")) player->setBit(answer.number("bits"));
    if (answer.has("ghosts")) player->setGhosts(answer.number("ghosts"));
    if (answer.has("bugmax_units_count")) player->setBugmaxUnitsCount(answer.number("bugmax_units_count"));
    // The exchange outlives a single sale, so the flag of the one before must go before the
    // removals.
    exchange.endedAutoEnhance = false;
    bool isStored = true;
    // &= doesn't stop at a failure: the remaining units are still removed, and one failure is
    // enough for failFatally.
    for (const engine::Value& seq : seqs) isStored &= removeUnit(seq.asInt(), exchange);
    isStored &= endExchange(answer, exchange, writes);
    if (!delegate) return;
    if (isStored)
        delegate->successDisposal();
    else
        delegate->failFatally(kCantStore);
}

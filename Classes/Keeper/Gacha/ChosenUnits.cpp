// Gachas for which the player chooses units: whom he names, or who comes more often.
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/SortByKey.h"

#include <map>
#include <utility>

using engine::Vector;
using Quorvane::Fields;

// Everybody in the order of the answer, and as many as can be chosen, the most advisable first.
void GachaKeeper::readCandidates(const std::vector<Fields>& gachas, const char* units, std::size_t most,
                                 Candidates& candidates) const {
    // If no entry has this gacha's id, `candidates` keeps what it had.
    for (const Fields& gacha : gachas) {
        if (gacha.number("gacha_id") != model->getId()) continue;
        candidates = {};
        // Priorities belong to the records and not to the units, so they are kept beside them for
        // the sorting below.
        std::map<const UnitModel*, int> priorities;
        for (const Fields& record : gacha.list(units)) {
            UnitModel* unit = readOthersUnit(record);  // nobody's yet
            // Records that yield no unit are left out, so `all` may be shorter than the answer's
            // list.
            if (!unit) continue;
            candidates.all.pushBack(unit);
            priorities[unit] = record.number("recommend_unit_priority");
        }
        // Sorted as a copy, for `all` has to keep the order of the answer.
        candidates.recommended = candidates.all;
        // The minus puts high priorities first, and equal ones go by id. Units 30, 10 and 20 with
        // priorities 5, 9 and 5 get the keys (-5, 30), (-9, 10) and (-5, 20), hence the order 10,
        // 20, 30. If `most` is 2, unit 30 is dropped.
        engine::sortByKey(candidates.recommended, [&](const UnitModel* unit) {
            return std::make_pair(-priorities[unit], unit->getId());
        });
        while (candidates.recommended.size() > most) candidates.recommended.popBack();
        return;
    }
}

void GachaKeeper::inquireNominateList() {
    auto done = [this](const Fields& answer) {
        // A negative count would become a huge size and cut nothing off; as 0 it leaves no
        // recommended units.
        readCandidates(answer.list("gacha_nominate_list"), "settle_units",
                       std::max(0, model->getNominateCount()), nominate);
        if (delegate) delegate->successInquireNominateList();
    };
    ask("gacha/nominate/list", {}, done, failed(&Delegate::failInquireNominateList));
}

void GachaKeeper::inquirePickupSelectList() {
    auto done = [this](const Fields& answer) {
        // Same reading as for nominations, but with its own keys, count and target, so the two
        // choices don't disturb each other.
        readCandidates(answer.list("gacha_pickup_list"), "select_units",
                       std::max(0, model->getPickupSelectCount()), pickupSelect);
        if (delegate) delegate->successInquirePickupSelectList();
    };
    ask("gacha/choosepossibility/list", {}, done, failed(&Delegate::failInquirePickupSelectList));
}

// Common to both kinds of choice: `name` is the key under which the ids are sent, and the two
// member pointers pick the delegate's methods. `element` must not be null, as its pattern is read
// at once.
void GachaKeeper::sendChoice(const std::string& path, const char* name, const Vector<UnitModel*>& units,
                             const Element* element, Success success, Failure failure) {
    ValueVector ids;
    // Keeps the order of `units`; with no units an empty list is sent.
    for (const UnitModel* unit : units) ids.emplace_back(unit->getId());
    auto done = [this, success](const Fields&) {
        if (Delegate* screen = delegate) (screen->*success)();
    };
    ask(path, {{"gacha_id", model->getId()}, {"gacha_pattern", element->getPattern()}, {name, ids}}, done,
        failed(failure));
}

// Neither the number of units nor their presence among the candidates is checked here, so the
// caller has to see to that.
void GachaKeeper::setNominateUnits(const Vector<UnitModel*>& units, Element* element) {
    sendChoice("gacha/nominate/set", "character_ids", units, element, &Delegate::successSetNominateUnits,
               &Delegate::failSetNominateUnits);
}

// Differs from a nomination in path, key and delegate methods alone.
void GachaKeeper::setPickupSelectUnits(const Vector<UnitModel*>& units, Element* element) {
    sendChoice("gacha/choosepossibility/set", "choose_character_ids", units, element,
               &Delegate::successSetPickupSelectUnits, &Delegate::failSetPickupSelectUnits);
}

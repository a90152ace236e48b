/*
 * Asks the server for the parties that have cleared a stage and turns each record into a
 * `ClearPartyModel`, with its members put in their places.
 */
#include "Classes/Keeper/Quest/ClearPartyKeeper.h"

#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"

// These are defined here because the header only declares `UnitModel`, and releasing the
// references to units needs the whole class.
ClearPartyKeeper::ClearPartyKeeper() = default;
ClearPartyKeeper::~ClearPartyKeeper() = default;
ClearPartyKeeper::ClearPartyModel::ClearPartyModel() = default;
ClearPartyKeeper::ClearPartyModel::~ClearPartyModel() = default;

bool ClearPartyKeeper::ClearPartyModel::init(const Quorvane::Fields& record) {
    score = record.bigNumber("score");
    clearTurn = record.number("clear_turn");
    segmentId = record.number("rank_segment_id");
    autoPlay = record.flag("is_autoplay");
    bugMaxCount = record.number("clear_bug_max_unit_count");
    int next = 0;
    // A member's place is its "index", or else its position in the list, counted from 1. Place 3
    // goes to `units[2]`, and a place outside 1 to 4 is dropped. Of two members with one place the
    // later stays.
    for (const Quorvane::Fields& member : record.list("party")) {
        ++next;
        const int place = member.has("index") ? member.number("index") : next;
        if (place >= 1 && place <= 4)
            units[static_cast<std::size_t>(place - 1)] = readOthersUnit(member, true);
    }
    return true;
}

void ClearPartyKeeper::inquireClearParty(StageModel* stage) {
    auto done = [this](const Fields& answer) {
        // Emptied only when an answer is there, so a failed request keeps the former parties.
        parties.clear();
        segmentId = answer.number("rank_segment_id");
        for (const Fields& party : answer.list("parties"))
            parties.pushBack(engine::make<ClearPartyModel>(party));
        if (delegate) delegate->successInquireClearParty();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failInquireClearParty(code);
    };
    ask("quest/clear_party", {{"quest_id", stage->getAreaId()}, {"stage_id", stage->getStageId()}}, done,
        failed);
}

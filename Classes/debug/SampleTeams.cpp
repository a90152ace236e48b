/*
 * Fills the open store with five owned units and three teams, then makes the stored teams the
 * player's own. The units are saved before the teams that refer to them.
 */
#include "Classes/debug/SampleTeams.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"

namespace {

UnitModel* own(int seq, int id, int level) {
    UnitModel* unit = UnitModel::createFromId(id, level);
    unit->setSeq(seq);
    // The bonus grows with the seq, so the units differ: seq 1 gets 9 and seq 5 gets 45.
    unit->setHpPlusCount(seq * 9);
    unit->save();
    return unit;
}

}  // namespace

void saveSampleTeams() {
    UnitModel* units[] = {own(1, 13, 60), own(2, 4, 40), own(3, 6, 12), own(4, 7, 20), own(5, 32, 99)};
    // These are positions in units, not seqs: {4, 1, 2} means the units with seq 5, 2 and 3. A -1
    // leaves the place empty.
    const int members[][3] = {{4, 1, 2}, {0, 3, -1}, {3, 2, 0}};
    for (int number = 0; number < 3; ++number) {
        TeamModel* team = TeamModel::create();
        team->setSeq(number);
        for (int place = 0; place < 3; ++place) {
            const int member = members[number][place];
            team->setUnit(place, member < 0 ? nullptr : units[member]);
        }
        team->save();
    }
    // Read back from the store after the last save.
    My::teams() = TeamModel::getAllTeams();
}

// Choosing a team: one has an empty place, and in two is somebody whom the stage refuses.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"

namespace {

using PlayMode = BattleInformationModel::PlayMode;

UnitModel* own(int seq, int id, int level) {
    UnitModel* unit = UnitModel::createFromId(id, level);
    unit->setSeq(seq);
    unit->setHpPlusCount(seq * 9);
    unit->save();
    return unit;
}

void saveTeams() {
    UnitModel* units[] = {own(1, 13, 60), own(2, 4, 40), own(3, 6, 12), own(4, 7, 20), own(5, 32, 99)};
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
    My::teams() = TeamModel::getAllTeams();
}

engine::Scene* show(PlayMode mode) {
    openBattleStore();
    PlayerModel* player = My::player();
    player->setId(2);
    player->setTutorialProgress(0);
    player->setMaxCost(100);
    saveTeams();
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(mode);
    if (mode != PlayMode::Guest) {
        battle->setArea(AreaModel::create(12));
        battle->setStage(StageModel::create(12, 2, nullptr));
    }
    return MainScene::scene(TeamPickerView::create(TeamPickerKeeper::create(battle)));
}

ShowcaseScene team("team", "A team is chosen for a stage that not everybody may enter",
                   [] { return show(PlayMode::Solo); });
ShowcaseScene host("team-host", "The same for a room of one's own", [] { return show(PlayMode::Host); });
ShowcaseScene guest("team-guest", "A team for somebody else's room", [] { return show(PlayMode::Guest); });

}  // namespace

// Choosing a team: one has an empty place, and in two is somebody whom the stage refuses.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleTeams.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"

namespace {

using PlayMode = BattleInformationModel::PlayMode;

// Prepares the player, the teams and the battle, then builds the view from them. The steps come in
// this order because the picker is made from the finished battle model.
engine::Scene* show(PlayMode mode) {
    openBattleStore();
    PlayerModel* player = My::player();
    player->setId(2);
    player->setTutorialProgress(0);
    player->setMaxCost(100);
    saveSampleTeams();
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(mode);
    // A guest's battle is left without area and stage; the other two modes get the same ones, so
    // their scenes differ only by the mode.
    if (mode != PlayMode::Guest) {
        battle->setArea(AreaModel::create(12));
        battle->setStage(StageModel::create(12, 2, nullptr));
    }
    return MainScene::scene(TeamPickerView::create(TeamPickerKeeper::create(battle)));
}

// Each entry's lambda only fixes the mode, so all three share one builder and a change in it
// reaches them all.
ShowcaseScene team("team", "A team is chosen for a stage that not everybody may enter",
                   [] { return show(PlayMode::Solo); });
ShowcaseScene host("team-host", "The same for a room of one's own", [] { return show(PlayMode::Host); });
ShowcaseScene guest("team-guest", "A team for somebody else's room", [] { return show(PlayMode::Guest); });

}  // namespace

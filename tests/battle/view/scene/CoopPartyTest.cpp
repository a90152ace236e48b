/*
 * Checks which units of a party belong to the player at this device when two players share a
 * battle. The scene hands out a room that the test fills itself, so two players are there without
 * a connection. The room says who is playing here, the owner_peer_id of a unit whose it is, and
 * the root model's mode decides whether owners matter.
 */
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class CoopScene : public BattleSceneBase {
public:
    BattleInformationModel* getBattleInformationModel() const override { return room; }
    RefPtr<BattleInformationModel> room = RefPtr<BattleInformationModel>::adopt(new BattleInformationModel);
};

using CoopPartyTest = RunningBattle<CoopScene>;

std::vector<int> indicesOf(const std::vector<UnitNode*>& units) {
    std::vector<int> indices;
    for (const UnitNode* unit : units) indices.push_back(unit->getIndex());
    return indices;
}

TEST_F(CoopPartyTest, UnitsWithoutAnOwnerAreTheHosts) {
    for (int index : {2, 3}) {
        Model* unit = SampleBattle::add("UnitModel", models.unit->GetParent());
        unit->SetValue("index", index);
        unit->SetValue("attribute", index);
        unit->SetValue("max_hp", 100LL);
        unit->SetValue("max_tap_count", 1);
    }
    start();
    PartyNode* party = PartyNode::ofBattle();
    const auto all = indicesOf(party->getUnitList());
    ASSERT_EQ(all.size(), 3u);
    // Done while the mode is still that of one player, so the next check shows that an owner
    // changes nothing there.
    party->getUnitList()[1]->GetModel()->SetValue("owner_peer_id", "guest");
    EXPECT_EQ(indicesOf(party->getMineUnitList()), all) << "one player has them all";

    models.root->SetValue("mode", 1);
    auto player = [](const char* id) {
        auto model = RefPtr<CoopPlayerModel>::adopt(new CoopPlayerModel);
        model->setPeerId(id);
        return model;
    };
    const auto host = player("host"), guest = player("guest");
    guest->setPlayerIndex(1);
    // The guest stands first in the list, yet units without an owner still go to the host: the
    // place in the list does not decide it.
    scene->room->coopPlayers = {guest, host};
    scene->room->setMyOwnModel(host);
    EXPECT_EQ(indicesOf(party->getMineUnitList()), (std::vector<int>{all[0], all[2]}));
    scene->room->setMyOwnModel(guest);
    EXPECT_EQ(indicesOf(party->getMineUnitList()), std::vector<int>{all[1]});
    EXPECT_EQ(indicesOf(party->getSamePeerIdUnitList("")), (std::vector<int>{all[0], all[2]}));
    models.root->SetValue("mode", 0);
}

}  // namespace

#pragma once

class BattleResultKeeper;
class MainScene;
namespace Drelm::Framework::Battle::Model {
class Model;
}

// The main scene after a battle: home, over it the lists that lead back to the battle's stage, and on top
// what it has brought. The quests' new state has to be on its way. Without a reporter there is only home.
MainScene* makeSceneAfterBattle(const Drelm::Framework::Battle::Model::Model& battle,
                                BattleResultKeeper* reporter, bool autoLoop);

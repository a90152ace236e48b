#pragma once

class BattleInformationModel;
class BattleResultKeeper;
class MainScene;
class TotalWarBattleKeeper;
namespace Drelm::Framework::Battle::Model {
class Model;
}

// What is known of a battle that has ended.
struct FinishedBattle {
    // Who has told the server of it, and knows what it has brought; both null where nothing is known.
    BattleResultKeeper* reporter = nullptr;
    TotalWarBattleKeeper* totalWar = nullptr;
    BattleInformationModel* room = nullptr;  // of a common battle: where the players go on together
    bool autoLoop = false;
    BattleInformationModel* trial = nullptr;  // of a battle that nobody was told of: it has brought nothing
};

// The main scene after a battle: home, over it the room or the lists that lead back to the battle's stage,
// and on top what it has brought. The quests' new state has to be on its way.
MainScene* makeSceneAfterBattle(const Drelm::Framework::Battle::Model::Model& battle,
                                const FinishedBattle& finished);

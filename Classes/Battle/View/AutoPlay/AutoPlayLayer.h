#pragma once

#include "Classes/Battle/View/AutoPlay/Thinkers.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

class AutomaticallyLoopPreparation;
class BattleInformationModel;
class Block;
class PuzzleLayer;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class TouchListener;
}

namespace Battle {

class BattleManager;
class BattleSceneBase;

// The button with which a battle plays itself, and the player in its place: when the board has come to rest
// it has the thinkers decide, and does it as a finger would. There is one for all battles.
class AutoPlayLayer : public engine::Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static AutoPlayLayer* getInstance();

    // `autoPlayStatus`: 0 where a stage doesn't offer it, above 0 where the player may switch it on.
    void battleStart(int autoPlayStatus, int areaId, int stageId, BattleManager* manager, PuzzleLayer* board,
                     BattleSceneBase* scene, int zOrder);
    void battleEnd();
    void onSceneDestroyed();  // it takes its children off itself

    void setAuto(bool on);
    bool isAuto() const { return isOn; }
    void stopAutoPlay() { setAuto(false); }

    // At a battle's end: the stage may be closed by now.
    void updateAutomaticallyLoop();
    void endAutomaticallyLoop();
    bool isAvailableLoopOnStage() const;
    // The loop's next run, with what the last one knew.
    void gotoBattle(BattleInformationModel* next);
    // The same, once `screen` stands still. A link that leads away from it goes first; if the player ends the
    // loop there, the screen is left.
    void gotoBattleFrom(Node* screen, BattleInformationModel* next);

    void update(float seconds) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    AutoPlayLayer();
    void readLayout();
    void addThinkers();
    void guardBoard();
    void crash(Block* block);   // a tap; without a panel the turn is skipped
    void tapBoard(Vec2 place);  // in its points
    void skipTurn();
    void play(float seconds);
    void skipHelplessTurn();

    Drelm::Framework::UI::UILayer* layout = nullptr;  // null without its file
    AutoPlayModel model;
    thinker::Refused refused;                          // since the last tap that did anything
    RefPtr<AutomaticallyLoopPreparation> preparation;  // of the next run, while it lasts
    BattleManager* battle = nullptr;
    PuzzleLayer* board = nullptr;
    BattleSceneBase* scene = nullptr;
    RefPtr<engine::TouchListener> touchGuard;  // keeps the player's fingers off the board
    int status = 0, areaId = 0, stageId = 0;
    float waitTime = 0, fullBoardTime = 0;
    bool isOn = false;
};

}  // namespace Battle

/*
 * Offers battles that differ from a plain one in a single respect, to be opened by name.
 * SampleScene adds a line with the current state to ShowcaseBattle, and the other scenes derive
 * from it and step in either when the player's input begins or in every frame. Each override also
 * calls the base's version, and whether it does so before or after its own work matters. The
 * objects at the end tie a name and a description to the function that shows the scene.
 */
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/debug/ShowcaseBattle.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/Battle/Director.h"

namespace {

using namespace Battle;

// Tells the state that the battle is in.
class SampleScene : public ShowcaseBattle {
public:
    void update(float seconds) override {
        ShowcaseBattle::update(seconds);
        // Asked after the base's update, so a state that was entered there is shown in the same
        // frame.
        say(battleManager->getCurrentStateName());
    }
};

// Opens the chat, and shows what is sent.
class ChatScene : public SampleScene {
public:
    void beginPlayerInputState() override {
        SampleScene::beginPlayerInputState();
        chatWindowOpen();
    }
    void showChatMessage(BattleChatMessages message) override {
        SampleScene::showChatMessage(message);
        // The log entry comes on top of what the base shows, with the text looked up by the
        // message's key.
        MessageLogManager::getInstance()->addSerifLog(
            Quorvane::Localized::textOf("ChatMessage", GameUtility::getChatMessageKey(message)), "You");
    }
};

// The board is under many statuses, and an enemy waits for what the player does.
class StatusScene : public SampleScene {
public:
    void beginPlayerInputState() override {
        const auto units = PartyNode::ofBattle()->getUnitList();
        if (!isUnderStatuses) {
            // The player's input begins anew in later turns. Without this flag, each of them would
            // add the same four statuses again.
            isUnderStatuses = true;
            cast<DarkPanelStatusNode>(units.front(), "dark", 2);
            cast<TapTimeLimitStatusNode>(units.front(), "time_limit", -1);
            cast<DimensionShieldStatusNodeBase>(PuzzleNode::getInstance(), "dimension_shield", 3);
            cast<TapTimeLimitStatusNode>(units.back(), "time_limit", 5);
        }
        // Called last, unlike in the other scenes, so that the first turn already begins with the
        // statuses in place.
        SampleScene::beginPlayerInputState();
    }

private:
    // Makes a status by hand: a model is filled, bound to a new node and hung under its owner. The
    // values are set before bind, which is handed the model. The class and the effect's name are
    // given separately, so the caller has to pass a pair that belongs together.
    template <class Status>
    void cast(NodeBase* owner, const std::string& effect, int turns) {
        Model* model = Director::GetInstance()->GetModelFactoryLibrary().Create("StatusModelBase");
        model->SetValue("effect", effect);
        model->SetValue("turn", turns);
        model->SetValue("val", 90.0f);  // seconds for a tap
        auto* status = new Status;
        status->bind(battleManager.get(), model);
        battleManager->AddChildNow(owner, status);
    }
    bool isUnderStatuses = false;
};

// Every turn is a fever.
class FeverScene : public SampleScene {
public:
    void update(float seconds) override {
        SampleScene::update(seconds);
        // The level is set again in every frame of the player's input, so a fever that used it up
        // is followed by another. The button's handler below is called in every frame, whatever
        // the state.
        if (battleManager->getCurrentState().isRunning(StateId::PlayerInput)) {
            BattleNode::getInstance()->setFeverLevel(85);
        }
        onTapFeverButton(nullptr);
    }
};

// Lost at the first turn.
class DefeatScene : public SampleScene {
public:
    // The turn begins as usual, then the party's points are set to 0 and the turn is skipped
    // without a tap. This happens whenever the player's input begins, so a battle that is played
    // on is lost again at the next such turn.
    void beginPlayerInputState() override {
        SampleScene::beginPlayerInputState();
        battleManager->getRootModel()->SetValue("force_gameover", 0);
        PartyNode::ofBattle()->setCurrentHp(0);
        requestSkip();
    }
};

// The function is passed, not called, so no scene is built when these objects are set up.
ShowcaseScene battle("battle", "A battle: tap the panels, turn after turn",
                     ShowcaseBattle::show<SampleScene>);
ShowcaseScene chat("battle-chat", "A battle with its chat open", ShowcaseBattle::show<ChatScene>);
ShowcaseScene defeat("battle-defeat", "A battle that is lost: take the turn back, play on or give up",
                     ShowcaseBattle::show<DefeatScene>);
ShowcaseScene statuses("battle-statuses", "A battle whose board is under several statuses: touch their icons",
                       ShowcaseBattle::show<StatusScene>);
ShowcaseScene fever("battle-fever", "A battle in which every turn is a fever",
                    ShowcaseBattle::show<FeverScene>);

}  // namespace

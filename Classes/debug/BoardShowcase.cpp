// The board to play with: tap the panels.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

namespace {

// How far the board is raised from the bottom of the scene.
constexpr float kBoardY = 110;

// What may fall in place of a plain panel.
struct Drop {
    // One row of the table below, which becomes one status. Rows without a fourth number have a
    // countDown of 0.
    const char* kind;
    float rate, value;
    int countDown = 0;
};
// A kind may stand here more than once with different values, such as "crash" with 8 and with 14,
// since every row gets a status of its own. The rates add up to 0.5, which is worth knowing before
// a row is added.
constexpr Drop kDrops[] = {
    {"crash", 0.06f, 8},         {"crash", 0.04f, 14},           {"crack_bomb", 0.05f, 12},
    {"crack_bomb", 0.02f, 20},   {"color_break", 0.05f, 0},      {"paint", 0.05f, 1 + 8 + 32, 2},
    {"durable", 0.04f, 3},       {"jammer", 0.03f, 0},           {"color_jammer", 0.02f, 0},
    {"time_bomb", 0.02f, 10, 3}, {"fix_time_bomb", 0.02f, 1, 4}, {"worm", 0.02f, 1, 3},
    {"damage", 0.02f, 1},        {"poison", 0.02f, 1, 1},        {"hacking", 0.02f, 1},
    {"magnet", 0.02f, 7, 3}};

// After each tap the player is on again.
class PlayableBoard : public BoardStage {
public:
    // Gives back what init loads through the same two classes. It is shared through static
    // functions and doesn't belong to this object, so it wouldn't go away with the members.
    ~PlayableBoard() override {
        BlockNumber::destroy();
        BombBlockCore::destroy();
    }
    bool init(unsigned long seed) override {
        // The sheets, the font and the effects are loaded before the base's init, because that
        // already creates the puzzle layer.
        for (const char* sheet :
             {"asset/images/ui/panels.plist", "Battle/seq_Break_Fire.plist", "Battle/seq_Break_Wood.plist",
              "Battle/seq_Break_Aqua.plist", "Battle/seq_Break_Elec.plist", "Battle/seq_Break_Heart.plist",
              "Battle/seq_Break_SPFire.plist", "Battle/seq_Break_Concrete.plist"}) {
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
        }
        BlockNumber::loadFontFile();
        BombBlockCore::createEffectPool();
        // Makes the battle and the board. Everything below uses one of them, so it can't move
        // above this line.
        if (!BoardStage::init(seed)) return false;
        puzzleLayer->setPosition(0, kBoardY);
        // The subclass gets its chance while the board is still empty. Statuses that it adds here
        // are in the battle before the first panels are made.
        prepareBoard();
        puzzleLayer->generateInitialBlocks();
        score = engine::Label::createWithSystemFont("Tap a panel", "", 40);
        score->setPosition(320, 900);
        addChild(score, 2);
        // Listens at the Any state, so that hear doesn't depend on which state the battle has
        // reached when a burst ends.
        getBattle()
            .GetState(Battle::StateId::Any)
            ->SetDelegatorM(Battle::State::PhaseMessage, this, &PlayableBoard::hear);
        return true;
    }

protected:
    // Called once from init, when the battle and the puzzle layer exist but no panel does.
    virtual void prepareBoard() {}

private:
    // Shows how many panels burst, as "1 panel" or "3 panels", and gives the turn back to the
    // player. BoardStage has removed the BattleNode from the states, so without the last line the
    // board would stay where the tap took it.
    void hear(Battle::Message* message) {
        if (message->GetType() != Battle::MessageType::BlockBurstEnd) return;
        auto count = message->GetValue<std::vector<BurstBlockInfo>>("burst_infos").size();
        score->setString(std::to_string(count) + (count == 1 ? " panel" : " panels"));
        getBattle().ChangeState(Battle::StateId::PlayerInput);
    }

    engine::Label* score = nullptr;
};

// Hangs one status for each row of kDrops under the puzzle node, before the board is first filled.
class MixedBoard : public PlayableBoard {
protected:
    void prepareBoard() override {
        for (const Drop& drop : kDrops) {
            auto* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("StatusModelBase");
            model->SetValue("block_type", drop.kind);
            model->SetValue("rate", drop.rate);
            model->SetValue("val", drop.value);
            model->SetValue("max_time_count", drop.countDown);
            model->SetValue("max_count", -1);
            auto* status = new Battle::DropBlockStatusNode;
            status->bind(&getBattle(), model);
            getBattle().AddChildNow(Battle::PuzzleNode::getInstance(), status);
        }
    }
};

// The next skill every few seconds.
class SkillBoard : public PlayableBoard {
protected:
    // The base's init leaves these two layers unset, so a board with skills has to provide them.
    // The effects at 10 lie over the clipped layer at 9, the label at 2 and the board.
    void prepareBoard() override {
        effectLayer = engine::make<Battle::BattleEffectLayer>();
        addChild(effectLayer, 10);
        boardClip = engine::ClippingRectangleNode::create(Rect(0, 0, 640, 1136));
        addChild(boardClip, 9);
        schedule([this](float) { runNext(); }, 4, "next skill");
    }

private:
    using Names = std::vector<std::string>;
    // Sends a message with values given as names and values in turn: post(type, "count", 8,
    // "break_count", 1) sets two of them. They are all set before the message is posted.
    template <class... Values>
    void post(int type, Values... values) {
        auto* message = new Battle::Message(type);
        setAll(*message, values...);
        getBattle().PostMessage(message);
    }
    // Ends the recursion when no pair is left.
    template <class Target>
    static void setAll(Target&) {}
    // Takes one pair off the list in each call, so a name without a value doesn't compile. T is
    // deduced from the argument, so 1.0f is set as a float and 1 as an int: the way a number is
    // written in a call decides its type.
    template <class Target, class T, class... Rest>
    static void setAll(Target& target, const char* name, T value, Rest... rest) {
        target.SetValue(name, value);
        setAll(target, rest...);
    }
    // The counterpart of post for a status: its values go into the model first, then the node is
    // bound to it and added under the owner.
    template <class Status, class... Values>
    void attach(Battle::NodeBase* owner, Values... values) {
        auto* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("StatusModelBase");
        setAll(*model, values...);
        auto* status = new Status;
        status->bind(&getBattle(), model);
        getBattle().AddChildNow(owner, status);
    }
    // The value is narrowed to a short on purpose, since setAll passes on the exact type. The
    // other numbers stay ints.
    void turnInto(BlockType type, int count, int value, const char* look = "change_block") {
        post(MessageType::ChangeBlock, "new_block_type", type, "new_attribute", BlockAttribute::Random,
             "count", count, "val", static_cast<short>(value), "min_time_count", 3, "max_time_count", 3,
             "animation", look);
    }
    // Runs one step and moves on, so twelve steps at four seconds each make a round of 48 seconds.
    // Steps 0 to 10 have cases, 11 falls to the default, and step 12 is case 0 again.
    void runNext() {
        Battle::NodeBase* unit = Battle::PartyNode::currentUnit();
        Battle::NodeBase* board = Battle::PuzzleNode::getInstance();
        switch (step++ % 12) {
            case 0:
                return turnInto(BlockType::CrackBomb, 6, 14);
            case 1:
                return turnInto(BlockType::Normal, 20, 0, "change_range_block_whiteNirra");
            case 2:
                return post(MessageType::PanelFrozen, "count", 8, "break_count", 1);
            case 3:
                return post(MessageType::VirusPanel, "count", 8, "damage_type", "fix", "val", 1.0f);
            case 4:
                return post(MessageType::BlockBreakOnly, "color_list", Names{"red"}, "count", 6);
            case 5:
                // The status is added before the message is posted, so it is already in the tree
                // when the message is handled. The laser and the enhanced panels below keep the
                // same order.
                attach<Battle::DimensionShieldStatusNodeBase>(board, "type", 2, "x", 320.0f, "y", 200.0f, "w",
                                                              260.0f, "h", 200.0f);
                return post(MessageType::DimensionShield);
            case 6:
                attach<Battle::LaserStatusNode>(Battle::PartyNode::ofBattle(), "option", "horizontal", "val",
                                                100.0f, "x", 320.0f, "y", 120.0f);
                // A laser is started by a change of state, not by a message as most of the other
                // skills are.
                return getBattle().ChangeState(StateId::PrepareLaser);
            case 7:
                attach<Battle::EnhanceBlockStatusNode>(unit, "block_type", "normal", "color", "blue", "val",
                                                       2.0f);
                return post(MessageType::EnhanceBlock, "color", Names{"blue"}, "block_type", Names{"normal"},
                            "targets", std::vector<Battle::NodeBase*>{unit}, "val", 2.0f);
            case 8:
                return turnInto(BlockType::Magnet, 2, 64 + 3);
            // Two steps in a row invoke the magnets, four and eight seconds after step 8 made
            // them.
            case 9:
            case 10:
                return getBattle().ChangeState(StateId::InvokeMagnet);
            default:
                return post(MessageType::DarkPanel, "animation", "change_block");
        }
    }

    int step = 0;
};

// The seed is fixed, so the random streams start alike each time the scene is opened.
template <class Board>
engine::Scene* makeScene() {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<Board>(100UL));
    return scene;
}

ShowcaseScene board("board", "The board: tap the panels", makeScene<PlayableBoard>);
ShowcaseScene mixed("board-mixed", "The same with panels of every kind", makeScene<MixedBoard>);

ShowcaseScene skills("board-skills", "A board on which a skill acts every four seconds",
                     makeScene<SkillBoard>);

}  // namespace

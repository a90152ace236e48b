/*
 * Follows nodes and their models from building to destruction by comparing the diary word for
 * word. Posted changes wait in the machine's queue until the next update, while the calls ending
 * in Now act at once. The listeners get message 1 after a node was attached and message 0 after a
 * destruction, which explains the entries such as "X0". Nodes own neither the tree nor themselves
 * here: the machine deletes whatever is still there at its end.
 */
#include "tests/battle/Framework/BattleMachine.h"

using namespace battletest;

namespace {

class NodeLifeTest : public testing::Test {
protected:
    // Builds R with the children X and Y, and W below X. R and W stop listening, so that only X
    // and Y write down messages and the expected diaries stay short.
    NodeLifeTest() {
        registerFighter();
        auto* root = new FighterModel("R");
        for (const char* name : {"X", "Y"}) root->AddChild(new FighterModel(name));
        root->children()[0]->AddChild(new FighterModel("W"));
        // The diary is emptied before and taken right after the machine is made, so "built" holds
        // the building alone.
        takeDiary();
        machine = std::make_unique<Machine>(std::map<int, State*>{{1, new State}}, root);
        built = takeDiary();
        machine->currentState = machine->GetState(1);
        machine->find("R")->leaveStates();
        machine->find("W")->leaveStates();
        x = machine->find("X"), y = machine->find("Y");
    }

    std::unique_ptr<Machine> machine;
    std::string built;
    // Not owned: either pointer dangles once its node is destroyed, and some tests use just the
    // bare address.
    FighterNode *x, *y;
};

}  // namespace

TEST_F(NodeLifeTest, TheTreeIsBuiltFromItsLeaves) {
    // Awake and Init run on the way down, the other two on the way up: W is finished and hung to X
    // before X counts its children.
    EXPECT_EQ(built,
              "R:Awake R:Init X:Awake X:Init W:Awake W:Init W:Children0 W:toX X:Children1 X:toR "
              "Y:Awake Y:Init Y:Children0 Y:toR R:Children2");
    EXPECT_EQ(machine->FindNodeByModel(y->GetModel()), y);
    EXPECT_EQ(machine->FindNodeByType("TestFighterNode"), machine->getRootNode());
    EXPECT_EQ(machine->FindNodeByType("Nobody"), nullptr);
}

TEST_F(NodeLifeTest, ThingsDieInMidBattle) {
    // X hears the message before Y does, so Y dies while the message is still being handed round
    // and must not be called any more.
    x->onMessage = [this](int type) {
        if (type == 70) machine->DestroyNodeNow(y);
    };
    machine->post(70);
    FighterNode* z = machine->make("Z");
    z->leaveStates();
    machine->PostAddChild(y, z);
    // There is no "Y70". When the attachment's turn comes its parent is gone, so Z is destroyed
    // together with its model.
    EXPECT_EQ(machine->update(), "X70 Y:off ~Y ~YModel X0 ~Z ~ZModel");
    EXPECT_EQ(machine->getRootModel()->children().size(), 1u);
}

TEST_F(NodeLifeTest, ANodeIsDestroyedOnceWithAllBelow) {
    x->Suicide();
    x->Suicide();
    // Asking twice leads to one destruction and one "Y0". The nodes X and W go first, then their
    // models.
    EXPECT_EQ(machine->update(), "X:off ~X ~W ~XModel ~WModel Y0");
    machine->PostDestroyNode(x);  // an address without a node
    machine->DestroyNodeNow(x);
    EXPECT_EQ(takeDiary(), "Y0");
    EXPECT_EQ(machine->update(), "");
}

TEST_F(NodeLifeTest, APostedDestructionNeverHitsALaterNodeAtTheSameAddress) {
    machine->PostDestroyNode(y);
    machine->DestroyNodeNow(y);
    // The heap of the sanitizers doesn't re-use addresses soon, so the place is kept by hand.
    alignas(FighterNode) unsigned char place[sizeof(FighterNode)];
    // The first node is registered for destruction and dies, and the second is built in the very
    // same place. A queue that compared addresses only would take the second for the first.
    auto* first = new (place) FighterNode;
    first->bind(machine.get(), nullptr);
    machine->PostDestroyNode(first);
    first->~FighterNode();
    auto* second = new (place) FighterNode;
    second->name = "S";
    machine->getRootNode()->AddChild(second);
    EXPECT_EQ(second->GetManager(), machine.get());
    // Both posted destructions are worked off and reported, yet neither touches a living node.
    EXPECT_EQ(machine->update(), "X0 X0");
    EXPECT_TRUE(machine->ContainsNode(second));
    // The node lies in a local array, so it must leave the tree and be destroyed by hand before
    // the machine could try to delete it.
    second->RemoveFromParent();
    second->~FighterNode();
}

TEST_F(NodeLifeTest, AttachingWaitsForTheQueue) {
    auto* model = new FighterModel("N");
    machine->PostCreateNode(y, model);
    // The node is built at once, but it only appears below Y with the next update.
    EXPECT_EQ(takeDiary(), "N:Awake N:Init N:Children0");
    FighterNode* node = static_cast<FighterNode*>(y->GetFirstChild());
    EXPECT_EQ(node, nullptr);
    // N already listens by then, so it hears of its own arrival, and as the latest listener it
    // comes last.
    EXPECT_EQ(machine->update(), "N:toY X1 Y1 N1");
    EXPECT_EQ(model->GetParent(), y->GetModel());

    FighterNode* early = machine->make("E");
    machine->PostDestroyNode(early);  // not attached yet: ignored, but it may be destroyed later
    machine->PostAddChild(x, early);
    machine->Update(0);
    EXPECT_EQ(early->GetParent(), x);
    early->leaveStates();
    early->Suicide();
    EXPECT_EQ(machine->update(), "E:off ~E ~EModel X0 Y0 N0");
}

TEST_F(NodeLifeTest, NodesGoBeforeTheirModelsAndNothingIsLeftInTheQueue) {
    FighterNode* waiting = machine->make("Z");
    machine->PostAddChild(x, waiting);
    machine->post(70);
    takeDiary();
    machine.reset();
    // The nodes go from the root down, then the waiting Z with its model, then the other models.
    // The posted message 70 is never heard.
    EXPECT_EQ(takeDiary(), "~R ~X ~W ~Y ~Z ~ZModel ~RModel ~XModel ~WModel ~YModel");
}

TEST_F(NodeLifeTest, ChildrenAddedTwiceAreDeletedOnce) {
    machine->getRootNode()->AddChild(x);
    machine->getRootModel()->AddChild(x->GetModel());
    // X is listed twice, which makes X, Y and X again. Destroying it must clear both entries,
    // leaving only Y.
    EXPECT_EQ(machine->getRootNode()->GetChildren<FighterNode>().size(), 3u);
    machine->DestroyNodeNow(x);
    EXPECT_EQ(machine->getRootNode()->children().size(), 1u);
    machine->getRootNode()->AddChild(y);
    machine->getRootModel()->AddChild(y->GetModel());
    takeDiary();
    machine.reset();
    EXPECT_EQ(takeDiary(), "~R ~Y ~RModel ~YModel");
}

TEST_F(NodeLifeTest, ANodeThatWasNeverAttachedGoesAlone) {
    FighterNode* alone = machine->make("A");
    takeDiary();
    // Works at once, without an update, and there is no "off" because there was no parent.
    alone->SuicideAlone();
    EXPECT_EQ(takeDiary(), "~A ~AModel");
}

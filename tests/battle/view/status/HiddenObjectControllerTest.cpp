/*
 * Turns the statuses of a party into shown or hidden scene nodes and reads the outcome as a string
 * of six letters. A refresh shows everything, then applies the statuses in child order, so a later
 * one overrides an earlier one on the same target. Asking for a target by name needs no refresh.
 */
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Status/HiddenObjectController.h"
#include "Classes/debug/SampleBattle.h"
#include "platform/engine/node/Node.h"
#include "tests/support/AppBox.h"

using Battle::HiddenObjectsStatusNode;
using Battle::HideableObjects;
using Drelm::Framework::Battle::Node::NodeBase;

namespace {

class HiddenObjectControllerTest : public testing::Test {
protected:
    class TestScene : public Battle::BattleSceneBase {
    public:
        HideableObjects getHideableObjects() const override {
            return {area, party, disk, chart, header, settings};
        }
        RefPtr<Node> area = Node::create(), party = Node::create(), disk = Node::create(),
                     chart = Node::create(), header = Node::create(), settings = Node::create();
    };

    HiddenObjectControllerTest() { battle.AddChild(party); }

    // What the battle scene does after each change.
    std::string refresh() {
        // Starting from all shown makes the result depend on the present statuses and not on the
        // previous refresh.
        HiddenObjectController::showAll();
        for (auto* status : party->GetChildren<HiddenObjectsStatusNode>()) {
            HiddenObjectController::hiddenObjects(status);
        }
        std::string hidden;
        for (Node* node :
             {&*scene.area, &*scene.party, &*scene.disk, &*scene.chart, &*scene.header, &*scene.settings}) {
            // Visibility is tested first, so '0' means a node that is still visible but scaled to
            // nothing.
            hidden += !node->isVisible() ? 'x' : node->getScale() == 0 ? '0' : '.';
        }
        return hidden;
    }
    static void SetUpTestSuite() { Battle::BattleFactory::getInstance()->initNodeFactories(); }
    void add(const char* effect, const char* target) {
        auto* model = static_cast<Battle::Model*>(SampleBattle::add("StatusModelBase", nullptr));
        model->SetValue("effect", effect);
        model->SetValue("target", target);
        auto* status = new HiddenObjectsStatusNode;
        models.emplace_back(model);
        status->bind(nullptr, model);
        party->AddChild(status);
    }

    // Members are destroyed in reverse order, so the battle goes before the models its status
    // nodes are bound to, and app goes last.
    AppBox app;
    std::vector<std::unique_ptr<Battle::Model>> models;
    Battle::BattleNode battle;
    NodeBase* party = new Battle::PartyNode;
    TestScene scene;
};

}  // namespace

TEST_F(HiddenObjectControllerTest, LaterStatusesWin) {
    EXPECT_EQ(refresh(), "......");
    add("hidden_objects", "party");
    add("hidden_objects", "disk");
    add("hidden_objects", "header");
    // Three targets change five nodes, so one target may cover several; only the disk is hidden by
    // its scale.
    EXPECT_EQ(refresh(), ".x0xxx");
    add("show_objects", "party");
    add("hidden_objects", "enemy");
    add("poison", "enemy");
    // Showing the party clears its x, hiding the enemy marks the area, and poison changes nothing.
    EXPECT_EQ(refresh(), "x.0xxx");
}

TEST_F(HiddenObjectControllerTest, TheTapCountAsksWhetherItIsHidden) {
    add("show_objects", "tap_count");
    EXPECT_FALSE(HiddenObjectController::isHidden("tap_count"));
    add("hidden_objects", "tap_count");
    EXPECT_TRUE(HiddenObjectController::isHidden("tap_count"));
    // The name is matched with its case.
    EXPECT_FALSE(HiddenObjectController::isHidden("Tap_count"));
    EXPECT_EQ(refresh(), "......");
}

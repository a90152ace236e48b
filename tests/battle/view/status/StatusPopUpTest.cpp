/*
 * Checks what a player reads about statuses in a running battle: the rows of the grid, the labels
 * of a unit's layer, and the opening and closing of the layers for units and enemies. Values of
 * the unit's model are set before start(), while statuses are cast after it, because they are
 * bound to the battle and hung under the current unit.
 */
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"
#include "Classes/Battle/View/Party/UnitStatusLayer.h"
#include "Classes/Battle/View/Status/StatusGrid.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

// Type and icon are plain fields, so a test decides whether two spells look alike. The description
// is the same for both.
class Spell : public StatusNodeBase {
public:
    Spell() : StatusNodeBase("Spell") {}
    int getStatusType() const override { return type; }
    std::string getIconName() const override { return icon; }
    std::string getDescription(bool, bool) override { return "Spell"; }
    int type = 0;
    std::string icon = "ico_Kari.png";
};

class StatusPopUpTest : public RunningBattle<BattleSceneBase> {
protected:
    void cast(int turns, int type = 0, const char* icon = "ico_Kari.png") {
        // Type and icon are set before the spell joins the unit, so nothing in the battle sees it
        // with the defaults first.
        auto* spell = new Spell;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        model->SetValue("turn", turns);
        spell->type = type;
        spell->icon = icon;
        spell->bind(&battle(), model);
        battle().AddChildNow(PartyNode::currentUnit(), spell);
    }
    static std::string textOf(engine::Node* root, const char* name) {
        auto* label = dynamic_cast<engine::Label*>(AppBox::find(root, name));
        // The cast gives null for a missing node as well as for a node of another class, and both
        // read as "(none)".
        return label ? label->getString() : "(none)";
    }
};

// The casts of 2 and 5 turns share type and icon and become one row with 5. The cast of type 1
// keeps its own row with 1, and the one with the empty icon gets no row despite its 9 turns.
TEST_F(StatusPopUpTest, StatusesThatLookTheSameAreOneTheLongest) {
    start();
    cast(2);
    cast(5);
    cast(1, 1);      // the same, but it harms
    cast(9, 0, "");  // not shown
    auto turns = [] {
        std::string text;
        const StatusGrid grid = StatusGrid::ofFighter(*PartyNode::currentUnit(), true);
        for (const auto& row : grid.getRows()) {
            text += std::to_string(row.turn) + " ";
        }
        return text;
    };
    EXPECT_EQ(turns(), "5 1 ");
    // As a number -1 is below 5, but here it has to win as the longest.
    cast(-1);
    EXPECT_EQ(turns(), "-1 1 ") << "without end";
}

// Attack would be 1000 + 300 = 1300, so 1200 is shown and "limit" stands where the plus would be.
// Defense has neither plus nor limit set and reads 40 and "+0".
TEST_F(StatusPopUpTest, AUnitsValuesStopAtTheirLimit) {
    models.unit->SetValue("attack", 1000LL);
    models.unit->SetValue("attack_plus", 300);
    models.unit->SetValue("limit_attack_point", 1200);
    models.unit->SetValue("defense", 40LL);
    start();
    auto* layer = UnitStatusLayer::create(PartyNode::currentUnit(), {});
    ASSERT_NE(layer, nullptr);
    EXPECT_EQ(textOf(layer, "attackLabel"), "1200");
    EXPECT_EQ(textOf(layer, "plusAttackLabel"), "limit");
    EXPECT_EQ(textOf(layer, "defenseLabel"), "40");
    EXPECT_EQ(textOf(layer, "plusDefenseLabel"), "+0");
}

TEST_F(StatusPopUpTest, TheyLeaveWhenTheFingerDoes) {
    start();
    EnemyNode* enemy = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies().front();
    EXPECT_EQ(EnemyStatusLayer::create(enemy, {}), nullptr) << "it has no colour";
    enemy->getCurrentStateData()->GetModel()->SetValue("attribute", 2);
    // Counted after the refused layer, so that the two layers shown next are the whole difference.
    const int before = scene->getChildrenCount();
    scene->showEnemyStatusLayer(enemy, {320, 900});
    scene->showUnitStatusLayer(PartyNode::currentUnit(), {100, 650});
    app.step(30);
    EXPECT_EQ(scene->getChildrenCount(), before + 2);
    // Far beyond both ends; the layers must still close afterwards.
    scene->scrollStatusLayers(-5000);
    scene->scrollStatusLayers(5000);
    scene->closeEnemyStatusLayer();
    scene->closeUnitStatusLayer();
    app.step(30);
    EXPECT_EQ(scene->getChildrenCount(), before);
}

}  // namespace

#include "Classes/Battle/Common/Status/Enhance/EnemyEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"
#include "Classes/debug/SampleBattle.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Battle;

namespace {

template <class Status>
bool is(NodeBase* node) {
    return dynamic_cast<Status*>(node);
}
bool isNothing(NodeBase* node) {
    return !node;
}

TEST(StatusNodeFactoryTest, WordsChooseTheClass) {
    const struct {
        const char *effect, *status, *option;
        bool (*isRight)(NodeBase*);
    } cases[] = {
        {"virus", "", "", is<TurnDamageStatusNode>},
        {"enhance", "attack", "", is<EnhanceStatusNode>},
        {"enemy_enhance", "attack", "", is<EnemyEnhanceStatusNode>},
        {"enhance", "action", "", is<ExtraTapStatusNode>},
        {"enemy_enhance", "freq_turn", "delay", is<DelayStatusNode>},
        {"enhance", "freq_turn", "", is<HurryStatusNode>},
        {"Enhance", "attack", "", isNothing},
        {"enhance ", "attack", "", isNothing},
        {"", "action", "", isNothing},
    };
    BattleFactory::getInstance()->initNodeFactories();
    for (const auto& row : cases) {
        std::unique_ptr<Model> model(SampleBattle::add("StatusModelBase", nullptr));
        model->SetValue("effect", row.effect);
        model->SetValue("status", row.status);
        model->SetValue("option", row.option);
        std::unique_ptr<NodeBase> node(
            Drelm::Framework::Battle::Director::GetInstance()->CreateNodeWithModel(nullptr, model.get()));
        EXPECT_TRUE(row.isRight(node.get())) << row.effect << ", " << row.status;
    }
}

}  // namespace

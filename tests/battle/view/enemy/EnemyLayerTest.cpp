/*
 * Drives one enemy's layer inside a running battle and checks what the screen shows against what
 * the enemy's node holds. A test fills in the models, calls startWith, and then steps the app
 * while animations run. The layer is driven either by direct calls with callbacks or by messages
 * posted to the battle, which stays locked while the enemy is busy. Damage shown by the layer
 * leaves the node's hit points alone, and a revival is given to the node first and to the layer
 * after it.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/Look/FormChangeStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/Input.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <filesystem>

using namespace Battle;

namespace {

class EnemyLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    // The sample's own form has 100 hit points, and forms - 1 more are added with 300 each. The
    // models must be complete before start(), since the scene is built from them; layer and node
    // can be used only after it.
    void startWith(int forms) {
        Model* enemy = models.area->children().front()->children().front();
        enemy->SetValue("state_max", forms);
        for (int i = 1; i < forms; ++i) {
            Model* form = SampleBattle::add("EnemyStateDataModel", enemy);
            form->SetValue("hp", 300LL);
            form->SetValue("max_hp", 300LL);
        }
        for (Model* form : enemy->children()) form->SetValue("size", 20);
        start();
        layer = scene->getBattleLayer()->getAreaLayer()->getFloorLayer()->getEnemyLayers().front();
        node = layer->getEnemyNode();
    }
    DamageInfo hit(long long damage) {
        DamageInfo info;
        info.invoker = PartyNode::currentUnit();
        info.target = node;
        info.value = damage;
        info.isLastHit = true;
        return info;
    }

    EnemyLayer* layer = nullptr;
    EnemyNode* node = nullptr;
};

TEST_F(EnemyLayerTest, DiesOnceAndTellsWhenItIsOver) {
    startWith(1);
    // Each callback adds a different amount, so the sum tells which ran: 100 for the call on a
    // living enemy, 1 for the real death, 10 for the call after it. A final 1 means the middle one
    // ran, once.
    int ends = 0;
    layer->startDeadAnimation([&] { ends += 100; });  // it lives
    layer->suddenDeath();
    EXPECT_TRUE(node->isDeadBodyState());
    layer->startDeadAnimation([&] { ++ends; });
    EXPECT_TRUE(node->isSoulEnemyLayer());
    EXPECT_FALSE(layer->isFinishDeadAnimation());
    EXPECT_EQ(ends, 0);
    layer->startHitEffect();  // a late shot
    EXPECT_TRUE(app.stepUntil([&] { return layer->isFinishDeadAnimation(); }, 120));
    layer->startDeadAnimation([&] { ends += 10; });
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(layer->isVisibleLayer());
}

TEST_F(EnemyLayerTest, HoldsTheBattleUntilItHasChangedItsForm) {
    startWith(2);
    node->damaged(100, false);
    ASSERT_TRUE(layer->hasChangeFormState());
    bool isChanged = false;
    layer->startChangeFormAnimation([&] { isChanged = true; });
    // The hit emptied the first form's 100 points. One second later the animation is still under
    // way: node and gauge already stand at the second form with its 300, while the callback is yet
    // to come.
    app.stepSeconds(1);
    EXPECT_TRUE(battle().isTransitionLocked());
    EXPECT_EQ(node->getCurrentGaugeIndex(), 1);  // while the light is brightest
    EXPECT_EQ(layer->getEnemyHpGauge()->getCurrentHp(), 300);
    EXPECT_FALSE(isChanged);
    EXPECT_TRUE(app.stepUntil([&] { return isChanged; }, 120));
    app.step();
    EXPECT_FALSE(battle().isTransitionLocked());
}

TEST_F(EnemyLayerTest, ReturnsToTheScreenWhenItIsRevived) {
    startWith(1);
    layer->suddenDeath();
    layer->startDeadAnimation({});
    ASSERT_TRUE(app.stepUntil([&] { return layer->isFinishDeadAnimation(); }, 120));
    int returns = 0;
    auto count = [&](EnemyLayer*) { ++returns; };
    layer->resurrection(count);  // still dead: nothing to wait for
    EXPECT_EQ(returns, 1);
    // The node has to live again before the layer is told, because the layer goes by the node's
    // state: the call above found it dead and ran its callback at once.
    node->resurrection();
    node->setHp(60);
    layer->resurrection(count);
    EXPECT_TRUE(layer->isVisibleLayer());
    EXPECT_EQ(layer->getEnemyHpGauge()->getCurrentHp(), 60);
    EXPECT_EQ(returns, 1);
    // Sight and gauge came back within the call itself; only the callback waits for the appearance
    // to end.
    app.stepSeconds(0.35f);
    EXPECT_EQ(returns, 2);
}

TEST_F(EnemyLayerTest, ItsGaugeStopsWhereGutsKeepIt) {
    startWith(1);
    node->getCurrentStateData()->GetModel()->SetValue("max_hp_plus", 100);  // guts don't count these
    auto* guts = new GutsStatusNode;
    Model* half = SampleBattle::add("StatusModelBase", nullptr);
    half->SetValue("option", std::string("rate"));
    half->SetValue("val", 0.5f);
    half->SetValue("count", 1);
    guts->bind(&battle(), half);
    battle().AddChildNow(node, guts);
    // Guts keep half of the plain maximum: 100 * 0.5 = 50. Had the extra 100 been counted, the
    // gauge would stop at 200 * 0.5 = 100, and without guts a hit of 500 would leave nothing.
    layer->setDamageAnimation(hit(500));
    EXPECT_EQ(layer->getEnemyHpGauge()->getCurrentHp(), 50);
    EXPECT_TRUE(layer->isExistDamage());
    // The hit is only shown and never taken from the node, so the gauge goes back to 100 once
    // these 0.2 seconds are over.
    layer->startDamageAnimation(0.2f);
    app.stepSeconds(0.3f);
    EXPECT_FALSE(layer->isExistDamage());
    EXPECT_EQ(layer->getEnemyHpGauge()->getCurrentHp(), 100);  // the enemy's own value again
}

TEST_F(EnemyLayerTest, TheBattleWaitsUntilItsWoundsHaveBeenSeen) {
    startWith(1);
    // The battle's opening holds the lock as well; without waiting for it to go, the first check
    // of the lock would prove nothing.
    app.stepUntil([&] { return !battle().isTransitionLocked(); });
    auto post = [&](int type, std::vector<DamageInfo> records) {
        auto* message = new Message(type);
        message->SetValue(MessageParameter::DamageInfos, std::move(records));
        battle().PostMessage(message);
    };
    auto hp = [&] { return layer->getEnemyHpGauge()->getCurrentHp(); };
    // Both hits come in one message: the gauge stays at 100 while the battle is locked, then ends
    // at 100 - 10 - 20 = 70.
    post(MessageType::SkillEffectAnimation, {hit(10), hit(20)});
    app.step(2);
    EXPECT_TRUE(battle().isTransitionLocked());
    EXPECT_EQ(hp(), 100);
    EXPECT_TRUE(app.stepUntil([&] { return !battle().isTransitionLocked(); }, 120));
    EXPECT_EQ(hp(), 70);

    // Ends the showing of the first wounds, so that the next hit counts from the node's untouched
    // points: 100 - 40 = 60, where going on from 70 would give 30.
    layer->endEnemyDamageAnimation();
    post(MessageType::SuicideSkillDamage, {hit(40)});  // by another enemy
    app.step(2);
    EXPECT_EQ(hp(), 60);

    layer->suddenDeath();
    layer->startDeadAnimation({});
    app.stepUntil([&] { return layer->isFinishDeadAnimation(); });
    node->resurrection();
    node->setHp(50);
    post(MessageType::EnemyResurrection, {hit(0)});
    app.step(2);
    EXPECT_TRUE(battle().isTransitionLocked());
    EXPECT_TRUE(layer->isVisibleLayer());
    EXPECT_EQ(hp(), 50);
    EXPECT_TRUE(app.stepUntil([&] { return !battle().isTransitionLocked(); }, 60));
}

TEST_F(EnemyLayerTest, NothingHoldsTheBattleOnceItsSkillHasBeenRead) {
    startWith(1);
    auto hold = std::make_shared<int>();
    std::weak_ptr<int> watch = hold;
    AnimationLayer* messages = scene->getAnimationLayer();
    messages->setEnemySkillDescription("It laughs.");
    // Moving hold into the callback leaves the test without a reference of its own, so watch
    // expires just when the last copy of the callback is destroyed.
    messages->showEnemySkillDescription([hold = std::move(hold)] {});
    app.stepSeconds(0.2f);
    EXPECT_FALSE(watch.expired());
    app.stepSeconds(2);
    EXPECT_TRUE(watch.expired());
}

TEST_F(EnemyLayerTest, SpeaksAsWhomItLooksLike) {
    namespace fs = std::filesystem;
    auto* db = Quorvane::SQLiteManager::getInstance();
    fs::copy_file(fs::path(AppBox::assetsFolder()).parent_path() / "masterdata/talvek_mst_en.db",
                  Quorvane::SQLiteManager::getMasterDataPath(), fs::copy_options::overwrite_existing);
    ASSERT_TRUE(db->reopen() && Tables::createCacheTables());
    ASSERT_TRUE(db->exec("INSERT INTO mst.unit_skins (unit_skin_id) VALUES (7)") &&
                db->exec("INSERT INTO mst.unit_skins_i18n (unit_skin_id, language, unit_name) "
                         "VALUES (7, 'en', 'Masked Fox')"));
    startWith(1);
    auto speaker = [&] {
        layer->showSkillName();
        app.step(2);
        return MessageLogManager::getInstance()->getSortedMessageList().back()->getInvokerName();
    };
    EXPECT_EQ(speaker(), node->getName());
    const struct {
        int unit, skin;
        const char* name;
    } looks[] = {
        {101, 0, "Sprout Imp"},  // an enemy
        {3, 7, "Rill Otter"},    // a unit
        {999, 0, "Rill Otter"},  // nobody
        {-1, 7, "Masked Fox"},
    };
    // No status is removed, so they pile up on the node and the order of the table matters: 999
    // names nobody and leaves Rill Otter from the look before it. With {3, 7} the unit's name wins
    // over the skin's; the skin's is used where the unit is -1.
    for (const auto& look : looks) {
        auto* status = new FormChangeStatusNode;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        model->SetValue("num", look.unit);
        model->SetValue("num2", look.skin);
        status->bind(&battle(), model);
        battle().AddChildNow(node, status);
        EXPECT_EQ(speaker(), look.name) << look.unit;
    }
    db->close();
}

TEST_F(EnemyLayerTest, IsShownLargerInATotalWarWhateverItsPicturesResolutionButNotBeyondTheEdge) {
    auto* db = Quorvane::SQLiteManager::getInstance();
    ASSERT_TRUE(db->reopen() && Tables::createUserTables());
    auto* fine = DownloadResourceModel::create();
    fine->setPath("Units/Unit0022.png");
    ASSERT_TRUE(DownloadResourceModel::insert({fine}) &&
                DownloadResourceModel::insertForHighResolution({fine}));
    DownloadResourceModel::setUseHighResolutionByDefault(true);
    models.area->SetValue("quest_type", 15);
    models.area->children().front()->children().front()->children().front()->SetValue("state_unit_id", 22);
    startWith(1);
    // Measures one unit of the picture's width in world space, so the scales of its parents count
    // too. A missing picture gives 0, which none of the expectations accepts.
    auto scale = [&] {
        for (engine::Node* child : layer->getChildren()) {
            auto* layout = dynamic_cast<Drelm::Framework::UI::UILayer*>(child);
            engine::Node* picture = layout ? layout->GetUIComponentAtAll("m_pMuppet_01") : nullptr;
            if (picture) return picture->convertToWorldSpace({1, 0}).x - picture->convertToWorldSpace({}).x;
        }
        return 0.0f;
    };
    EXPECT_NEAR(scale(), 1.5f * 0.4f, 0.01f);
    // Only 22 has a high resolution picture, hence 1.5 * 0.4 = 0.6. For 28 the edge is the limit:
    // 600 / 560, about 1.07, instead of 1.5.
    for (auto [unit, expected] : {std::pair(23, 1.5f), {22, 1.5f * 0.4f}, {28, 600.0f / 560}}) {
        bool isChanged = false;
        layer->startChangeFormAnimation([&] { isChanged = true; }, unit, -1);
        ASSERT_TRUE(app.stepUntil([&] { return isChanged; }, 300));
        app.stepSeconds(1);
        EXPECT_NEAR(scale(), expected, 0.01f) << unit;
    }
    // The setting is static and would otherwise reach tests that run later in the same process.
    DownloadResourceModel::setUseHighResolutionByDefault(false);
    db->close();
}

TEST_F(EnemyLayerTest, ATapChoosesItAndAPressShowsWhatItIs) {
    startWith(1);
    node->getCurrentStateData()->GetModel()->SetValue("attribute", 2);
    BattleNode* root = BattleNode::getInstance();
    ASSERT_EQ(root->getTargetEnemyIndex(), -1);
    app.tap(layer);
    EXPECT_EQ(root->getTargetEnemyIndex(), 0);
    EXPECT_TRUE(layer->isTargetCircleVisible());
    app.tap(layer);
    EXPECT_EQ(root->getTargetEnemyIndex(), -1);

    auto isStatusOpen = [&] {
        for (engine::Node* child : scene->getChildren()) {
            if (dynamic_cast<EnemyStatusLayer*>(child)) return true;
        }
        return false;
    };
    engine::input::touchBegan(0, layer->getWorldPos());
    // The status opens somewhere between 0.15 and 0.25 seconds of holding, so a short tap doesn't
    // bring it up.
    app.stepSeconds(0.15f);
    EXPECT_FALSE(isStatusOpen());
    app.stepSeconds(0.1f);
    EXPECT_TRUE(isStatusOpen());
    // Letting go closes the status and doesn't count as a tap, or the target would now be 0.
    engine::input::touchEnded(0, layer->getWorldPos());
    app.step(20);
    EXPECT_FALSE(isStatusOpen());
    EXPECT_EQ(root->getTargetEnemyIndex(), -1);

    engine::input::touchBegan(0, layer->getWorldPos());
    app.stepSeconds(0.3f);
    EXPECT_TRUE(isStatusOpen());
    engine::input::touchCancelled(0);  // the application goes to the background
    app.step(20);
    EXPECT_FALSE(isStatusOpen());
}

}  // namespace

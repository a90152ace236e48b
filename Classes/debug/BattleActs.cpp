// What fighters do in a battle, one act every four seconds, each with its name: to look at the effects where
// they are seen. Nothing happens to anybody.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/debug/ShowcaseBattle.h"
#include "Classes/debug/ShowcaseScene.h"

namespace {

using namespace Battle;
using Type = BattleEffectLayer::EffectType;

enum class On { Units, Unit, Enemies };
struct Act {
    Type type;
    On targets;
    const char* id;
    int value;
};
constexpr Act kActs[] = {
    {Type::PARTY_ENHANCE, On::Units, "enhance_unit_all_attack04", 0},
    {Type::PARTY_ENHANCE, On::Units, "sp_boost_one03", 0},
    {Type::ENEMY_ENHANCE, On::Enemies, "enemy_enhance_attack", 0},
    {Type::REMOVE_ENHANCEMENT, On::Units, "sp_boost_one02", 0},
    {Type::PARTY_CURE_BAD_STATUS, On::Units, "cure01", 0},
    {Type::HEAL, On::Unit, "heal04", 500},
    {Type::UNIT_TO_ENEMY_DELAY_TURN, On::Enemies, "delay_turn_morvath", 0},
    {Type::UNIT_TO_ENEMY_DELAY_TURN, On::Enemies, "delay_turn_talmuir", 0},
    {Type::ENEMY_TOLERANCE_DELAY_TURN, On::Enemies, "tolerance_delay01", 0},
    {Type::UNIT_SKILL_DELAY_TURN, On::Units, "skill_turn_delay_red", 0},
    {Type::UNIT_TRANSFORM, On::Unit, "transform01", 10},
    {Type::UNIT_TRANSFORM, On::Unit, "transform02", 10},
    {Type::UNIT_TRANSFORM, On::Unit, "collabo_karvet", 10},
    {Type::UNIT_TRANSFORM_CANCEL, On::Unit, "frozen_wave_next", 1},
    {Type::PLAY_ANIMATION, On::Unit, "charge_pellisk_L", 0},
    {Type::PLAY_ANIMATION, On::Unit, "extra_damage_brunova", 0},
    {Type::PLAY_ANIMATION, On::Unit, "ostrel_field", 0},
    {Type::CHANGE_FEVER_GAUGE, On::Unit, "fevergauge_up04", 10},
    {Type::CHANGE_HP_GAUGE, On::Enemies, "damage_gravity_one03", 100},
    {Type::ENEMY_RESURRECTION, On::Enemies, "enemy_resurrection", 0},
    {Type::ENEMY_HACKING, On::Units, "hacking01", 0},
    {Type::TAP_HACKING, On::Units, "tap_hacking", 2},
    {Type::PARTY_SKILL_ATTACK, On::Enemies, "damage_one_blue05", 1234},
};

class ActsScene : public ShowcaseBattle {
public:
    bool init() override { return open("skills"); }
    void update(float seconds) override {
        constexpr float kAct = 4;
        ShowcaseBattle::update(seconds);
        if (!hasBegun && !battleManager->getCurrentState().isRunning(StateId::PlayerInput)) return;
        hasBegun = true;
        if ((untilNext -= seconds) > 0) return;
        untilNext += kAct;
        show(kActs[next]);
        next = (next + 1) % std::size(kActs);
    }

private:
    void show(const Act& act) {
        say(act.id);
        std::vector<CharacterNode*> units, enemies;
        for (UnitLayer* unit : getPartyLayer()->getUnitLayers()) units.push_back(unit->getUnitNode());
        FloorLayer* floor = getBattleLayer()->getAreaLayer()->getFloorLayer();
        for (EnemyLayer* enemy : floor->getEnemyLayers()) enemies.push_back(enemy->getEnemyNode());
        auto targets = act.targets == On::Enemies ? enemies : units;
        if (act.targets == On::Unit) targets.resize(1);
        std::vector<DamageInfo> records;
        for (CharacterNode* target : targets) {
            DamageInfo record;
            record.invoker = act.targets == On::Enemies ? units.front() : enemies.front();
            record.target = target;
            record.animationId = act.id;
            record.value = act.value;
            records.push_back(record);
        }
        getEffectLayer()->addEffect({act.type, records, -1, units.front()});
    }

    std::size_t next = 0;
    float untilNext = 1;
    bool hasBegun = false;
};

ShowcaseScene acts("battle-acts", "What skills look like in a battle, one after the other",
                   ShowcaseBattle::show<ActsScene>);

}  // namespace

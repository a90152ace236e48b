// What fills the enemies' side: free animations of skills, and the fields that lie over a battle.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/CCBIEffectLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <map>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

constexpr const char *kUnitField = "skl_FieldEffect_common_Ongoing.ccbi",
                     *kEnemyField = "skl_FieldEffect_common_enemy_Ongoing_ver02.ccbi";

engine::Color3B fieldColor(const std::string& name) {
    static const std::map<std::string, engine::Color3B> colors{{"red_field", {255, 38, 38}},
                                                               {"green_field", {0, 224, 116}},
                                                               {"blue_field", {0, 147, 255}},
                                                               {"yellow_field", {255, 217, 42}}};
    const auto found = colors.find(name);
    return found == colors.end() ? engine::Color3B::white : found->second;
}

void paint(const UILayer& layout, const std::string& field) {
    constexpr int kMostParts = 63;
    for (int i = 1; i <= kMostParts; ++i) {
        auto* part = layout.getOptionalComponent<engine::Sprite>("color_" + std::to_string(i));
        if (!part) continue;
        part->setBlendFunc(engine::BlendFunc::additive);
        part->setColor(fieldColor(field));
    }
}

struct Side {
    RefPtr<UILayer> layer;
    engine::Color3B color = engine::Color3B::black;
};

Side makeSide(const std::string& field, bool isOfEnemies) {
    const bool hasOwn = !isOfEnemies && (field == "ostrel_field" || field == "ostrel_magic_field");
    const std::string file = isOfEnemies                     ? kEnemyField
                             : field == "ostrel_field"       ? "skl_Ostrel_MC.ccbi"
                             : field == "ostrel_magic_field" ? "skl_Ostrel_magic_MC_.ccbi"
                                                             : kUnitField;
    if (field.empty()) return {};
    Side side;
    side.layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/effect/" + file);
    if (hasOwn || !side.layer) return side;
    paint(*side.layer, field);
    side.color = fieldColor(field);
    return side;
}

GroundLayer* ground() {
    auto* scene = BattleSceneBase::getInstance();
    return scene && scene->getBattleLayer() ? scene->getBattleLayer()->getGroundLayer() : nullptr;
}

void tintDisk(bool isLit, const engine::Color3B& color) {
    auto* disk = ground() ? dynamic_cast<engine::Sprite*>(ground()->getDiskImage()) : nullptr;
    if (!disk) return;
    disk->setBlendFunc(isLit ? engine::BlendFunc::additive : engine::BlendFunc::premultiplied);
    disk->setColor(color);
}

bool isByEnemy(const FieldStatusNodeBase* field) {
    constexpr int kEnemy = 2;
    const auto* status = dynamic_cast<const StatusNodeBase*>(field);
    return status && status->GetModel()->GetValue<int>("invoker_type") == kEnemy;
}

std::vector<FieldStatusNodeBase*> fieldStatuses() {
    const FieldNode* field = BattleNode::getInstance() ? BattleNode::getInstance()->getFieldNode() : nullptr;
    return field ? field->GetChildren<FieldStatusNodeBase>() : std::vector<FieldStatusNodeBase*>();
}

}  // namespace

// Nothing else strikes meanwhile, and no gauge is in the way.
void BattleEffectLayer::playOverField(EffectLayer* effect, bool isClipped, std::function<void()> done,
                                      Hold held) {
    isAttackSkillEffectHeld = true;
    showEnemyGauges(false);
    if (effect) effect->isClipped = isClipped;
    play(effect, nullptr,
         {{"END",
           [this, done = std::move(done)] {
               isAttackSkillEffectHeld = false;
               showEnemyGauges(true);
               if (done) done();
               nextPlayerAttackSkillEffect();
           }}},
         std::move(held));
}

void BattleEffectLayer::startPlayAnimation(const EffectData& entry, Hold held) {
    if (entry.infos.empty()) return;
    const std::string& id = entry.infos.front().animationId;
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(id);
    if (!effect) return;
    if (id.rfind("charge_pellisk_", 0) == 0) {  // over everything, to the edges of wide screens
        constexpr float kWidth = 640;
        const float width = getContentSize().width;
        if (width > kWidth) effect->setScale(width / kWidth + 0.1f);
        return playOverField(effect, false, nullptr, std::move(held));
    }
    if (id != "extra_damage_brunova") return playOverField(effect, true, nullptr, std::move(held));
    constexpr int kBelowEffects = 999;
    constexpr float kBefore = 0.1f, kFades = 0.2f;
    constexpr unsigned char kDark = 215;
    auto* night = engine::ColorLayer::create(engine::Color4B(0, 0, 0, 0));
    night->runAction(
        engine::Sequence::create(engine::DelayTime::create(kBefore), engine::FadeTo::create(kFades, kDark)));
    addChild(night, kBelowEffects, "night");
    playOverField(
        effect, true, [this] { removeChildByName("night"); }, std::move(held));
}

void BattleEffectLayer::showInfluenceFieldEffect(const EffectData& entry, Hold held) {
    const auto fields = fieldStatuses();
    if (entry.infos.empty() || fields.empty() || !ground()) return;
    ground()->removeChildByName(kUnitField);
    ground()->removeChildByName(kEnemyField);
    const std::string& id = entry.infos.front().animationId;
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(id);
    const auto* layout = dynamic_cast<CCBIEffectLayer*>(effect);
    if (layout && id != "ostrel_field" && id != "ostrel_magic_field")
        paint(*layout->getLayout(), fields.back()->getFieldName());
    playOverField(
        effect, true, [this] { updateInfluenceField(); }, std::move(held));
}

// What lies there now. With one of each side they take turns.
void BattleEffectLayer::updateInfluenceField() {
    constexpr int kUnitZ = 101, kEnemyZ = 102;
    GroundLayer* stage = ground();
    if (!stage) return;
    std::string names;
    for (const FieldStatusNodeBase* status : fieldStatuses())
        names += (isByEnemy(status) ? "enemy " : "unit ") + status->getFieldName() + "\n";
    const bool isThere = stage->getChildByName(kUnitField) || stage->getChildByName(kEnemyField);
    if (names == shownFields && isThere == !names.empty()) return;
    const Node* disk = stage->getDiskImage();
    if (shownFields.empty() && disk) unlitDisk = disk->getColor();
    if (!shownFields.empty()) tintDisk(false, unlitDisk);
    shownFields = names;
    stage->removeChildByName(kUnitField);
    stage->removeChildByName(kEnemyField);

    Side unit, enemy;
    for (const FieldStatusNodeBase* status : fieldStatuses()) {
        (isByEnemy(status) ? enemy : unit) = makeSide(status->getFieldName(), isByEnemy(status));
    }
    const Vec2 place =
        disk ? stage->convertToNodeSpace(disk->convertToWorldSpace(Vec2(disk->getContentSize()) * 0.5f))
             : Vec2(stage->getContentSize()) * 0.5f;
    const auto add = [&](const Side& side, const char* name, int z) {
        if (!side.layer) return;
        side.layer->setPosition(place);
        stage->addChild(side.layer, z, name);
        tintDisk(true, side.color);
        side.layer->playTimeline("Default Timeline");
    };
    add(enemy, kEnemyField, kEnemyZ);
    add(unit, kUnitField, kUnitZ);
    if (!unit.layer || !enemy.layer) return;
    const auto leadOn = [](const Side& from, const Side& to) {
        from.layer->setTimelineEndCallback(
            [own = from.layer.get(), next = to.layer.get(), color = to.color](const std::string&) {
                own->setVisible(false);
                next->setVisible(true);
                next->playTimeline("Double");
                tintDisk(true, color);
            });
    };
    leadOn(unit, enemy);
    leadOn(enemy, unit);
    enemy.layer->setVisible(false);
    enemy.layer->stopAllActions();
    unit.layer->playTimeline("Double");
}

}  // namespace Battle

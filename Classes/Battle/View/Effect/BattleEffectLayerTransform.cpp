// Who becomes another, and who turns back.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/CCBIEffectLayer.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

// These three ids get a treatment of their own in startUnitTransformEffect. Any other id is moved
// to the HP gauge and enlarged, so a new animation that brings its own place must be added here
// and excluded there.
constexpr const char* kFullScreen = "transform02";
constexpr const char* kBesidePanels = "collabo_karvet";  // in the middle, over the party's gauge
constexpr const char* kBackOnPanel = "frozen_wave_next";

// Null when the unit carries no form. With several, the first one counts, as it does in transform
// below, so the pictures and the change itself come from the same form.
const TransformStatusNode* transformOf(const CharacterNode& unit) {
    const auto forms = unit.GetChildren<TransformStatusNode>();
    return forms.empty() ? nullptr : forms.front();
}

// The unit's look until now, and the one that comes
void showForms(const UILayer& layout, const UnitNode& unit, const DamageInfo& record) {
    const TransformStatusNode* form = transformOf(unit);
    const bool isBack = form && form->isTransformCancel();
    // The id of the look that goes away. When turning back in a total war battle it is read from
    // the form; otherwise it is the unit's own id.
    const int before =
        isBack && TotalWarBattleLogic::isTotalWarBattle() ? form->getTransformUnitId() : unit.getUnitId();
    // For these effects the record's value is the id of the unit to become, not an amount of
    // damage.
    const int after = static_cast<int>(record.value);
    if (auto* sprite = layout.getOptionalComponent<engine::Sprite>("sprite_before")) {
        // Going forward, the unit draws itself; going back, the picture is chosen by the id found
        // above.
        isBack ? ImageStore::applyUnitImage(sprite, before, false) : unit.applyImage(sprite, false);
    }
    if (auto* sprite = layout.getOptionalComponent<engine::Sprite>("sprite_after")) {
        // A skin id above zero takes the place of the plain unit picture. Going forward it is 0,
        // so the new unit appears without a skin.
        const int skin =
            isBack ? form->GetModel()->GetValue<int>("num2") : 0;  // going back, it wears it again
        skin > 0 ? ImageStore::applySkinImage(sprite, skin)
                 : ImageStore::applyUnitImage(sprite, after, false);
    }
    constexpr float kWidth = 768;
    auto* pictures = EffectResourceManager::getInstance();
    // Unlike the skin above, this is the one that the unit wears now, and it serves the cut-in of
    // the old look.
    const int skin = unit.getSkinId();
    const auto fill = [&](const char* name, engine::Texture* texture) {
        auto* sprite = layout.getOptionalComponent<engine::Sprite>(name);
        // A layout without this sprite, or a look without a picture, leaves the layout as it was.
        if (sprite && texture) GameUtility::showPicture(sprite, texture, kWidth);
    };
    fill("cutin_before",
         skin > 0 ? pictures->addSkinCutinTexture(skin) : pictures->addUnitCutinTexture(before));
    fill("cutin_after", pictures->addUnitCutinTexture(after));
}

// Whatever the effect's place and size
void coverWindow(Node* back, const Node& window) {
    // Without a parent there is no space to measure in, and a width of zero would be divided by
    // below.
    if (!back || !back->getParent() || back->getContentSize().width <= 0) return;
    const auto toParent = [&](Vec2 point) {
        // Going through world coordinates takes the parents' scale into account. Under a scale of
        // 0.85, a window 768 wide measures about 904 in the parent's units, so a node 100 wide is
        // scaled by about 9.04.
        return back->getParent()->convertToNodeSpace(window.convertToWorldSpace(point));
    };
    const Size size = window.getContentSize(), own = back->getContentSize();
    const Vec2 corner = toParent({0, 0}), opposite = toParent({size.width, size.height});
    // From here the position means the node's middle, which is set halfway between the window's
    // two corners.
    back->ignoreAnchorPointForPosition(false);
    back->setAnchorPoint({0.5f, 0.5f});
    back->setPosition((corner + opposite) * 0.5f);
    back->setScaleX((opposite.x - corner.x) / own.width);
    back->setScaleY((opposite.y - corner.y) / own.height);
}

}  // namespace

void BattleEffectLayer::startUnitTransformEffect(const EffectData& entry, Hold held) {
    constexpr float kFullScreenScale = 0.85f, kGaugeScale = 1.8f;
    // The first record chooses the animation and the pictures, though all records are transformed
    // at the end. The list can't be empty here, since showNext leaves out such entries.
    const DamageInfo& record = entry.infos.front();
    const std::string& id = record.animationId;
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(id);
    // Null for an effect of another kind, or for none. Then there is no layout to fill, but the
    // transformation still happens.
    const auto* shown = dynamic_cast<CCBIEffectLayer*>(effect);
    const auto* unit = dynamic_cast<UnitNode*>(record.target);
    if (effect && id == kFullScreen) effect->setScale(kFullScreenScale);
    if (effect && id == kBesidePanels && party()) {
        auto* scene = BattleSceneBase::getInstance();
        const Node* stage = scene->getBattleLayer();
        const float middle = stage->convertToWorldSpace(Vec2(stage->getContentSize()) * 0.5f).y;
        // With this place, and no enemy layer for the target, stand adds the effect without moving
        // it. The position set on the next line would otherwise be overwritten.
        effect->effectPlace = SkillEffectPlace::EnemyAsItStands;
        effect->setPosition(convertToNodeSpace({party()->getHpGaugeWorldPos().x, middle}));
    } else if (effect && id != kFullScreen && id != kBackOnPanel) {
        effect->effectPlace = SkillEffectPlace::HpGauge;
        effect->setScale(kGaugeScale);
    }
    if (shown && unit) showForms(*shown->getLayout(), *unit, record);
    // The nameless cue comes when the effect ends, or at once if none could be made, so the units
    // change either way. The records are copied because the effect outlasts this call.
    play(effect, record.target,
         {{"",
           [this, records = entry.infos] {
               for (const DamageInfo& changed : records) transform(changed);
           }}},
         std::move(held));
    if (!shown || id != kFullScreen) return;
    // This must follow play, which puts the effect into the tree: before that, the layout's
    // coordinates don't yet lead to the window.
    for (const char* name : {"baseBack", "blackBack"})
        coverWindow(shown->getLayout()->getOptionalComponent<engine::Node>(name), *this);
}

void BattleEffectLayer::transform(const DamageInfo& record) {
    const auto forms = record.target ? record.target->GetChildren<TransformStatusNode>()
                                     : std::vector<TransformStatusNode*>();
    // A unit without a form skips the change, but its panel is still refreshed below.
    if (!forms.empty()) {
        forms.front()->transform(record, [this] {
            if (party()) party()->updateHp();
        });
    }
    if (UnitLayer* panel = panelOf(record.target)) {
        // The panel's parts were made for the old look. They are reset after the form has been
        // told to transform, and the status comes last.
        panel->resetAttackerNode();
        panel->resetWaitNode();
        panel->resetTurnIcon();
        panel->resetSkillMaxImage();
        panel->resetCPCountImage();
        panel->resetChargeGaugeUI();
        panel->updateStatus();
    }
}

}  // namespace Battle

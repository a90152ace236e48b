// What an attack has done in all, over each enemy that it has hit.
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace Battle {
namespace {

// The word "total" stands at the number's left end.
UILayer* readTotal(const char* layout, const std::string& text) {
    // Gives null when the layout can't be read, and both callers then return without showing a
    // total.
    auto* window = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layout);
    if (!window) return nullptr;
    // A layout may have either label, both or neither. Those it has get the same text, set before
    // the number's width is read below.
    for (const char* name : {"damage", "damage02"}) {
        if (auto* label = window->getOptionalComponent<engine::Label>(name)) label->setString(text);
    }
    Node *number = window->GetUIComponent("damage"), *word = window->GetUIComponent("total");
    if (number && word) {
        // Anchored at its left edge, the word starts where the number starts. The sum takes the
        // number's position as its middle: at x 200 and width 120, the word goes to 200 - 60 =
        // 140.
        word->setAnchorPoint({0, 0.5f});
        word->setPositionX(number->getPositionX() - 0.5f * number->getContentSize().width);
    }
    window->setRemoveByComplete(true);
    return window;
}

}  // namespace

// Adds to what earlier calls have left, so several hits on one target make one sum: 1200 and then
// 800 give 2000. A target not yet in the map starts from zero. The sums stay until one of the two
// show methods below takes them.
void BattleEffectLayer::sumDamage(const DamageList& records) {
    for (const DamageInfo& record : records) {
        totalDamages[record.target] += record.value;
        // Extra damage has a map of its own, so a target without any gets no entry there and no
        // second window.
        if (record.hasExtraDamage) totalExtraDamages[record.target] += record.extraDamage;
    }
}

void BattleEffectLayer::showTotalDamageForAllEnemies() {
    // The exchange empties the member before the first window is made, while the loop walks the
    // old map. A second call therefore shows nothing again, and the next sums start from zero.
    for (const auto& [target, amount] : std::exchange(totalDamages, {})) showTotalDamage(target, amount);
}

void BattleEffectLayer::showTotalExtraDamageForAllEnemies() {
    for (const auto& [target, amount] : std::exchange(totalExtraDamages, {}))
        showTotalExtraDamage(target, amount);
}

void BattleEffectLayer::showTotalDamage(const CharacterNode* target, long long amount) {
    EnemyLayer* enemy = layerOf(target);
    // A sum of zero or less, or a target without an enemy layer, gets no window.
    if (amount <= 0 || !enemy) return;
    UILayer* window =
        readTotal(TotalWarBattleLogic::isTotalWarBattle() ? "asset/interface/ui/TotalWar_TotalDamage.ccbi"
                                                          : "asset/interface/ui/duv_TotalDamage.ccbi",
                  Number::toStringWithCommas(amount));
    if (!window) return;
    // The enemy's place is in world coordinates, so it is turned into this layer's own before the
    // window becomes its child.
    window->setPosition(convertToNodeSpace(enemy->getWorldPos()));
    addChild(window);
}

void BattleEffectLayer::showTotalExtraDamage(const CharacterNode* target, long long amount) {
    EnemyLayer* enemy = layerOf(target);
    if (amount <= 0 || !enemy) return;
    UILayer* window = readTotal("asset/interface/ui/duv_TotalDamage_ex_damage.ccbi",
                                "M" + Number::toStringWithCommas(amount));
    if (!window) return;
    // One window height under the enemy's place, where the plain total stands, so that the two can
    // be read together. The height is taken before the scale of 1.25 is set.
    const Vec2 below(0, -window->getContentSize().height);
    window->setPosition(convertToNodeSpace(enemy->getWorldPos()) + below);
    window->setScale(1.25f);
    addChild(window);
}

}  // namespace Battle

#include "Classes/View/TotalWar/Enemy/TotalWarEnemyCard.h"

#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

void setOpenTime(UILayer* card, long long seconds) {
    card->setText("term_time", Number::format(seconds / 3600, seconds / 60 % 60, seconds % 60,
                                              Quorvane::Localized::textOf("TotalWar", "TOTALWAR_OPEN_TIME")));
}

// Its cut-in, as high as its place.
void showPicture(UILayer* card, int characterId) {
    constexpr float kHeight = 175;
    Node* place = card->GetUIComponent("enemyImageNode");
    if (!place) return;
    auto* clip = engine::ClippingRectangleNode::create(Rect(Vec2(), place->getBoundingBox().size));
    auto* picture = Quorvane::QuorSprite::create();
    picture->setPosition(Vec2(place->getContentSize() / 2));
    clip->addChild(picture);
    place->addChild(clip);
    const auto fit = [picture] {
        const float height = picture->getContentSize().height;
        if (height > 0) picture->setScale(kHeight / height);
    };
    picture->setTexture(ImageStore::getUnitCutinImage(characterId), engine::whileAlive(picture, fit), false);
}

}  // namespace

void showTotalWarEnemy(UILayer* card, const TotalWarModel& enemy) {
    struct Look {
        UnitColor color;
        engine::Color3B tint;
        const char* sign;
    };
    static const Look kLooks[] = {{UnitColor::Red, {210, 10, 0}, "tw_enemy_battle_top_fire.png"},
                                  {UnitColor::Green, {17, 153, 42}, "tw_enemy_battle_top_wood.png"},
                                  {UnitColor::Blue, {10, 87, 181}, "tw_enemy_battle_top_apua.png"},
                                  {UnitColor::Yellow, {187, 136, 0}, "tw_enemy_battle_top_elec.png"}};
    const auto* found = std::find_if(std::begin(kLooks), std::end(kLooks), [&enemy](const Look& look) {
        return static_cast<int>(look.color) == enemy.color;
    });
    const Look& look = found == std::end(kLooks) ? kLooks[0] : *found;
    showPicture(card, enemy.characterId);
    setOpenTime(card, 0);
    for (const char* edge : {"enemy_color_top", "enemy_color_under"}) {
        if (Node* node = card->GetUIComponent(edge)) node->setColor(look.tint);
    }
    card->setPicture("ico_element", look.sign);
    showTotalWarFight(card, enemy);
}

void showTotalWarFight(UILayer* card, const TotalWarModel& enemy) {
    const bool isAlive = enemy.hp > 0 && enemy.maxHp > 0;
    if (Node* bar = card->GetUIComponent("hp_bar"))
        bar->setScaleX(
            isAlive ? static_cast<float>(static_cast<double>(enemy.hp) / static_cast<double>(enemy.maxHp))
                    : 0);
    card->setText("enemy_hp", Number::separate(enemy.hp));
    card->setText("enemy_hp_max", Number::separate(enemy.maxHp));
    card->setText("attack_count", Number::toString(enemy.attackCount));
}

void showTotalWarOpenTime(UILayer* card, const TotalWarModel& enemy) {
    setOpenTime(card, -static_cast<long long>(enemy.openDate.getTimeSpanIn(Quorvane::TimeUnits::Seconds)));
}

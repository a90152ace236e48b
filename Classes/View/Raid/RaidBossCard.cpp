#include "Classes/View/Raid/RaidBossCard.h"

#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Texture.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

// The middle of the unit's cut-in. At the right its last column goes on for a little.
void showPicture(UILayer* card, int unitId) {
    constexpr float kWidth = 718, kFrom = 0.09f, kShare = 0.93f;
    Node* place = card->GetUIComponent("bossImageNode");
    if (!place) return;
    auto* picture = Quorvane::QuorSprite::create();
    picture->setPosition(10, 0);
    place->addChild(picture);
    const auto fit = [picture] {
        const engine::Texture* texture = picture->getTexture();
        if (!texture) return;
        const Size size = texture->getContentSize();
        picture->setTextureRect(Rect(kFrom * size.width, 0, kShare * size.width, size.height));
        picture->setScale(kWidth / picture->getContentSize().width);
    };
    picture->setTexture(ImageStore::getUnitCutinImage(unitId), engine::whileAlive(picture, fit), false);
}

}  // namespace

void showRaidBossHp(UILayer* card, const RaidModel& boss) {
    const double most = static_cast<double>(boss.getMaxHp()), now = static_cast<double>(boss.getCurrentHp());
    if (Node* bar = card->GetUIComponent("hp_bar"))
        bar->setScaleX(most > 0 ? static_cast<float>(std::clamp(now / most, 0.0, 1.0)) : 0);
    card->setText("enemy_hp", Number::separate(boss.getCurrentHp()));
}

void showRaidBoss(UILayer* card, const RaidModel& boss, const char* section) {
    struct Look {
        engine::Color3B tint;
        const char* picture;
    };
    static const Look kLooks[] = {{{255, 0, 0}, "00_common/ico_quest_round_red.png"},
                                  {{0, 255, 0}, "00_common/ico_quest_round_green.png"},
                                  {{0, 0, 255}, "00_common/ico_quest_round_blue.png"},
                                  {{255, 255, 0}, "00_common/ico_quest_round_yellow.png"}};
    const int color = static_cast<int>(boss.getColor());
    const Look& look = kLooks[color >= 1 && color <= 4 ? color - 1 : 0];
    showPicture(card, boss.getUnitId());
    showRaidBossHp(card, boss);
    card->setText("enemy_level",
                  Number::format(boss.getLevel(), Localized::textOf(section, "LABEL_BOSS_LV")));
    card->setText("enemy_name", boss.getRaidName());
    if (Node* banner = card->GetUIComponent("bannerBaseColor")) banner->setColor(look.tint);
    card->setPicture("ico_element", look.picture);
}

void showRaidChallenge(UILayer* card, const RaidModel& boss, const char* section) {
    const auto text = [section](const char* key) { return Localized::textOf(section, key); };
    const bool isMine = boss.isMy(), isKnown = isMine || boss.isFriend();
    const std::string call = Quorvane::String::format(boss.getHostName(), text("LABEL_HELP"));
    card->setShown("user_name", isKnown);
    card->setShown("user_name_other", !isKnown);
    if (Node* behind = card->GetUIComponent("bg_other_name")) behind->setScale(isKnown ? 0 : 1.1f);
    card->setText(isKnown ? "user_name" : "user_name_other", isMine ? text("LABEL_MY_ADVENT") : call);
    card->setShown("ico_friend", isKnown && !isMine);
    card->setShown("ico_myself", isMine);
    card->setText("participation_num",
                  Number::format(boss.getParticipants(), text("LABEL_PARTICIPATION_NUM")));
    const bool isOpen = boss.getOpenUntil() >= Quorvane::DateTime::now(true);
    card->setText("term_time", isOpen ? Formatter::toRemain(boss.getOpenUntil(), false)
                                      : Localized::textOf("RaidBossListView", "RAID_BOSS_EXPIRED"));
    card->setText("turn", Number::format(boss.getTurn(), text("LABEL_TURN_NUM")));
    card->setShown("ico_join", boss.isJoin());

    // One's own costs energy; the first attack on another player's is free.
    StageModel* stage = RaidStageModel::create(boss.getAreaId(), boss.getStageId());
    card->setShown("resource_energy", isMine);
    card->setShown("resource_key", !isMine);
    card->setText("resource_energy_num", Number::toString(stage ? stage->getCost() : 0));
    card->setText("resource_key_num", boss.getChallenge() > 0 ? "1" : "0");
}

#include "Classes/View/Quest/Area/AreaRow.h"

#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <limits>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// The place where the first stage lies, behind the tile.
void addPicture(const ListRow& row, AreaModel* area) {
    constexpr int kMaskTag = 102, kPictureTag = 103;
    row.root->removeChildByTag(kMaskTag);
    if (area->getStages().empty()) return;
    auto* mask = engine::ClippingNode::create(Quorvane::QuorSprite::create("05_quest/bgi_questmask.png"));
    mask->setAlphaThreshold(0.5f);
    mask->setPosition(Vec2(row.root->getContentSize() / 2));
    auto* picture = Quorvane::QuorSprite::create();
    picture->setOpacity(100);
    picture->setPosition(0, -100);
    picture->setTag(kPictureTag);
    picture->setTexture(
        ImageStore::getBackgroundImage(area->getStages()[0]->getBackgroundId()),
        [picture] { picture->setScale(504 / std::max(1.0f, picture->getContentSize().width)); }, false);
    mask->addChild(picture);
    row.root->addChild(mask, -1, kMaskTag);
}

BonusBalloon::Bonus toBalloon(AreaModel::IQuestBonus* bonus) {
    using Type = AreaModel::CampaignBonusType;
    static const std::map<Type, int> types = {{Type::Experience, BonusBalloon::Experience},
                                              {Type::Bit, BonusBalloon::Bit},
                                              {Type::Drop, BonusBalloon::Drop},
                                              {Type::Stamina, BonusBalloon::Energy},
                                              {Type::Link, BonusBalloon::Link}};
    constexpr int kUnknown = 7;
    auto found = types.find(bonus->getType());
    return {found == types.end() ? kUnknown : found->second, bonus->getValue(), ""};
}

void addBonuses(UILayer* tile, AreaModel* area, bool isBeginner) {
    std::vector<BonusBalloon::Bonus> bonuses;
    if (isBeginner) {
        for (AreaModel::IQuestBonus* bonus : area->getTotalBonuses()) bonuses.push_back(toBalloon(bonus));
    } else if (AreaModel::IQuestBonus* bonus = area->getQuestBonus();
               bonus && bonus->getType() != AreaModel::CampaignBonusType::None) {
        bonuses.push_back(toBalloon(bonus));
    }
    for (const std::string& more : area->getBonusTexts())
        bonuses.push_back({BonusBalloon::FreeText, 0, more});
    if (bonuses.empty()) return;
    constexpr int kBalloonTag = 101;
    BonusBalloon* balloon = BonusBalloon::create(bonuses);
    if (!balloon) return;
    tile->GetUIComponent("bonusAnchor")->addChild(balloon, 0, kBalloonTag);
    balloon->show();
}

void showTimes(UILayer* tile, GuerillaAreaModel* hourly) {
    const DateTime now = DateTime::now(true);
    tile->setShown("Guerrilla", true);
    tile->setText("guerilla_terms",
                  Quorvane::String::format(hourly->getStart(now).toString("%H:%M"),
                                           hourly->getEnd(now).toString("%H:%M"), text("GUERILLA_TERM")));
}

}  // namespace

void showStatus(UILayer* layout, QuestStatus status) {
    layout->setShown("statusIcon", status == QuestStatus::New || status == QuestStatus::Clear);
    if (status == QuestStatus::New) layout->setPicture("statusIcon", "00_common/tit_common_new.png");
    if (status == QuestStatus::Clear) layout->setPicture("statusIcon", "00_common/tit_common_clear.png");
}

void showAttributes(UILayer* layout, bool red, bool green, bool blue, bool yellow) {
    int shown = 0;
    for (const auto& [isOn, file] :
         {std::pair(red, "00_common/ico_quest_red.png"), std::pair(green, "00_common/ico_quest_green.png"),
          std::pair(blue, "00_common/ico_quest_blue.png"),
          std::pair(yellow, "00_common/ico_quest_yellow.png")}) {
        if (isOn) layout->setPicture("attr" + std::to_string(++shown), file);
    }
    for (int i = 1; i <= 4; ++i) layout->setShown("attr" + std::to_string(i), i <= shown);
}

void fillAreaRow(const ListRow& row, AreaModel* area) {
    UILayer* tile = row.content;
    const int rank = My::player()->getRank();
    const ValueMap& constants = Quorvane::MyBase::application()->getConstants();
    const bool isBeginner = rank < engine::lookup(constants, "BEGINNERS_BONUS_RANK_MAX").asInt();
    addPicture(row, area);
    tile->setText("titleLbl", area->getName());
    tile->setShown("Beginner", isBeginner && !area->getBeginnerBonuses().empty());
    tile->setShown("limited_BagMaxBonus", area->isFreeBugmaxBonusEnabled(rank));
    tile->setShown("remainingLbl", false);
    showAttributes(tile, area->isAttributeRed(), area->isAttributeGreen(), area->isAttributeBlue(),
                   area->isAttributeYellow());
    const QuestTarget target = area->getTarget();
    tile->setShown("solo", target == QuestTarget::SingleOnly);
    tile->setShown("multi", target == QuestTarget::MultiOnly || target == QuestTarget::PublicOnly);
    tile->setShown("line", target == QuestTarget::LineOnly);
    tile->setShown("normal", target == QuestTarget::Everyone);

    int lowest = std::numeric_limits<int>::max();
    for (StageModel* stage : area->getStages()) {
        if (stage->isAvailable()) lowest = std::min(lowest, stage->getNeedRank());
    }
    const bool isLocked = rank < lowest && lowest != std::numeric_limits<int>::max();
    tile->setShown("lock", isLocked);
    tile->setShown("Guerrilla", false);
    showStatus(tile, isLocked ? QuestStatus::None : area->getStatus());
    if (isLocked) {
        tile->setText("unlock_terms", Quorvane::Number::format(lowest, text("RANK_CONDITION")));
        return;
    }
    addBonuses(tile, area, isBeginner);
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    if (hourly && !hourly->isAvailable()) showTimes(tile, hourly);
}

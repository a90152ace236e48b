/*
 * Works out and shows what quest rows share: rank limits, status, colours, bonuses and the time
 * left. Some functions only compute, such as bonusesOf, whose list is then handed to showBonuses;
 * the others write straight into named nodes of the layout they get. Nothing is kept here between
 * calls except the sprite's tag and running action, by which limited bonus titles alternate.
 */
#include "Classes/View/Quest/Area/AreaSigns.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <limits>
#include <map>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;

namespace {

BonusBalloon::Bonus toBalloon(AreaModel::IQuestBonus* bonus) {
    using Type = AreaModel::CampaignBonusType;
    static const std::map<Type, int> types = {{Type::Experience, BonusBalloon::Experience},
                                              {Type::Bit, BonusBalloon::Bit},
                                              {Type::Drop, BonusBalloon::Drop},
                                              {Type::Stamina, BonusBalloon::Energy},
                                              {Type::Link, BonusBalloon::Link}};
    // A type that the table lacks gets this kind, so a bonus is still passed on with its value.
    constexpr int kUnknown = 7;
    auto found = types.find(bonus->getType());
    return {found == types.end() ? kUnknown : found->second, bonus->getValue(), ""};
}

// The sprite shows one title after another, three seconds each.
void takeTurns(engine::Sprite* title, std::vector<std::string> files) {
    // Without this, a second call on the same sprite would leave two loops running, both moving
    // the tag on.
    title->stopAllActions();
    // The tag is the index of the title to show next, so this sprite's tag can't serve another
    // purpose.
    title->setTag(0);
    // The list moves into the closure because the action outlives this call.
    auto next = [title, files = std::move(files)] {
        const int turn = title->getTag();
        title->setTexture(files[static_cast<std::size_t>(turn)]);
        // Two files give 0, 1, 0, 1. The list must not be empty, or this would divide by zero; the
        // caller passes two or more.
        title->setTag((turn + 1) % static_cast<int>(files.size()));
    };
    // The texture changes at the start of a round, when the fade-out before it has made the sprite
    // invisible, so the swap isn't seen.
    title->runAction(engine::RepeatForever::create(
        engine::Sequence::create(engine::CallFunc::create(next), engine::FadeIn::create(1),
                                 engine::DelayTime::create(1), engine::FadeOut::create(1))));
}

}  // namespace

bool isBeginner(int playerRank) {
    // The limit itself is outside: with 50, rank 49 is a beginner and rank 50 is not. A limit of 0
    // leaves no beginners among ranks from 0 up.
    return playerRank < Quorvane::MyBase::application()->getConstantAsInt("BEGINNERS_BONUS_RANK_MAX", 0);
}

int neededRankOf(AreaModel* area) {
    int lowest = std::numeric_limits<int>::max();
    for (StageModel* stage : area->getStages()) {
        // Closed stages don't count: with open ones at 30 and 10 and a closed one at 5, the answer
        // is 10.
        if (stage->isAvailable()) lowest = std::min(lowest, stage->getNeedRank());
    }
    return lowest;
}

void showStatus(UILayer* layout, QuestStatus status) {
    layout->setShown("statusIcon", status == QuestStatus::New || status == QuestStatus::Clear);
    // The picture is set only for the two states that show it; otherwise the hidden icon keeps the
    // one it had.
    if (status == QuestStatus::New) layout->setPicture("statusIcon", "00_common/tit_common_new.png");
    if (status == QuestStatus::Clear) layout->setPicture("statusIcon", "00_common/tit_common_clear.png");
}

void showAttributes(UILayer* layout, bool red, bool green, bool blue, bool yellow) {
    int shown = 0;
    for (const auto& [isOn, file] :
         {std::pair(red, "00_common/ico_quest_red.png"), std::pair(green, "00_common/ico_quest_green.png"),
          std::pair(blue, "00_common/ico_quest_blue.png"),
          std::pair(yellow, "00_common/ico_quest_yellow.png")}) {
        // Colours fill the places from the left without gaps: green and yellow go to "attr1" and
        // "attr2", and the other two places are hidden below.
        if (isOn) layout->setPicture("attr" + std::to_string(++shown), file);
    }
    for (int i = 1; i <= 4; ++i) layout->setShown("attr" + std::to_string(i), i <= shown);
}

void showLimitedBonuses(UILayer* layout, bool bugMax, bool limitedTime, bool defrag) {
    const struct {
        const char *mark, *title, *file;
        bool isOn;
    } bonuses[] = {
        {"limited_BagMaxBonus", "tit_limited_BagMaxBonus", "05_quest/tit_limited_BagMaxBonus.png", bugMax},
        {"limited_time_Bonus", "tit_limited_TimeBonus", "05_quest/tit_limited_time.png", limitedTime},
        {"limited_DefragBonus", "tit_limited_DefragBonus", "05_quest/tit_limited_DefragBonus.png", defrag}};
    std::vector<std::string> files;
    // With the time and defrag bonuses on, this becomes "tit_limited_TimeBonus", and both titles
    // appear there in turn.
    const char* place = nullptr;  // the first one's
    for (const auto& bonus : bonuses) {
        layout->setShown(bonus.mark, bonus.isOn);
        if (!bonus.isOn) continue;
        files.push_back(Quorvane::localizedPicture(bonus.file));
        if (!place) place = bonus.title;
    }
    // One title needs no turns, so the animation and the change of opacity are left to two or
    // more.
    if (files.size() < 2) return;
    // All titles vanish, also the one that will be animated; its first fade-in brings it back.
    for (const auto& bonus : bonuses) layout->GetUIComponent(bonus.title)->setOpacity(0);
    takeTurns(layout->GetUIComponent<engine::Sprite>(place), std::move(files));
}

std::vector<BonusBalloon::Bonus> bonusesOf(AreaModel* area, const std::vector<std::string>& texts) {
    std::vector<BonusBalloon::Bonus> bonuses;
    if (isBeginner(My::player()->getRank())) {
        // Beginners get the whole list of bonuses, others at most the one quest bonus, if it
        // exists and isn't None. The further texts follow in both cases.
        for (AreaModel::IQuestBonus* bonus : area->getTotalBonuses()) bonuses.push_back(toBalloon(bonus));
    } else if (AreaModel::IQuestBonus* bonus = area->getQuestBonus();
               bonus && bonus->getType() != AreaModel::CampaignBonusType::None) {
        bonuses.push_back(toBalloon(bonus));
    }
    for (const std::string& text : texts) bonuses.push_back({BonusBalloon::FreeText, 0, text});
    return bonuses;
}

void showBonuses(UILayer* layout, const std::vector<BonusBalloon::Bonus>& bonuses) {
    BonusBalloon* balloon = bonuses.empty() ? nullptr : BonusBalloon::create(bonuses);
    if (!balloon) return;
    constexpr int kBalloonTag = 101;
    layout->GetUIComponent("bonusAnchor")->addChild(balloon, 0, kBalloonTag);
    balloon->show();
}

void showRemaining(UILayer* layout, const std::string& label, AreaModel* area, const DateTime& bonusEnd) {
    // The earlier end counts, and a quest that isn't an event has none of its own. If the bonus
    // ends on the 9th and the event on the 5th, the label counts to the 5th.
    const DateTime end =
        std::min(bonusEnd, dynamic_cast<EventAreaModel*>(area) ? area->getEnd() : DateTime::unlimited());
    const bool ends = end != DateTime::unlimited();
    layout->setShown(label, ends);
    if (ends) layout->setText(label, remainingText(end.getTimeSpan()));
}

std::string remainingText(Quorvane::TimeSpan span) {
    static constexpr const char* kUnits[] = {"EVENT_REMAIN_SECONDS", "EVENT_REMAIN_MINUTES",
                                             "EVENT_REMAIN_HOURS", "EVENT_REMAIN_DAYS",
                                             "EVENT_REMAIN_MONTHS"};
    if (span.value < 0) span = {};  // what is over isn't "-3 minutes"
    auto text = [](const char* key) { return Quorvane::Localized::textOf("AreaListView", key); };
    // The unit serves as index, so kUnits must keep the order of the span's units. A value of 3
    // with unit number 2 takes the text for hours.
    return text("EVENT_REMAIN") + std::to_string(span.value) + text(kUnits[static_cast<int>(span.unit)]);
}

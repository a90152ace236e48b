/*
 * Fills the banner of an event quest from its model and the signs gathered for it.
 * `fillAreaBanner` sets the parts by their names in the layout and leaves the text to
 * `showDescription`, which puts the units to be won in place of the quest's own description if
 * there are one to four of them. `hideOffers` takes away some of what a fill has shown, so it has
 * to be called after it.
 */
#include "Classes/View/Quest/Area/AreaBanner.h"

#include "Classes/View/Quest/Area/DifficultyStrip.h"
#include "Classes/View/Quest/Area/QuestSigns.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/text/Label.h"

#include <map>

using Drelm::Framework::UI::UILayer;
using engine::Color3B;

namespace {

struct Prize {
    std::string text;
    Color3B color;
};

std::vector<Prize> prizesOf(const QuestSigns& signs) {
    static const std::map<UnitColor, Color3B> colors = {{UnitColor::Red, {255, 91, 59}},
                                                        {UnitColor::Green, {0, 238, 51}},
                                                        {UnitColor::Blue, {0, 238, 253}},
                                                        {UnitColor::Yellow, {255, 255, 0}}};
    std::vector<Prize> prizes;
    for (UnitModel* unit : signs.prizes) {
        // A unit whose colour isn't in the table gets a white text.
        auto color = colors.find(unit->getColor());
        prizes.push_back(
            {Quorvane::Number::format(unit->getRarity(),
                                      Quorvane::Localized::textOf("AreaListView", "DROP_UNIT_RARITY")) +
                 " " + unit->getName(),
             color == colors.end() ? Color3B::white : color->second});
    }
    return prizes;
}

void showPrize(engine::Label* label, const Prize& prize) {
    constexpr float kWidth = 380;
    label->setDimensions(0, 0);
    label->setString(prize.text);
    ViewHelper::unitLabelShorten(label, kWidth);
    label->setColor(prize.color);
}

// One, or up to four in turn; more than that say nothing.
void showDescription(UILayer* banner, AreaModel* area, const QuestSigns& signs) {
    constexpr std::size_t kMost = 4;
    auto* label = banner->GetUIComponent<engine::Label>("description");
    if (!label) return;
    std::vector<Prize> prizes = prizesOf(signs);
    if (prizes.empty() || prizes.size() > kMost) return label->setString(area->getDescription());
    if (prizes.size() == 1) return showPrize(label, prizes[0]);
    // Each round begins with a fade in, so the label starts out invisible. Its tag holds the index
    // of the next unit to show.
    label->setOpacity(0);
    label->setTag(0);
    // The action runs on after this function has returned, so the lambda owns the list. It can't
    // change its own captures, which is why the count is kept in the label's tag.
    auto next = [label, prizes = std::move(prizes)] {
        const int turn = label->getTag();
        showPrize(label, prizes[static_cast<std::size_t>(turn)]);
        // With three units the tag runs 0, 1, 2 and then 0 again, so it stays a valid index.
        label->setTag((turn + 1) % static_cast<int>(prizes.size()));
    };
    // The text is changed first in each round, while the label can't be seen. A round takes 0.5 +
    // 1 + 0.5 = 2 seconds, so four units take 8.
    label->runAction(engine::RepeatForever::create(
        engine::Sequence::create(engine::CallFunc::create(next), engine::FadeIn::create(0.5f),
                                 engine::DelayTime::create(1), engine::FadeOut::create(0.5f))));
}

}  // namespace

void fillAreaBanner(UILayer* banner, EventAreaModel* area, const QuestSigns& signs) {
    banner->setText("titleLbl", area->getName());
    // Without a file name the banner keeps the picture it has.
    if (!area->getImageFilename().empty())
        banner->setPicture("banner", ImageStore::getImage(area->getImageFilename()));
    banner->setShown("Beginner", signs.isForBeginners);
    showLimitedBonuses(banner, signs.hasBugMaxBonus, signs.hasLimitedBonus, signs.hasDefragBonus);
    showDescription(banner, area, signs);
    showDifficulties(banner->GetChildLayer("difficulty"), area, signs.lockedLevels);
    showBonuses(banner, signs.bonuses);
    showStatus(banner, area->getStatus());

    const QuestTarget target = area->getTarget();
    // Every frame is set either way, so a banner filled again keeps no frame from the quest
    // before. At most one of the four is shown, and two of the targets share `frame_multi`.
    banner->setShown("frame", target == QuestTarget::Everyone);
    banner->setShown("frame_solo", target == QuestTarget::SingleOnly);
    banner->setShown("frame_multi", target == QuestTarget::MultiOnly || target == QuestTarget::PublicOnly);
    banner->setShown("frame_line", target == QuestTarget::LineOnly);
}

void hideOffers(UILayer* banner) {
    banner->setShown("Beginner", false);
    banner->setShown("statusIcon", false);
    banner->GetUIComponent("bonusAnchor")->removeAllChildren();
}

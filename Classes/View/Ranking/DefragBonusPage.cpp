#include "Classes/View/Ranking/DefragBonusPage.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/StackedPage.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/drawing/NineSlice.h"

#include <cstdint>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Bonuses = std::vector<DefragEventModel::Bonus>;

namespace {

constexpr float kCardWidth = 610;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("DefragEventDetailView", key);
}

UILayer* lineOf(const char* shown, const std::string& label, const std::string& words) {
    auto* line = CCBManager::getInstance()->readFile<UILayer>("View/DefragEvent_RewardDialog_item.ccbi");
    if (!line) return nullptr;
    for (const char* part : {"title", "item"}) line->setShown(part, part == std::string(shown));
    line->setText(label, words);
    return line;
}

// The heights of a card's title and of what it keeps free below its rows.
struct Card {
    const char* title;
    float above, below;
};
constexpr Card kConditions{"BONUS_CONDITION", 57.5f, 15}, kUnits{"BONUS_UNIT", 58, 5},
    kQuests{"BONUS_QUEST", 60.5f, 22.5f};

// The rows below a title, on a ground of their own.
PageRow cardOf(const Card& card, std::vector<PageRow> rows) {
    constexpr float kGap = 10;
    constexpr std::uint8_t kOpacity = 242;
    rows.insert(rows.begin(), {lineOf("title", "label_title", text(card.title)), card.above});
    rows.push_back({nullptr, card.below});
    Node* page = stackedPage(kCardWidth, rows);
    const Size size = page->getContentSize();
    auto* ground = engine::NineSlice::create("06_Unit/bgi_UnitDetailStage_02.png");
    ground->setContentSize(size);
    ground->setOpacity(kOpacity);
    ground->setPosition(Vec2(size) * 0.5f);
    page->addChild(ground, -1);
    page->setAnchorPoint(Vec2(0.5f, 0.5f));
    return {page, size.height + kGap};
}

std::vector<PageRow> conditionRows(const Bonuses& bonuses) {
    constexpr float kRow = 55;
    std::vector<PageRow> rows;
    for (const auto& bonus : bonuses) {
        UILayer* line = lineOf("item", "label_item", DefragEventModel::encodeBonus(bonus));
        if (line) line->setText("label_pt", Number::format(bonus.point, "%lldpt"));
        rows.push_back({line, kRow});
    }
    return rows;
}

// Each form of the named characters. Who holds one sees all about it.
std::vector<PageRow> unitRows(const Bonuses& bonuses) {
    constexpr int kInARow = 5;
    constexpr float kRow = 130, kPitch = 110, kPicture = 0.85f;
    std::vector<PageRow> rows;
    int count = 0;
    for (const auto& bonus : bonuses) {
        for (UnitModel* unit : UnitModel::getUnitsFromBaseId(std::atoi(bonus.threshold.c_str()))) {
            auto* cell = CCBManager::getInstance()->readFile<UILayer>("View/Defrag_MainItem.ccbi");
            if (!cell) return rows;
            const int column = count++ % kInARow;
            if (column == 0) rows.push_back({Node::create(), kRow});
            auto* thumbnail = cell->GetUIComponent<Thumbnail>("thumb");
            thumbnail->setScale(kPicture);
            auto* shown = ThumbnailViewModel::create(unit);
            shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
            thumbnail->set(shown);
            thumbnail->setTarget(nullptr, [held = RefPtr<UnitModel>(unit)](Quorvane::ThumbnailSprite*) {
                DefaultTransition::pushTo(UnitDetailView::create(held), true);
            });
            cell->setText("remaining", Number::format(bonus.point, text("LABEL_POINT")));
            cell->setPositionX(kPitch * static_cast<float>(column - kInARow / 2));
            rows.back().node->addChild(cell);
        }
    }
    return rows;
}

std::vector<PageRow> questRows(const Bonuses& bonuses) {
    constexpr float kRow = 176;
    std::vector<PageRow> rows;
    for (const auto& bonus : bonuses) {
        EventAreaModel* quest = EventAreaModel::create(std::atoi(bonus.threshold.c_str()));
        if (!quest || !quest->isAvailable() || quest->getImageFilename().empty()) continue;
        auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Defrag_BannerItem.ccbi");
        if (!banner) return rows;
        banner->setPicture("banner_image", ImageStore::getImage(quest->getImageFilename()));
        banner->setText("remaining", Number::format(bonus.point, text("LABEL_POINT")));
        banner->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("banner")->setSwallowsTouches(
            false);  // a finger that moves scrolls
        banner->whenTapped("banner", [held = RefPtr<EventAreaModel>(quest)] {
            const Quorvane::DateTime now = Quorvane::DateTime::now(true);
            if (held->getStart() <= now && now < held->getEnd())
                DefaultTransition::transitTo(held, static_cast<StageModel*>(nullptr));
        });
        rows.push_back({banner, kRow});
    }
    return rows;
}

}  // namespace

Node* defragBonusPage(DefragEventModel* event, float width) {
    constexpr float kAbove = 30, kBelow = 10;
    std::vector<PageRow> cards = {{nullptr, kAbove}};
    const auto add = [&](const Card& card, const Bonuses& bonuses, auto rowsOf) {
        if (!bonuses.empty()) cards.push_back(cardOf(card, rowsOf(bonuses)));
    };
    add(kConditions, event->getOtherBonuses(), conditionRows);
    add(kUnits, event->getUnitBonuses(), unitRows);
    add(kQuests, event->getQuestBonuses(), questRows);
    cards.push_back({nullptr, kBelow});
    return stackedPage(width, cards);
}

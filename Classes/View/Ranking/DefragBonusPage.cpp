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

// The rows below a title, on a ground of their own.
PageRow card(const char* title, std::vector<PageRow> rows) {
    constexpr float kTitle = 60, kBelow = 14, kGap = 20;
    rows.insert(rows.begin(), {lineOf("title", "label_title", text(title)), kTitle});
    rows.push_back({nullptr, kBelow});
    Node* page = stackedPage(kCardWidth, rows);
    const Size size = page->getContentSize();
    auto* ground = engine::NineSlice::create("00_common/card_Still.png");
    ground->setContentSize(size);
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
            thumbnail->set(ThumbnailViewModel::create(unit));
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
    constexpr float kAbove = 10;
    std::vector<PageRow> cards = {{nullptr, kAbove}};
    const auto add = [&](const char* title, std::vector<PageRow> rows) {
        if (!rows.empty()) cards.push_back(card(title, std::move(rows)));
    };
    add("BONUS_CONDITION", conditionRows(event->getOtherBonuses()));
    add("BONUS_UNIT", unitRows(event->getUnitBonuses()));
    add("BONUS_QUEST", questRows(event->getQuestBonuses()));
    return stackedPage(width, cards);
}

#include "Classes/View/Shop/PackContents.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Quorvane::PurchaseModel;
using ProductType = PurchaseModel::ProductType;
using Limit = PurchaseModel::LimitType;

namespace {

constexpr int kMost = 99999999;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("PurchaseDetailDialogLayer", key);
}

bool isSame(const GiftItemModel& one, const GiftItemModel& other) {
    if (one.getType() != other.getType()) return false;
    if (one.getUnit() && other.getUnit()) return one.getUnit()->getId() == other.getUnit()->getId();
    if (one.getItem() && other.getItem()) return one.getItem()->getId() == other.getItem()->getId();
    return true;
}

// Packs show each gift, but one heap of bits; those with something for each day show everything once.
void addGift(Vector<GiftItemModel*>& gifts, GiftItemModel* gift, bool isDaily) {
    for (GiftItemModel* earlier : gifts) {
        if (!isSame(*earlier, *gift) || (!isDaily && gift->getType() != GiftType::Bit)) continue;
        const int sum = earlier->getQuantity() + gift->getQuantity();
        if (sum > kMost) continue;
        earlier->setQuantity(sum);
        return;
    }
    gifts.pushBack(gift);
}

void tellOf(GiftItemModel* gift) {
    if (!gift->getUnit()) return ViewHelper::showItemDialog(gift);
    UnitDetailView* detail = UnitDetailView::create(gift->getUnit());
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}

Node* makeGift(GiftItemModel* gift) {
    auto* cell = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Shop_Buy_Dialog_item.ccbi");
    showLargeReward(*gift, cell->GetUIComponent<engine::Sprite>("icon"),
                    cell->GetUIComponent<Thumbnail>("thumb"));
    cell->setText("count", Quorvane::Number::format(gift->getQuantity(), "x%d"));
    cell->whenTapped("gift", [gift = RefPtr<GiftItemModel>(gift)] { tellOf(gift); });
    return cell;
}

std::string descriptionOf(const PurchaseModel& product) {
    std::string words = product.getDescriptionInDetailPage() + text("LEGAL_NOTICE");
    if (words[0] == '\n') words.erase(0, 1);
    switch (product.getLimitType()) {
        case Limit::Day:
            return words + text("LEGAL_NOTICE_DAYS");
        case Limit::Week:
            return words + text("LEGAL_NOTICE_WEEKS");
        case Limit::Month:
            return words + text("LEGAL_NOTICE_MONTHS");
        default:
            return product.getEnd().isUnlimited()
                       ? words
                       : words + product.getEnd().toDisplayString(text("LEGAL_NOTICE_TERM"));
    }
}

}  // namespace

Vector<GiftItemModel*> giftsOf(const PurchaseModel& product) {
    const bool isDaily = product.getType() == ProductType::PayLogin;
    Vector<GiftItemModel*> gifts;
    for (const GiftModel* bonus : product.getBonuses()) {
        // Of its own, for it may come to stand for several.
        GiftItemModel* gift = GiftItemModel::create();
        gift->setType(bonus->getItem()->getType());
        UnitModel* unit = bonus->getItem()->getUnit();
        gift->setQuantity(unit ? unit->getCount() : bonus->getItem()->getQuantity());
        gift->setUnit(unit);
        gift->setItem(bonus->getItem()->getItem());
        gift->setTitle(bonus->getItem()->getTitle());
        gift->setWeapon(bonus->getItem()->getWeapon());
        addGift(gifts, gift, isDaily);
    }
    if (product.getQuantity() > 0 && product.getType() != ProductType::Limited && !isDaily) {
        GiftItemModel* polygons = GiftItemModel::create();
        polygons->setType(GiftType::Polygon);
        polygons->setQuantity(product.getQuantity());
        gifts.insert(0, polygons);
    }
    return gifts;
}

void showPackContents(Node* place, const PurchaseModel& product) {
    constexpr int kColumns = 5;
    constexpr float kStep = 97, kMargin = 16, kGap = 12;
    const Size room = place->getContentSize();
    auto* words = engine::make<Quorvane::MultiColorLabel>();
    words->setDefaultColor({65, 66, 88});
    words->setDefaultSize(18);
    words->setDimensions(room.width - 2 * kMargin, 0);
    words->setHorizontalAlignment(engine::HAlign::left);
    words->setString(descriptionOf(product));
    words->setAnchorPoint(Vec2());
    words->setPosition(kMargin, kGap);

    const auto gifts = giftsOf(product);
    const int rows = (static_cast<int>(gifts.size()) + kColumns - 1) / kColumns;
    const float wordsHeight = words->getContentSize().height + 2 * kGap;
    const Size all(room.width, std::max(room.height, wordsHeight + static_cast<float>(rows) * kStep + kGap));
    Node* content = Node::create();
    content->setContentSize(all);
    const float left = (room.width - kColumns * kStep) / 2 + kStep / 2, top = all.height - kGap - kStep / 2;
    int index = 0;
    for (GiftItemModel* gift : gifts) {
        Node* cell = makeGift(gift);
        cell->setPosition(left + kStep * static_cast<float>(index % kColumns),
                          top - kStep * static_cast<float>(index / kColumns));
        content->addChild(cell);
        ++index;
    }
    words->setPositionY(top + kStep / 2 - static_cast<float>(rows) * kStep - kGap -
                        words->getContentSize().height);
    content->addChild(words);
    auto* list = Quorvane::ScrollView::create(room, content);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    placeList(place, list);
}

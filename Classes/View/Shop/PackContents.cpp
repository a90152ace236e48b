#include "Classes/View/Shop/PackContents.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::PurchaseModel;
using ProductType = PurchaseModel::ProductType;
using Limit = PurchaseModel::LimitType;

namespace {

constexpr int kMost = 99999999;

UILayer* readLayout(const char* file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
}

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
        if (sum > kMost) break;
        earlier->setQuantity(sum);
        return;
    }
    gifts.pushBack(gift);
}

// Of an item also how many the player has.
void tellOfItem(ItemModel* item) {
    auto* known = ItemThumbnailViewModel::create(item);
    const ItemModel* own = My::itemOf(item->getCode());
    known->setCount(own ? own->getCount() : 0);
    Node* content = dialogItem(*known);
    DialogLayer* dialog = content ? DialogLayer::showOKDialog("", nullptr) : nullptr;
    if (dialog) dialog->setContent(content);
}

void tellOfWeapon(WeaponModel* weapon) {
    UILayer* content = readLayout("View/Common_UI_Dialog_Item.ccbi");
    ViewHelper::setAccessorIcon(weapon, content->GetUIComponent<engine::Sprite>("icon"));
    content->setText("title", weapon->getName());
    content->setText("description", weapon->getWeaponAbilityDescription());
    if (DialogLayer* dialog = DialogLayer::showOKDialog("", nullptr)) dialog->setContent(content);
}

void tellOf(GiftItemModel* gift) {
    if (gift->getItem()) return tellOfItem(gift->getItem());
    if (gift->getWeapon()) return tellOfWeapon(gift->getWeapon());
    if (!gift->getUnit()) return;
    UnitDetailView* detail = UnitDetailView::create(gift->getUnit());
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}

}  // namespace

// A finger that stays on it asks what it is; one that moves scrolls.
Node* createGift(GiftItemModel* gift) {
    constexpr float kScale = 0.85f, kRaised = 12;  // as the frame in the layout
    constexpr int kMostDigits = 9999999;
    auto* cell = readLayout("View/ItemList.ccbi");
    cell->setScale(kScale);
    for (const char* unused :
         {"timer", "selected_count_group", "ItemCursor", "grayout", "small_frame", "small_count", "limit"})
        cell->setShown(unused, false);
    cell->setShown("frame", !gift->getUnit());
    Node* place = cell->GetUIComponent("thumb");
    auto* thumbnail = Thumbnail::create();
    thumbnail->setPosition(Vec2(place->getContentSize()) * 0.5f + Vec2(0, kRaised));
    place->addChild(thumbnail);
    showLargeReward(*gift, cell->GetUIComponent<engine::Sprite>("item"),
                    gift->getUnit() ? thumbnail : nullptr);
    if (ThumbnailViewModel* unit = thumbnail->getViewModel()) {
        unit->setStatus(ThumbnailViewModel::IndicateStatuses::None);  // the cell says how many there are
        thumbnail->reset();
    }
    thumbnail->setTarget(nullptr, [gift = RefPtr<GiftItemModel>(gift)](auto*) { tellOf(gift); });
    cell->setText("count", Quorvane::Number::format(gift->getQuantity(), "x%d"));
    Node* count = cell->GetUIComponent("count");
    if (gift->getQuantity() > kMostDigits) count->setScaleX(kScale);
    count->getParent()->setLocalZOrder(1);  // in front of the unit
    return cell;
}

namespace {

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

namespace {

// Both parts are drawn from their upper left corner.
Node* createBonuses(const PurchaseModel& product) {
    constexpr int kColumns = 5;
    constexpr float kLeft = 48.5f, kTop = -80.5f, kStep = 97, kRowHeight = 125, kWidth = 490, kBeside = 78;
    UILayer* layer = readLayout("View/Shop_Buy_Dialog_item.ccbi");
    if (Node* heading = layer->getOptionalComponent("node_count_select")) heading->setPosition(Vec2());
    int index = 0;
    for (GiftItemModel* gift : giftsOf(product)) {
        Node* cell = createGift(gift);
        cell->setPosition(kLeft + kStep * static_cast<float>(index % kColumns),
                          kTop - kRowHeight * static_cast<float>(index / kColumns));
        layer->addChild(cell);
        ++index;
    }
    const int rows = (index + kColumns - 1) / kColumns;
    layer->setContentSize(Size(kWidth, kRowHeight * static_cast<float>(rows) + kBeside));
    return layer;
}

Node* createDescription(const PurchaseModel& product) {
    constexpr float kAbove = 18, kBelow = 25 + 35;
    UILayer* layer = readLayout("View/Shop_Buy_Dialog_item2.ccbi");
    if (Node* node = layer->getOptionalComponent("node_count_select")) node->setPosition(Vec2());
    auto* words =
        Quorvane::MultiColorLabel::createInPlaceOf(layer->GetUIComponent<engine::Label>("description"));
    words->setPositionY(words->getPositionY() - kAbove);
    words->setString(descriptionOf(product));
    const Size size = words->getContentSize();
    layer->setContentSize(Size(size.width, size.height + kAbove + kBelow));
    return layer;
}

}  // namespace

void createPackDetail(Node* place, const PurchaseModel& product) {
    const Size room = place->getContentSize();
    Node *gifts = createBonuses(product), *description = createDescription(product);
    const float height = gifts->getContentSize().height + description->getContentSize().height;
    Node* content = Node::create();
    content->setContentSize(Size(room.width, std::max(room.height, height)));
    const float left = (room.width - gifts->getContentSize().width) / 2;
    float top = content->getContentSize().height;
    for (Node* part : {gifts, description}) {
        part->setPosition(left, top);
        top -= part->getContentSize().height;
        content->addChild(part);
    }
    auto* list = Quorvane::ScrollView::create(room, content);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    Quorvane::ScrollBar* bar = placeList(place, list);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-10, 10));
    bar->setBarScaleY(0.9f);
}

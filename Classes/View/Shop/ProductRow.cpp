#include "Classes/View/Shop/ProductRow.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::Number;
using Quorvane::PurchaseModel;
using Quorvane::TimeUnits;
using Campaign = PurchaseModel::CampaignType;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("PurchaseView", key);
}

// "" for ever. The layout's font turns the letters into words, here and for how often it can be bought.
std::string timeLeft(const DateTime& end) {
    if (end.isUnlimited()) return "";
    const DateTime now = DateTime::now(true);
    const auto in = [&](TimeUnits unit) {
        return static_cast<int>(DateTime::getTimeSpanIn(unit, &now, &end));
    };
    if (const int days = in(TimeUnits::Days); days >= 1) return Number::format(days, "a%dd");
    if (const int hours = in(TimeUnits::Hours); hours >= 1) return Number::format(hours, "a%dh");
    return Number::format(in(TimeUnits::Minutes), "a%dm");
}

// An item, else polygons that cost nothing.
std::string bonusOf(const PurchaseModel& product, std::string& picture) {
    const auto bonuses = product.getBonuses();
    const GiftItemModel* first = bonuses.empty() ? nullptr : bonuses.front()->getItem();
    if (first && first->getType() == GiftType::Item && first->getItem()) {
        picture = ImageStore::getImage(first->getItem()->getImageFilename());
        return first->getItem()->getName() + Number::format(first->getQuantity(), text("ADDITIONAL_ITEMS"));
    }
    const int more = product.getAdditionalQuantity();
    return more > 0 ? Number::format(more, text("ADDITIONAL_POLYGONS")) : "";
}

// "poly03": the more polygons, the larger the heap.
void showHeap(UILayer* heap, const std::string& icon) {
    constexpr std::size_t kNumber = 4;
    if (!heap) return;
    const std::string number = icon.size() >= kNumber + 2 ? icon.substr(kNumber, 2) : "01";
    for (const char* sprite : {"poly", "poly_shine"})
        heap->setPicture(sprite, "09_shop/ico_Poly" + number + ".png");
    if (auto* shine = heap->GetUIComponent<engine::Sprite>("poly_shine"))
        shine->setBlendFunc(engine::BlendFunc::additive);
    const bool isSmall = number == "01" || number == "02";
    const bool isMiddling = number == "03" || number == "04" || number == "05";
    heap->playTimeline(isSmall ? "P1" : isMiddling ? "P2" : "P3");
}

std::string priceOf(const PurchaseModel& product, bool withOriginal) {
    if (!withOriginal || product.getCampaignType() == Campaign::None || product.getDiscountedPrice() <= 0)
        return product.getDisplayPrice();
    return Quorvane::String::format(Number::separate(static_cast<int>(product.getOriginalPrice())),
                                    text("ORIGINAL_PRICE")) +
           product.getDisplayPrice();
}

void showPrice(UILayer* row, const std::string& price, bool isOffer) {
    constexpr float kWidth = 146;
    constexpr int kRim = 3;
    row->setText("price", price);
    ViewHelper::unitLabelShortenScale(row->GetUIComponent<engine::Label>("price"), kWidth);
    auto* plain = row->GetUIComponent<engine::Label>("salePrice");
    if (!isOffer || !plain) return;
    auto* marked = Quorvane::MultiColorLabel::createInPlaceOf(plain);
    marked->setHorizontalAlignment(engine::HAlign::right);
    marked->enableOutline(engine::Color4B(28, 36, 74, 255), kRim);
    marked->setString(price);
    marked->setScale(std::min(1.0f, kWidth / std::max(1.0f, marked->getContentSize().width)));
}

}  // namespace

void showProductRow(UILayer* row, const PurchaseModel& product, bool withOriginalPrice) {
    const Campaign campaign = product.getCampaignType();
    const bool isOffer = campaign != Campaign::None, isPeriodic = campaign == Campaign::Periodic;
    std::string picture;
    const std::string bonus = bonusOf(product, picture);
    row->setText("title", product.getNameInStore());
    showPrice(row, priceOf(product, withOriginalPrice), isOffer);
    for (const char* label : {"unitPrice", "saleUnitPrice"}) {
        row->setText(label, bonus);
        row->setShown(label, !bonus.empty());
    }
    row->setShown("itemImage", !picture.empty());
    if (!picture.empty()) row->setPicture("itemImage", picture);
    row->setText("txt_BergenCount_Buy", Number::format(product.getAvailableTimes(), "a%db"));
    row->setText("txt_BergenCount_Date", timeLeft(product.getEnd()));

    row->setShown("NormalLine", !isOffer);
    row->setShown("BlueLine", isOffer && !isPeriodic);
    row->setShown("OrangeLine", isPeriodic);
    row->setShown("regular", !isOffer);
    row->setShown("sale", isOffer);
    row->setShown("limited", campaign == Campaign::Display || campaign == Campaign::Once);
    row->setShown("Bergen", isPeriodic);
    row->setShown("BergenBadge", isPeriodic);
    if (campaign == Campaign::Display) row->setText("limited_text", text("LIMITED_FIRST_BONUS"));
    if (campaign == Campaign::Once) row->setText("limited_text", text("LIMITED_ONCE"));
    showHeap(row->GetChildLayer("polygon"), product.getIcon());
}

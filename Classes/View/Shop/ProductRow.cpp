#include "Classes/View/Shop/ProductRow.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::DateTime;
using Quorvane::Number;
using Quorvane::PurchaseModel;
using Quorvane::TimeUnits;
using Campaign = PurchaseModel::CampaignType;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("PurchaseView", key);
}

// "" for ever.
std::string timeLeft(const DateTime& end) {
    if (end.isUnlimited()) return "";
    const DateTime now = DateTime::now(true);
    const auto in = [&](TimeUnits unit) {
        return static_cast<int>(DateTime::getTimeSpanIn(unit, &now, &end));
    };
    if (const int days = in(TimeUnits::Days); days >= 1) return Number::format(days, text("DAYS_LEFT"));
    if (const int hours = in(TimeUnits::Hours); hours >= 1) return Number::format(hours, text("HOURS_LEFT"));
    return Number::format(in(TimeUnits::Minutes), text("MINUTES_LEFT"));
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
void showHeap(Drelm::Framework::UI::UILayer* row, const std::string& icon) {
    constexpr std::size_t kNumber = 4;
    const std::string number = icon.size() >= kNumber + 2 ? icon.substr(kNumber, 2) : "01";
    const int size = std::atoi(number.c_str());
    row->setPicture("poly", "09_shop/ico_Poly" + number + ".png");
    row->setShown("few", size >= 3);
    row->setShown("many", size >= 5);
}

}  // namespace

void showProductRow(Drelm::Framework::UI::UILayer* row, const PurchaseModel& product,
                    bool showsOriginalPrice) {
    constexpr float kPriceWidth = 146;
    const Campaign campaign = product.getCampaignType();
    const bool isPeriodic = campaign == Campaign::Periodic;
    std::string picture;
    const std::string bonus = bonusOf(product, picture);
    row->setText("title", product.getNameInStore());
    row->setText("unitPrice", bonus);
    row->setText("price", product.getDisplayPrice());
    ViewHelper::unitLabelShortenScale(row->GetUIComponent<engine::Label>("price"), kPriceWidth);
    row->setShown("itemImage", !picture.empty());
    if (!picture.empty()) row->setPicture("itemImage", picture);

    const bool isReduced =
        showsOriginalPrice && campaign != Campaign::None && product.getDiscountedPrice() > 0;
    row->setShown("original", isReduced);
    if (isReduced)
        row->setText("original",
                     Quorvane::String::format(Number::separate(static_cast<int>(product.getOriginalPrice())),
                                              text("ORIGINAL_PRICE")));

    row->setShown("NormalLine", campaign == Campaign::None);
    row->setShown("BlueLine", campaign != Campaign::None && !isPeriodic);
    row->setShown("OrangeLine", isPeriodic);
    row->setShown("limited", campaign == Campaign::Display || campaign == Campaign::Once);
    row->setText("limited_text",
                 text(campaign == Campaign::Display ? "LIMITED_FIRST_BONUS" : "LIMITED_ONCE"));
    row->setShown("Bergen", isPeriodic);
    row->setText("txt_BergenCount_Buy", Number::format(product.getAvailableTimes(), text("TIMES_LEFT")));
    row->setText("txt_BergenCount_Date", timeLeft(product.getEnd()));
    showHeap(row, product.getIcon());
}

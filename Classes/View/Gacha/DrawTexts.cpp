#include "Classes/View/Gacha/DrawTexts.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::Localized;
using Quorvane::Number;
using Quorvane::String;
using Resource = GachaModel::Element::DrawResourceType;

namespace {

std::string text(const char* key) {
    return Localized::textOf("GachaView", key);
}

}  // namespace

DrawPrice priceOf(const GachaModel::Element& element) {
    const PlayerModel* player = My::player();
    const int cost = element.getCost();
    switch (element.getDrawResourceType()) {
        case Resource::Polygon:
            return {Localized::textOf("Formatter", "POLYGON"), cost, player->getPolygon()};
        case Resource::PurchasePolygon:
            return {Localized::textOf("Formatter", "POLYGON"), cost, player->getPolygonPurchased()};
        case Resource::Link:
            return {Localized::textOf("Formatter", "LINK"), cost, player->getLink()};
        case Resource::Item:
            break;
    }
    const ItemModel* held = My::itemOf(element.getItemCode());
    const ItemModel* item = held ? held : ItemModel::createFromCode(element.getItemCode(), true);
    return {item ? item->getName() : "", cost, held ? held->getCount() : 0};
}

std::string limitText(const GachaModel::Element& element) {
    if (element.getLimitType() == GachaModel::Element::LimitType::None) return "";
    return Number::format(element.getDrawableTime(), text("DRAWABLE_TIMES"));
}

std::string shortageText(const GachaModel::Element& element) {
    const DrawPrice price = priceOf(element);
    const int held = static_cast<int>(price.held);
    switch (element.getDrawResourceType()) {
        case Resource::Polygon:
            return Number::format(held, element.getCost(), text("RARE_GACHA_LACK_POLYGONS")) +
                   limitText(element);
        case Resource::PurchasePolygon:
            return Number::format(held, element.getCost(), text("PAID_GACHA_LACK_POLYGONS")) +
                   limitText(element);
        case Resource::Link:
            return String::format(Number::separate(price.held), text("LINK_GACHA_OWN")) + "\n" +
                   String::format("1", Number::separate(price.cost), text("LINK_GACHA_COST")) + "\n\n" +
                   text("LINK_GACHA_LACK_LINKS");
        case Resource::Item:
            break;
    }
    return String::format(price.name, text("TICKET_GACHA_LACK_TICKETS"));
}

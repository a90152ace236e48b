#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

#include <algorithm>
#include <map>

using engine::Vector;
using Quorvane::Fields;
using Element = GachaModel::Element;

namespace {

Element::LimitType limitTypeOf(const std::string& word) {
    static const std::map<std::string, Element::LimitType> kWords = {{"day", Element::LimitType::Day},
                                                                     {"week", Element::LimitType::Week},
                                                                     {"month", Element::LimitType::Month},
                                                                     {"all", Element::LimitType::All},
                                                                     {"term", Element::LimitType::Term}};
    const auto found = kWords.find(word);
    return found == kWords.end() ? Element::LimitType::None : found->second;
}

// What an element is paid with, and how much of it the player has.
struct Purse {
    GachaType type;
    Element::DrawResourceType resource;
    long long amount;
};

Purse purseOf(const std::string& item) {
    const PlayerModel* player = My::player();
    using Resource = Element::DrawResourceType;
    if (item == "polygon") return {GachaType::Rare, Resource::Polygon, player->getPolygon()};
    if (item == "purchase_polygon")
        return {GachaType::Paid, Resource::PurchasePolygon, player->getPolygonPurchased()};
    if (item == "link") return {GachaType::Link, Resource::Link, player->getLink()};
    const ItemModel* owned = My::itemOf(item);
    return {GachaType::Rare, Resource::Item, owned ? owned->getCount() : 0};
}

Element* readElement(const Fields& record, const Purse& purse) {
    Element* element = Element::create();
    element->setPattern(record.text("gacha_pattern"));
    element->setDrawCount(record.number("draw_count"));
    element->setDrawTime(record.number("draw_time"));
    element->setCost(record.number("draw_cost"));
    element->setItemCode(record.text("use_item"));
    element->setType(purse.type);
    element->setDrawResourceType(purse.resource);
    element->setMinRarity(record.number("settle_rarity"));
    element->setCampaignImage(record.text("campaign_image"));
    element->setCampaignText(record.text("campaign_text"));
    element->setCampaignTextColor(Element::toCampaignTextColor(record.text("campaign_text_color")));
    element->setLimitType(limitTypeOf(record.text("limit_type")));
    element->setDrawableTime(record.number("limit_value") - record.number("limit_draw_time"));
    return element;
}

// False when the player can't use any of them: the draw isn't shown then.
bool readElements(GachaModel* gacha, const Fields& record) {
    gacha->getElements().clear();
    gacha->getPaidElements().clear();
    bool isAffordable = false, isForItemsAlone = true;
    for (const Fields& option : record.list("elements")) {
        const std::string item = option.text("use_item");
        const Purse purse = purseOf(item);
        Element* element = readElement(option, purse);
        if (item == "polygon" || item == "link") isForItemsAlone = false;
        if (record.flag("must_display") || element->getCost() <= purse.amount) isAffordable = true;
        if (purse.resource == Element::DrawResourceType::Item && !ItemModel::createFromCode(item, false))
            continue;
        if (purse.type == GachaType::Paid) {
            gacha->getPaidElements().insert(0, element);
        } else {
            gacha->getElements().pushBack(element);
            gacha->gachaType = purse.type;
        }
        gacha->setPickupSelectGacha(option.flag("is_choose_possibility_gacha"));
        gacha->setPickupSelectCount(option.number("choose_unit_count"));
    }
    if (!gacha->getPaidElements().empty()) gacha->gachaType = GachaType::Paid;
    if (!isAffordable) {
        gacha->getElements().clear();
        return false;
    }
    if (isForItemsAlone) {
        for (Element* element : gacha->getElements()) element->setType(GachaType::Ticket);
    }
    return !gacha->getElements().empty() || !gacha->getPaidElements().empty();
}

void readLook(GachaModel* gacha, const Fields& record) {
    GachaModel::ResourceGroups groups;
    for (const Fields& group : record.list("resource_groups")) {
        groups.emplace_back(group.text("resource_group"), group.number("display_priority"));
    }
    gacha->setResourceGroups(groups);
    gacha->setDescription(record.text("detail"));
    gacha->setBanner(record.text("image_filename"));
    gacha->setDisplayGroupCode(record.text("display_group_code"));
    gacha->setDisplayGroupPriority(record.number("display_group_priority"));
    gacha->setShowDetail(record.text("probability_display") == "on");
    gacha->setDetailUrl(record.text("url"));
    gacha->setSmallBanner(record.text("m_banner_filename"));
    gacha->setFrameType(record.text("frame_type"));
    gacha->setBannerRule(record.text("banner_rule"));
    if (!record.isMap("stores")) return;
    gacha->setStoreId(record.part("stores").number("store_id"));
    gacha->setStoreIcon(record.part("stores").text("icon_file"));
}

void readUnits(GachaModel* gacha, const Fields& record) {
    gacha->setNominateGacha(record.flag("is_nominate_gacha"));
    gacha->setNominateCount(record.number("nominate_count"));
    gacha->setPickupFixed(record.flag("is_set_choose_possibility_gacha"));
    if (record.isList("recommend_character_ids")) {
        gacha->getRecommendUnits().clear();
        for (const Fields& id : record.list("recommend_character_ids")) {
            if (!UnitModel::createFromId(id.number())) continue;
            if (UnitModel* unit = UnitModel::getMaxRarityAwaked(id.number()))
                gacha->getRecommendUnits().pushBack(unit);
        }
    }
    if (record.isList("choose_possibility_character_ids")) {
        gacha->getPickupUnits().clear();
        for (const Fields& id : record.list("choose_possibility_character_ids")) {
            if (UnitModel* unit = UnitModel::createFromId(id.number()))
                gacha->getPickupUnits().pushBack(unit);
        }
    }
}

bool isDrawable(GachaModel* gacha) {
    const auto isOpen = [](const Element* element) {
        return element->getLimitType() == Element::LimitType::None || element->getDrawableTime() > 0;
    };
    const auto &paid = gacha->getPaidElements(), &others = gacha->getElements();
    return std::any_of(paid.begin(), paid.end(), isOpen) || std::any_of(others.begin(), others.end(), isOpen);
}

}  // namespace

void GachaKeeper::parseGachaList(const Fields& gachas) {
    Vector<GachaModel*> listed;
    for (const Fields& record : gachas.list()) {
        if (!record.isMap()) continue;
        const int id = record.number("gacha_id");
        GachaModel* gacha = My::gachaOf(id);
        if (!gacha) gacha = GachaModel::create();
        gacha->setId(id);
        if (!readElements(gacha, record)) continue;
        readLook(gacha, record);
        readUnits(gacha, record);
        listed.pushBack(gacha);
    }
    My::gachas() = sort(mergeDisplayGroup(listed));
    dispatchCustomEvent("NOTIFY_GACHA_UPDATED");
}

Vector<GachaModel*> GachaKeeper::mergeDisplayGroup(const Vector<GachaModel*>& gachas) {
    Vector<GachaModel*> merged;
    std::map<std::string, long> places;
    for (GachaModel* gacha : gachas) {
        const std::string& group = gacha->getDisplayGroupCode();
        const auto place = places.find(group);
        if (group.empty() || place == places.end()) {
            if (!group.empty()) places[group] = merged.size();
            merged.pushBack(gacha);
        } else if (merged.at(place->second)->getDisplayGroupPriority() < gacha->getDisplayGroupPriority()) {
            merged.replace(place->second, gacha);
        }
    }
    return merged;
}

// Before all others stand two that newcomers need; once they are used up, they are gone.
Vector<GachaModel*> GachaKeeper::sort(const Vector<GachaModel*>& gachas) {
    constexpr int kFirstGacha = 8;
    const int ofMission = Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_MISSION_GACHA_ID", 0);
    Vector<GachaModel*> first, mission, open, usedUp;
    for (GachaModel* gacha : gachas) {
        const bool isFirst = gacha->getId() == kFirstGacha, isMission = gacha->getId() == ofMission;
        if (!isDrawable(gacha)) {
            if (!isFirst && !isMission) usedUp.pushBack(gacha);
        } else {
            (isFirst ? first : isMission ? mission : open).pushBack(gacha);
        }
    }
    first.pushBack(mission);
    first.pushBack(open);
    first.pushBack(usedUp);
    return first;
}

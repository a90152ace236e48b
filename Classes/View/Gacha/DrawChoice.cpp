#include "Classes/View/Gacha/DrawChoice.h"

#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

#include <algorithm>

using Element = GachaModel::Element;
using Resource = Element::DrawResourceType;

namespace {

constexpr int kMostUnits = 10;

bool isForPolygons(const Element* element) {
    return element->getDrawResourceType() == Resource::Polygon;
}

bool canPay(const Element* element) {
    if (isForPolygons(element)) return My::player()->getPolygon() >= element->getCost();
    if (element->getDrawResourceType() != Resource::Item) return true;
    const ItemModel* item = My::itemOf(element->getItemCode());
    return (item ? item->getCount() : 0) >= element->getCost();
}

template <class Test>
Element* findIf(const engine::Vector<Element*>& elements, Test test) {
    const auto found = std::find_if(elements.begin(), elements.end(), test);
    return found == elements.end() ? nullptr : *found;
}

}  // namespace

Element* chooseDraw(const GachaModel& gacha, int count) {
    const engine::Vector<Element*> elements = gacha.getElementsOfCount(count);
    auto isFree = [](const Element* element) { return element->getCost() == 0; };
    if (auto* free = findIf(elements, [=](auto* one) { return isFree(one) && isForPolygons(one); }))
        return free;
    if (auto* free = findIf(elements, isFree)) return free;

    GachaModel::ResourceGroups groups = gacha.getResourceGroups();
    std::stable_sort(groups.begin(), groups.end(),
                     [](const auto& a, const auto& b) { return a.second < b.second; });
    auto findInGroups = [&](auto test) -> Element* {
        for (const auto& group : groups) {
            auto isMeant = [&](auto* one) { return one->getItemCode() == group.first && test(one); };
            if (Element* element = findIf(elements, isMeant)) return element;
        }
        return nullptr;
    };
    if (Element* payable = findInGroups(canPay)) return payable;
    if (Element* forPolygons = findIf(elements, isForPolygons)) return forPolygons;
    return findInGroups([](const Element*) { return true; });
}

DrawOffer chooseDraws(const GachaModel& gacha) {
    DrawOffer offer;
    const auto& elements = gacha.getElements();
    if (elements.empty()) return offer;
    Element* last = elements.back();
    if (elements.size() == 1) return {last, nullptr};
    for (int count = 1; count <= kMostUnits && !offer.right; ++count) {
        // A single one of its number needs no reason.
        Element* element = gacha.getElementsOfCount(count).size() == 1 ? gacha.getElementOfCount(count)
                                                                       : chooseDraw(gacha, count);
        (offer.left ? offer.right : offer.left) = element;
    }
    // Larger draws than those only stand beside a smaller one.
    if (!offer.left) return {last, nullptr};
    if (!offer.right && last->getDrawCount() != offer.left->getDrawCount()) offer.right = last;
    return offer;
}

#include "Classes/View/Unit/NewUnitLayout.h"

#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <iterator>
#include <string>

using Drelm::Framework::UI::UILayer;

namespace {

constexpr const char* kRarest = "View/Gacha_Anime_ChouGekiRare02.ccbi";

const char* layoutOf(EggColor color) {
    switch (color) {
        case EggColor::White:
        case EggColor::Material:
        case EggColor::None:
        case EggColor::Unique:
            return "View/Gacha_Anime_Get.ccbi";
        case EggColor::Silver:
            return "View/Gacha_Anime_RareGet.ccbi";
        case EggColor::Gold:
            return "View/Gacha_Anime_GekiRare.ccbi";
        case EggColor::Diamond:
            return kRarest;
        default:
            return "View/Gacha_Anime_ChouGekiRare.ccbi";
    }
}

// Name, element, stars and a sentence; not every layout has them.
void showWhoItIs(UILayer* layout, UnitModel& unit) {
    static constexpr const char* kMarks[] = {"fire", "wood", "aqua", "elec"};
    const auto fill = [&](const char* label, const std::string& text) {
        if (layout->getOptionalComponent(label)) layout->setText(label, text);
    };
    fill("name", unit.getName());
    fill("copyright", unit.getFlavorText());
    fill("tap", Quorvane::Localized::textOf("EmbeddedCcbi", "TAP_TO_GO_ON"));
    if (Node* anchor = layout->getOptionalComponent("rarity_anchor")) {
        RareStars* stars = RareStars::createForThumbnails(unit.getRarity(), false);
        stars->setAnchorPoint(Vec2(1, 0.5f));
        stars->setScale(2);
        anchor->addChild(stars);
    }
    const auto color = static_cast<std::size_t>(unit.getColor()) - 1;
    if (!layout->getOptionalComponent("mark")) return;
    layout->setShown("mark", color < std::size(kMarks));
    if (color < std::size(kMarks))
        layout->setPicture("mark", std::string("Battle/mark_") + kMarks[color] + ".png");
}

}  // namespace

UILayer* newUnitLayout(UnitModel* unit, const Quorvane::DateTime& oldRulesUntil) {
    constexpr int kOnceRarest = 65;
    constexpr Size kDrawn(720, 1136);
    if (!unit) return nullptr;
    const bool isOld = unit->getCost() == kOnceRarest && Quorvane::DateTime::now(true) < oldRulesUntil;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isOld ? kRarest : layoutOf(unit->getEggColor()));
    if (!layout) return nullptr;
    if (layout->getOptionalComponent("bgi_GachaAnime_Rare")) layout->setShown("bgi_GachaAnime_Rare", false);
    if (auto* picture = layout->GetUIComponent<engine::Sprite>("unit")) unit->applyImage(picture, false);
    showWhoItIs(layout, *unit);
    const Size window = engine::Director::getInstance()->getWinSize();
    const float growth = std::max({1.0f, window.width / kDrawn.width, window.height / kDrawn.height});
    if (Node* background = layout->GetUIComponent("background"))
        background->setScale(background->getScale() * growth);
    return layout;
}

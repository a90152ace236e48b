// What stands on the player's card.
#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

using Quorvane::Number;
using Quorvane::String;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ProfileView", key);
}

std::string count(int number, const char* key) {
    return String::format(Number::separate(number), text(key));
}

std::string share(int number, int of, const char* key) {
    return String::format(Number::separate(number), Number::separate(of), text(key));
}

const char* plateOf(UnitColor color) {
    switch (color) {
        case UnitColor::Red:
            return "bgi_profile_unitname_00.png";
        case UnitColor::Green:
            return "bgi_profile_unitname_02.png";
        case UnitColor::Blue:
            return "bgi_profile_unitname_01.png";
        case UnitColor::Yellow:
            return "bgi_profile_unitname_03.png";
        default:
            return nullptr;  // the layout's own
    }
}

}  // namespace

void ProfileView::fillTexts(UILayer* shown) {
    const PlayerModel* player = My::player();
    shown->setText("tit_name", player->getName());
    shown->setText("lab_CustomTitle", player->getCustomTitle());
    shown->setText("rank", String::format(Number::toString(player->getRank()), text("RANK")));
    shown->setText("id",
                   String::format(Formatter::formatFriendCode(player->getFriendCode()), text("FRIEND_CODE")));
    shown->setText("tit_word", keeper->getComment());
    UILayer* ranking = shown->GetChildLayer("RankerTitle");
    ranking->setText("title", player->getRankingTitle());
    if (!player->getRankingTitleImage().empty())
        ranking->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
    ranking->setVisible(!player->getRankingTitle().empty());
}

void ProfileView::fillRecords(UILayer* shown) {
    shown->setText("tit_bug", count(keeper->getBugmaxUnitsCount(), "BUG_MAX"));
    shown->setText("tit_catalog",
                   share(keeper->getCalalogUnitCount(), UnitModel::getUnitsCountInDictionary(), "CATALOG"));
    shown->setText("tit_damage", count(keeper->getMaxDamage(), "MAX_DAMAGE"));
    shown->setText("tit_login", count(keeper->getLoginCount(), "LOGIN_DAYS"));
    shown->setText("tit_friend", share(keeper->getFriendCount(), keeper->getMaxFriendCount(), "FRIENDS"));
    shown->setText("tit_story",
                   share(keeper->getClearStoryCount(), keeper->getAllStoryCount(), "STORY_PROGRESS"));
}

// ---- The units that the player lends ----

void ProfileView::updateHelperThumbnails() {
    for (int slot = 0; slot < kSlots; ++slot) {
        const auto color = static_cast<UnitColor>(slot);
        const auto& lent = My::player()->getHelperUnitSeqs();
        const auto found = lent.find(color);
        UnitModel* unit =
            found == lent.end() || found->second <= 0 ? nullptr : UnitModel::createFromSeq(found->second);
        Thumbnail* thumbnail = helpers[slot];
        if (unit)
            thumbnail->set(ThumbnailViewModel::create(unit));
        else
            thumbnail->clear();
        card->GetUIComponent("tit_empty_" + std::to_string(slot + 1))->setVisible(!unit);
        thumbnail->setTarget([this, color](auto*) { openHelpers(color); },
                             [unit = RefPtr<UnitModel>(unit)](auto*) {
                                 if (unit) DefaultTransition::pushTo(UnitDetailView::create(unit), true);
                             });
    }
}

// ---- The favourite ----

void ProfileView::loadFavoriteUnit() {
    if (keeper->getFavoriteUnitID() < 1) return;
    UnitModel* unit = UnitModel::createFromId(keeper->getFavoriteUnitID());
    if (unit && keeper->getFavoriteSkinID() >= 1)
        unit->setCurrentSkin(UnitSkinModel::createFromId(keeper->getFavoriteSkinID(), 0));
    keeper->setFavoriteUnit(unit);
}

UnitModel* ProfileView::shownUnit() const {
    if (UnitModel* favorite = keeper->getFavoriteUnit()) return favorite;
    ThumbnailViewModel* lent = helpers[0]->getViewModel();
    return lent ? lent->getUnit() : nullptr;
}

void ProfileView::updateFavoriteUnit() {
    showUnit(card);
}

void ProfileView::showUnit(UILayer* shown) {
    constexpr float kNameWidth = 360, kStarGap = -4;
    constexpr const char* kClipper = "CLIPPER";
    UnitModel* unit = shownUnit();
    Node *window = shown->GetUIComponent("Unit_View"), *stars = shown->GetUIComponent("rarity_anchor");
    window->removeChildByName(kClipper);
    stars->removeAllChildren();
    shown->setText("tit_unitname", unit ? unit->getName() : "");
    if (!unit) return;

    const Node* anchor = shown->GetUIComponent("UnitImageAnchor");
    auto* clipper = engine::ClippingRectangleNode::create(Rect(Vec2(), window->getContentSize()));
    engine::Sprite* picture = unit->getSprite(false);
    picture->setAnchorPoint(anchor->getAnchorPoint());
    picture->setPosition(anchor->getPosition());
    clipper->addChild(picture);
    window->addChild(clipper, 0, kClipper);

    ViewHelper::unitLabelShorten(shown->GetUIComponent<engine::Label>("tit_unitname"), kNameWidth);
    stars->addChild(RareStars::create(unit->getRarity(), unit->isEXAwake(), unit->getRarity(), kStarGap));
    const char* plate = plateOf(unit->getColor());
    auto* background = shown->GetUIComponent<engine::NineSlice>("bgi_profile_unitname");
    auto* frame = plate ? engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(plate) : nullptr;
    if (!frame || !background) return;
    const Rect insets = background->getCapInsets();
    background->setSpriteFrame(frame);
    background->setContentSize(Size(462, 129));
    background->setCapInsets(insets);
}

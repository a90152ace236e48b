#include "Classes/View/Profile/ProfileCard.h"

#include "Classes/Keeper/Profile/ProfileInfo.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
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

using Quorvane::Localized;
using Quorvane::Number;
using Quorvane::String;

namespace {

// From the top, and which record each shows.
constexpr struct {
    const char* node;
    profileRecords::Record record;
} kLines[] = {{"bug", profileRecords::BugmaxUnits},  {"catalog", profileRecords::CatalogUnits},
              {"damage", profileRecords::MaxDamage}, {"login", profileRecords::LoginDays},
              {"friend", profileRecords::Friends},   {"story", profileRecords::StoryProgress}};

const char* plateOf(UnitColor color) {
    switch (color) {
        case UnitColor::Red:
            return "bgi_profile_unitname_00.png";
        case UnitColor::Green:
            return "bgi_profile_unitname_02.png";
        case UnitColor::Yellow:
            return "bgi_profile_unitname_03.png";
        default:
            return "bgi_profile_unitname_01.png";  // blue, and what the layouts begin with
    }
}

}  // namespace

void ProfileCard::showPlayer(UILayer* card, const char* section, const PlayerModel* player,
                             const std::string& comment) {
    const auto text = [section](const char* key) { return Localized::textOf(section, key); };
    card->setText("tit_name", player->getName());
    card->setText("lab_CustomTitle", player->getCustomTitle());
    card->setText("rank", String::format(Number::toString(player->getRank()), text("RANK")));
    card->setText("id",
                  String::format(Formatter::formatFriendCode(player->getFriendCode()), text("FRIEND_CODE")));
    card->setText("tit_word", comment);
    UILayer* ranking = card->GetChildLayer("RankerTitle");
    ranking->setText("title", player->getRankingTitle());
    if (!player->getRankingTitleImage().empty())
        ranking->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
    ranking->setVisible(!player->getRankingTitle().empty());
}

void ProfileCard::showRecords(UILayer* card, const char* section, const ProfileInfo& profile) {
    const auto count = [section](int number, const char* key) {
        return String::format(Number::separate(number), Localized::textOf(section, key));
    };
    const auto share = [section](int number, int of, const char* key) {
        return String::format(Number::separate(number), Number::separate(of),
                              Localized::textOf(section, key));
    };
    card->setText("tit_bug", count(profile.getBugmaxUnitsCount(), "BUG_MAX"));
    card->setText("tit_catalog",
                  share(profile.getCalalogUnitCount(), UnitModel::getUnitsCountInDictionary(), "CATALOG"));
    card->setText("tit_damage", count(profile.getMaxDamage(), "MAX_DAMAGE"));
    card->setText("tit_login", count(profile.getLoginCount(), "LOGIN_DAYS"));
    card->setText("tit_friend", share(profile.getFriendCount(), profile.getMaxFriendCount(), "FRIENDS"));
    card->setText("tit_story",
                  share(profile.getClearStoryCount(), profile.getAllStoryCount(), "STORY_PROGRESS"));
}

void ProfileCard::showLines(UILayer* card, const std::function<bool(profileRecords::Record)>& isShown) {
    constexpr float kLineHeight = 48;
    Vec2 place = card->GetUIComponent(kLines[0].node)->getPosition();
    bool hasLine = false;
    for (const auto& line : kLines) {
        Node* node = card->GetUIComponent(line.node);
        node->setVisible(isShown(line.record));
        if (!node->isVisible()) continue;
        hasLine = true;
        node->setPosition(place);
        place.y -= kLineHeight;
    }
    card->playTimeline(hasLine ? "record_on" : "record_off");
    card->GetUIComponent("profile_cover")->setVisible(hasLine);
}

// ---- Units ----

Thumbnail* ProfileCard::helper(UILayer* card, UnitColor color) {
    return card->GetUIComponent<Thumbnail>("unitThumb_" + std::to_string(static_cast<int>(color) + 1));
}

void ProfileCard::showHelper(UILayer* card, UnitColor color, UnitModel* unit) {
    if (unit) {
        auto* model = ThumbnailViewModel::create(unit);
        model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
        model->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
        helper(card, color)->set(model);
    } else {
        helper(card, color)->clear();
    }
    card->setShown("tit_empty_" + std::to_string(static_cast<int>(color) + 1), !unit);
}

void ProfileCard::loadFavoriteUnit(ProfileInfo& profile) {
    UnitModel* unit =
        profile.getFavoriteUnitID() > 0 ? UnitModel::createFromId(profile.getFavoriteUnitID()) : nullptr;
    if (unit && profile.getFavoriteSkinID() > 0)
        unit->setCurrentSkin(UnitSkinModel::createFromId(profile.getFavoriteSkinID(), 0));
    profile.setFavoriteUnit(unit);
}

void ProfileCard::showUnit(UILayer* card, UnitModel* unit) {
    constexpr float kNameWidth = 360, kStarGap = -4;
    constexpr const char* kClipper = "CLIPPER";
    Node *window = card->GetUIComponent("Unit_View"), *stars = card->GetUIComponent("rarity_anchor");
    window->removeChildByName(kClipper);
    stars->removeAllChildren();
    card->setText("tit_unitname", unit ? unit->getName() : "");
    if (!unit) return;

    const Node* anchor = card->GetUIComponent("UnitImageAnchor");
    auto* clipper = engine::ClippingRectangleNode::create(Rect(Vec2(), window->getContentSize()));
    engine::Sprite* picture = unit->getSprite(false);
    picture->setAnchorPoint(anchor->getAnchorPoint());
    picture->setPosition(anchor->getPosition());
    clipper->addChild(picture);
    window->addChild(clipper, 0, kClipper);

    ViewHelper::unitLabelShorten(card->GetUIComponent<engine::Label>("tit_unitname"), kNameWidth);
    stars->addChild(RareStars::create(unit->getRarity(), unit->isEXAwake(), unit->getRarity(), kStarGap));
    auto* background = card->GetUIComponent<engine::NineSlice>("bgi_profile_unitname");
    if (!background) return;
    background->setContentSize(Size(462, 129));
    exchangeFrame(background, plateOf(unit->getColor()));
}

#include "Classes/View/Result/RentalDialog.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Quorvane::DateTime;

namespace {

std::string textOf(const std::string& key) {
    return Quorvane::Localized::textOf("BattleResultSummaryView", key);
}

std::string keyOf(RentalPromotionType type) {
    return type == RentalPromotionType::Gacha   ? "RENTAL_DIALOG_GACHA"
           : type == RentalPromotionType::Quest ? "RENTAL_DIALOG_QUEST"
                                                : "RENTAL_DIALOG_ITEM_STORE";
}

// The offer's own banner, else the unit.
Node* makePicture(const FriendModel* helper) {
    std::string banner;
    if (helper->getRentalPromotionType() == RentalPromotionType::Quest) {
        if (auto* event = EventAreaModel::create(helper->getRentalPromotionId()))
            banner = event->getImageFilename();
    }
    if (helper->getRentalPromotionType() == RentalPromotionType::Gacha) {
        if (const GachaModel* gacha = My::gachaOf(helper->getRentalPromotionId()))
            banner = gacha->getBanner().empty() ? gacha->getSmallBanner() : gacha->getBanner();
    }
    if (banner.empty()) return helper->getHelper()->getSprite(false);
    return Quorvane::QuorSprite::create(ImageStore::getImage(banner));
}

// The words above the picture, which may come later.
Node* makeContent(const std::string& message, Node* picture) {
    constexpr float kLeastWidth = 520, kMargin = 20, kLateSide = 340;
    auto* label = Quorvane::LabelFactory::create(message, 24, Size(kLeastWidth, 0), engine::HAlign::center,
                                                 engine::VAlign::top);
    label->setColor(engine::Color3B(65, 66, 88));
    const Size text = label->getContentSize();
    Size drawn = picture->getContentSize() * picture->getScale();
    if (auto* coming = dynamic_cast<Quorvane::QuorSprite*>(picture); coming && drawn.height <= 0) {
        coming->setMostSide(kLateSide);
        drawn = Size(kLateSide, kLateSide);
    }
    Node* content = Node::create();
    content->setContentSize(
        Size(std::max({kLeastWidth, drawn.width, text.width}), text.height + drawn.height + 4 * kMargin));
    const Vec2 top(content->getContentSize().width / 2, content->getContentSize().height - kMargin);
    for (Node* node : {static_cast<Node*>(label), picture}) node->setAnchorPoint(Vec2(0.5f, 1));
    label->setPosition(top);
    picture->setPosition(top - Vec2(0, text.height + 2 * kMargin));
    content->addChild(label);
    content->addChild(picture);
    return content;
}

void open(RentalPromotionType type, int id) {
    const DateTime now = DateTime::now(true);
    if (type == RentalPromotionType::Gacha) {
        GachaModel* gacha = My::gachaOf(id);
        if (gacha && gacha->getStartDate() <= now && now <= gacha->getEndDate())
            return DefaultTransition::transitTo(gacha);
    } else if (type == RentalPromotionType::Quest) {
        AreaModel* quest = AreaModel::create(id);
        if (quest && quest->getStart() <= now && now < quest->getEnd())
            return DefaultTransition::transitTo(quest, nullptr);
    } else {
        for (ItemStoreModel* store : My::stores()) {
            if (store->getId() == id && store->getStartDateTime() <= now && now <= store->getEndDateTime())
                return void(DefaultTransition::pushTo(ItemStoreView::create(store), true));
        }
    }
    const char* gone = type == RentalPromotionType::Gacha   ? "NO_GACHA_EXISTS"
                       : type == RentalPromotionType::Quest ? "NO_QUEST_EXISTS"
                                                            : "NO_ITEM_STORE_EXISTS";
    DialogLayer::showOKDialog(textOf(gone), nullptr);
}

}  // namespace

void showRentalPromotionDialog(const engine::Vector<FriendModel*>& helpers) {
    const FriendModel* helper = helpers.empty() ? nullptr : helpers.front();
    if (!helper || helper->getType() != HelperType::Rental || !helper->getHelper() ||
        helper->getRentalEndDate() < DateTime::now(true))
        return;
    const RentalPromotionType type = helper->getRentalPromotionType();
    const std::string key = keyOf(type), message = helper->getRentalPromotionMessage();
    auto* dialog = DialogLayer::showDialog(
        "", DialogLayer::DialogType::CancelOK, textOf(key), textOf("RENTAL_DIALOG_CLOSE"), "",
        [type, id = helper->getRentalPromotionId()](auto*, DialogLayer::ButtonID button) {
            if (button == DialogLayer::OK) open(type, id);
        });
    if (dialog)
        dialog->setContent(
            makeContent(message.empty() ? textOf(key + "_TITLE") : message, makePicture(helper)));
}

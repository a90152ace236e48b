#include "Classes/View/Gacha/LinkGachaView.h"

#include "Classes/Keeper/Gacha/LinkGachaKeeper.h"
#include "Classes/View/Gacha/ConfirmView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/base/Make.h"

GachaView::LinkGachaView::~LinkGachaView() = default;

GachaView::LinkGachaView* GachaView::LinkGachaView::create(GachaView* view, LinkGachaKeeper* keeper) {
    return engine::make<LinkGachaView>(view, keeper);
}

bool GachaView::LinkGachaView::init(GachaView* view, LinkGachaKeeper* server) {
    if (!open(view, "View/Gacha_LinkTop.ccbi")) return false;
    keeper = server;
    badge = BalloonBadge::create();
    if (Node* place = contentsLayer->GetUIComponent("BadgeAnchor")) place->addChild(badge);
    updateContents();
    return true;
}

void GachaView::LinkGachaView::onEnter() {
    IGachaContentsView::onEnter();
    updateBadge();
}

void GachaView::LinkGachaView::updateBadge() {
    const GachaModel::Element* one = gacha().getElementOfCount(1);
    const int count = one && one->getCost() > 0 ? My::player()->getLink() / one->getCost() : 0;
    badge->showCount(count);
    badge->setVisible(count > 0);
}

void GachaView::LinkGachaView::updateContents() {
    clearDrawButtons({"ButtonSetNode"});
    GachaModel::Element* first = gacha().getFirstElement();
    UILayer* button = first ? addDrawButton("ButtonSetNode", first, "View/GachaDrawBtn_Link.ccbi") : nullptr;
    if (button) {
        button->setText("DrawWord", captionOf(first));  // how many is asked afterwards
        button->setText("lbl_own", std::to_string(My::player()->getLink()));
    }
    const auto& featured = gacha().getRecommendUnits();
    showTitle(!featured.empty());
    fitBanners();
    showUnits(featured);
}

// As wide as their place, however large the server's picture is.
void GachaView::LinkGachaView::fitBanners() {
    constexpr float kWidth = 580;
    for (const char* name : {"banner1", "banner2"}) {
        if (auto* banner = contentsLayer->GetUIComponent<Quorvane::QuorSprite>(name))
            banner->showInWidth(ImageStore::getImage(gacha().getBanner()), kWidth);
    }
}

void GachaView::LinkGachaView::drawTapped(GachaModel::Element* element) {
    DefaultTransition::pushTo(ConfirmView::create(gachaView, keeper, element), true);
}

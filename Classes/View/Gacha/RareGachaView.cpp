#include "Classes/View/Gacha/RareGachaView.h"

#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Gacha/ConfirmView.h"
#include "Classes/View/Gacha/DrawChoice.h"
#include "Classes/View/Gacha/FormationBonusDetailDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Panel/PurseBar.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <map>

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using engine::whileAlive;
using Element = GachaModel::Element;

GachaView::RareGachaView::~RareGachaView() = default;

GachaView::RareGachaView* GachaView::RareGachaView::create(GachaView* view, RareGachaKeeper* keeper) {
    if (TutorialRareGachaKeeper::isDue() && My::player()->getTutorialProgress() == TutorialStep::Named)
        return engine::make<TutorialRareGachaView>(view, keeper);
    return engine::make<RareGachaView>(view, keeper);
}

bool GachaView::RareGachaView::init(GachaView* view, RareGachaKeeper* server) {
    if (!open(view, "View/Gacha_RareTop.ccbi")) return false;
    keeper = server;
    for (const char* name : {"btn_formation_bonus1", "btn_formation_bonus2"}) {
        contentsLayer->whenTapped(
            name, [view] { FormationBonusDetailDialogLayer::showDialog(view->getModel(), view); });
    }
    contentsLayer->whenTapped("btn_pickup_gacha", [view] { view->askToLeave(); });

    purse = engine::make<PurseBar>();
    if (!purse) return false;
    addChild(purse, 10);
    updateContents();
    return true;
}

void GachaView::RareGachaView::updateContents() {
    clearDrawButtons({"btn_Center", "btn_Single_Left", "btn_Plural_Right"});
    const DrawOffer offer = chooseDraws(gacha());
    if (offer.right) {
        addBeside("btn_Single_Left", offer.left);
        addBeside("btn_Plural_Right", offer.right);
    } else if (offer.left) {
        addInTheMiddle(offer.left);
    }
    updatePurse();
    showMarks();
}

// ---- Buttons ----

void GachaView::RareGachaView::addBeside(const char* place, Element* element) {
    const bool isOne = element->getDrawCount() == 1;
    if (element->getLimitType() != Element::LimitType::None)
        addDrawButton(
            place, element,
            isOne ? "View/GachaLimitDrawBtn_Single_Left.ccbi" : "View/GachaLimitDrawBtn_Plural_Right.ccbi");
    else
        addDrawButton(place, element,
                      isOne ? "View/GachaDrawBtn_Single_Left.ccbi" : "View/GachaDrawBtn_Plural_Right.ccbi");
}

void GachaView::RareGachaView::addInTheMiddle(Element* element) {
    const bool isOne = element->getDrawCount() == 1;
    const char* file =
        isOne ? "View/GachaDrawBtn_Single_Center.ccbi" : "View/GachaDrawBtn_Plural_Center.ccbi";
    if (element->getType() == GachaType::Ticket)
        file = isOne ? "View/GachaDrawBtn_Ticket.ccbi" : "View/GachaDrawBtn_Ticket_Plural.ccbi";
    else if (element->getLimitType() != Element::LimitType::None)
        file =
            isOne ? "View/GachaLimitDrawBtn_Single_Center.ccbi" : "View/GachaLimitDrawBtn_Plural_Center.ccbi";
    addDrawButton("btn_Center", element, file);
}

void GachaView::RareGachaView::drawTapped(Element* element) {
    DefaultTransition::pushTo(ConfirmView::create(gachaView, keeper, element), true);
}

// ---- What surrounds them ----

void GachaView::RareGachaView::showMarks() {
    const Element* first = gacha().getFirstElement();
    const bool isRare = first && first->getType() == GachaType::Rare;
    for (const char* name : {"Title_Rare1", "Title_Rare2"}) contentsLayer->setShown(name, isRare);
    for (const char* name : {"Title_Ticket1", "Title_Ticket2"}) contentsLayer->setShown(name, !isRare);

    const bool hasBonus = gacha().isFormationBonus();
    const auto &featured = gacha().getRecommendUnits(), &chosen = gacha().getPickupUnits();
    showTitle(!featured.empty() || !chosen.empty());
    for (const char* name : {"formation_bonus_detail1", "formation_bonus_detail2"})
        contentsLayer->setShown(name, hasBonus);
    contentsLayer->setShown("btn_formation_bonus1", hasBonus && featured.empty());
    contentsLayer->setShown("btn_formation_bonus2", hasBonus && !featured.empty());
    const bool canChoose = gachaView->hasOpenChoice() && !chosen.empty();
    for (const char* name : {"gacha_pickup_setting", "btn_pickup_gacha"})
        contentsLayer->setShown(name, canChoose);
    showUnits(chosen.empty() ? featured : chosen);
}

void GachaView::RareGachaView::updatePurse() {
    std::map<std::string, StoreCurrency> tickets;  // by code
    for (const Element* element : gacha().getElements()) {
        const std::string& code = element->getItemCode();
        if (element->getDrawResourceType() != Element::DrawResourceType::Item || tickets.count(code))
            continue;
        const ItemModel* held = My::itemOf(code);
        const ItemModel* item = held ? held : ItemModel::createFromCode(code, true);
        if (item)
            tickets[code] = {item->getName(), ImageStore::getImage(item->getImageFilename()),
                             held ? held->getCount() : 0};
    }
    purse->setVisible(!tickets.empty());
    std::vector<StoreCurrency> currencies;
    for (const auto& entry : tickets) currencies.push_back(entry.second);
    purse->show(currencies);
}

// ---- The first egg ----

// Also when the player is back because the draw was refused: then the buttons have been made anew, and pop
// in.
void GachaView::TutorialRareGachaView::onEnter() {
    constexpr float kPopIn = 0.4f;
    RareGachaView::onEnter();
    auto point = [this] {
        if (!lastDrawButton) return;
        if (lastDrawButton->getOptionalComponent("LimitMessage"))
            lastDrawButton->setShown("LimitMessage", false);
        GuidedTap::button(gachaView, lastDrawButton, "btn_Gacha_Draw");
    };
    runAction(Sequence::create(DelayTime::create(kPopIn),
                               CallFunc::create([this, point, touches = TouchInterceptor::hold(this)] {
                                   Quorvane::HierarchicalScene::whenStill(gachaView, whileAlive(this, point));
                               })));
}

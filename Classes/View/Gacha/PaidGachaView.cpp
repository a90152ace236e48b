#include "Classes/View/Gacha/PaidGachaView.h"

#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Gacha/ConfirmView.h"
#include "Classes/View/Gacha/DrawChoice.h"
#include "Classes/View/Gacha/NominateGachaView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "platform/engine/base/Make.h"

using Element = GachaModel::Element;

namespace {

constexpr std::size_t kMostButtons = 3;

const char* layoutFor(const Element& element, bool isFull) {
    const bool isOne = element.getDrawCount() == 1;
    if (element.getType() == GachaType::Paid)
        return isFull ? "View/GachaDrawBtn_Paid_small.ccbi" : "View/GachaDrawBtn_Paid.ccbi";
    if (isFull)
        return isOne ? "View/GachaDrawBtn_Paid_single_small.ccbi" : "View/GachaDrawBtn_Paid_multi_small.ccbi";
    if (element.getType() == GachaType::Ticket)
        return isOne ? "View/GachaDrawBtn_Ticket.ccbi" : "View/GachaDrawBtn_Ticket_Plural.ccbi";
    return isOne ? "View/GachaDrawBtn_Single_Left.ccbi" : "View/GachaDrawBtn_Plural_Right.ccbi";
}

}  // namespace

GachaView::PaidGachaView::~PaidGachaView() = default;

GachaView::PaidGachaView* GachaView::PaidGachaView::create(GachaView* view, RareGachaKeeper* keeper,
                                                           PaidGachaKeeper* paidKeeper) {
    return engine::make<PaidGachaView>(view, keeper, paidKeeper);
}

bool GachaView::PaidGachaView::init(GachaView* view, RareGachaKeeper* server, PaidGachaKeeper* paidServer) {
    if (!open(view, "View/Gacha_PaidTop.ccbi")) return false;
    keeper = server;
    paidKeeper = paidServer;
    for (const char* name : {"Title_Ticket1", "Title_Ticket2"}) contentsLayer->setShown(name, false);
    updateContents();
    return true;
}

Vector<Element*> GachaView::PaidGachaView::chooseRow() const {
    Vector<Element*> row;
    for (Element* paid : gacha().getPaidElements()) {
        if (row.size() < kMostButtons) row.pushBack(paid);
    }
    // A single draw only where there is room for a large one beside it.
    for (const auto& [count, most] : {std::pair<int, std::size_t>{1, 1}, {10, 2}}) {
        Element* other = row.size() <= most ? chooseDraw(gacha(), count) : nullptr;
        if (other) row.pushBack(other);
    }
    return row;
}

void GachaView::PaidGachaView::updateContents() {
    constexpr const char* kPlace = "ButtonSetNode";
    clearDrawButtons({kPlace});
    const Vector<Element*> row = chooseRow();
    const Size room = contentsLayer->GetUIComponent(kPlace)->getContentSize();
    const bool isOnlyOne = gacha().getElements().size() + gacha().getPaidElements().size() == 1;
    for (std::size_t i = 0; i < row.size(); ++i) {
        UILayer* button = addDrawButton(kPlace, row[i], layoutFor(*row[i], row.size() >= kMostButtons));
        Node* body = button ? button->GetUIComponent("btn_Gacha_Draw") : nullptr;
        if (!body) continue;
        const float half = body->getContentSize().width / 2;
        float x = room.width / 2;
        if (i == 0 && !isOnlyOne) x = half;
        if (i > 0 && i + 1 == row.size()) x = room.width - half;
        button->setPosition(Vec2(x, room.height / 2));
        const ItemModel* tickets = My::itemOf(row[i]->getItemCode());
        if (tickets && button->getOptionalComponent("lbl_own"))
            button->setText("lbl_own", std::to_string(tickets->getCount()));
    }
    const auto& featured = gacha().getRecommendUnits();
    showTitle(!featured.empty());
    showUnits(featured);
}

void GachaView::PaidGachaView::drawTapped(Element* element) {
    if (gacha().isNominateGacha()) {
        DefaultTransition::pushTo(NominateGachaView::create(&gacha(), nullptr), true);
    } else if (element->getType() == GachaType::Paid) {
        DefaultTransition::pushTo(PaidConfirmView::create(gachaView, paidKeeper, element), true);
    } else {
        DefaultTransition::pushTo(ConfirmView::create(gachaView, keeper, element), true);
    }
}

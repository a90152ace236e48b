/*
 * Asks whether the player wants the draw, sends it, and deals with refusals. onEnter() shows news
 * first, then ask() picks the question by the element's type and price. The questions pass
 * canAsk() before they open, and a yes goes on to the keeper through sendDraw() or draw().
 * `element` is the shared state: it is what the caption, the question and the draw refer to. The
 * subclasses change single steps: the tutorial's question, the fixing of chosen units before a
 * draw, and the question for purchased polygons.
 */
#include "Classes/View/Gacha/ConfirmView.h"

#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gacha/DrawNews.h"
#include "Classes/View/Gacha/DrawTexts.h"
#include "Classes/View/Gacha/PolygonShortageDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;
using Element = GachaModel::Element;
using Quorvane::Localized;
using Quorvane::Number;
using Quorvane::PurchaseModel;

namespace {

std::string text(const char* key) {
    return Localized::textOf("GachaView", key);
}

std::string cancelText() {
    return Localized::textOf("DialogLayer", "BUTTON_CANCEL");
}

// Packs for this very case, the smaller one first; those that are on sale.
PurchaseModel::List helpfulPacks() {
    PurchaseModel::List packs;
    for (const char* size : {"PROMOTION_PACK_LOW_GOOG", "PROMOTION_PACK_HIGH_GOOG"}) {
        const std::string id = Quorvane::MyBase::application()->getConstantAsString(size, "");
        PurchaseModel* pack = PurchaseModel::getCampaignedProduct(id);
        // A pack that is not found or not available is left out. The list may end up empty, and
        // tellShortage() then offers the shop.
        if (pack && pack->isAvailable()) packs.pushBack(pack);
    }
    return packs;
}

// It lies on the screen, not over it: the bars can be used.
DialogLayer* layOpen(DialogLayer* dialog) {
    // Passes null through, so callers can wrap a show function directly.
    if (!dialog) return nullptr;
    dialog->setModal(false);
    dialog->setBackgroundColor(engine::Color4B(0, 0, 0, 0));
    return dialog;
}

}  // namespace

GachaView::ConfirmView* GachaView::ConfirmView::create(GachaView* view, GachaKeeper* keeper,
                                                       Element* element) {
    // The tutorial takes precedence over the kind of gacha.
    if (TutorialRareGachaKeeper::isDue()) return engine::make<TutorialConfirmView>(view, keeper, element);
    GachaModel* gacha = keeper->getModel();
    // Needed only while units are chosen but not yet fixed. Once they are fixed, or if none are
    // chosen, the ordinary screen does.
    if (gacha->isPickupSelectGacha() && !gacha->isPickupFixed() && !gacha->getPickupUnits().empty())
        return engine::make<PickupSelectGachaConfirmView>(view, keeper, element);
    return engine::make<ConfirmView>(view, keeper, element);
}

bool GachaView::ConfirmView::init(GachaView* view, GachaKeeper* server, Element* wanted) {
    if (!ViewBase::init()) return false;
    gachaView = view;
    keeper = server;
    element = wanted;
    // From here on the keeper's answers come to this screen.
    keeper->setDelegate(this);
    return true;
}

void GachaView::ConfirmView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Gacha, "GACHA", captionOf(element)}.show();
    // exchange() sets the flag and returns its old value. The first entry gets false and goes on;
    // another entry while the news is still up gets true and stops, so the news does not open
    // twice. The flag falls when the news is done, so a later return to this screen tells and asks
    // again.
    if (std::exchange(isTellingNews, true)) return;
    showDrawNewsThen(this, [this] {
        isTellingNews = false;
        ask();
    });
}

void GachaView::ConfirmView::nodeActivated(bool) {
    playMusicOf(*keeper->getModel());
}

void GachaView::ConfirmView::goBack() {
    DefaultTransition::popToPrevious(true);
}

// ---- The question ----

void GachaView::ConfirmView::ask() {
    using Resource = Element::DrawResourceType;
    // The type is looked at before the price, so a link draw gets its own question whatever
    // resource it names.
    if (element->getType() == GachaType::Link) return drawLink();
    if (element->getType() == GachaType::Ticket || element->getDrawResourceType() == Resource::Item)
        return drawTicket();
    if (element->getDrawResourceType() == Resource::Polygon) return drawRare();
    // No question fits the resource, so the screen closes.
    goBack();
}

bool GachaView::ConfirmView::canAsk() {
    constexpr int kTooPoor = 3000;
    // The question can come up several times on one screen, so whatever the last round left goes
    // first.
    removeAllChildren();
    // Zero means that the draw may go ahead; any other value is the reason against it.
    const int refusal = keeper->canDraw(element);
    if (refusal == 0) return true;
    if (refusal == kTooPoor) {
        tellShortage();
    } else {
        // The player may have made room there and then.
        showFailure(refusal, whileAlive(this, [this, refusal] {
                        // If the same refusal still holds once the message is closed, the screen
                        // is left. If it has changed or gone, ask() starts over, and canAsk()
                        // judges the new state.
                        keeper->canDraw(element) == refusal ? goBack() : ask();
                    }));
    }
    return false;
}

// Polygons are there to be bought.
void GachaView::ConfirmView::tellShortage() {
    using Resource = Element::DrawResourceType;
    const Resource resource = element->getDrawResourceType();
    // For any other resource, such as an item, there is only a message to confirm, and then the
    // way back.
    if (resource != Resource::Polygon && resource != Resource::PurchasePolygon) {
        layOpen(DialogLayer::showOKDialog(
            shortageText(*element), [](auto*, auto) { goBack(); }, this));
        return;
    }
    // Packs are offered only for a shortage of ordinary polygons; purchased ones go straight to
    // the shop offer.
    if (const auto packs = helpfulPacks(); resource == Resource::Polygon && !packs.empty()) {
        PolygonShortageDialog::show(shortageText(*element), this, packs);
        return;
    }
    auto answered = [](auto*, DialogLayer::ButtonID button) {
        // The function captures nothing, so goBack() has to stay static.
        if (button != DialogLayer::Button1) return goBack();
        DefaultTransition::transitTo(TransitViews::Shop, DefaultTransition::kInPlace);
    };
    layOpen(DialogLayer::showOneButtonDialog(shortageText(*element), text("RARE_GACHA_BUY_POLYGONS"),
                                             answered, this));
}

void GachaView::ConfirmView::askTwoWays(const std::string& message, const std::string& yes) {
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        // Only the first button draws; any other answer leaves the screen.
        button == DialogLayer::Button1 ? sendDraw() : goBack();
    };
    layOpen(DialogLayer::showTwoButtonDialog(message, yes, cancelText(), whileAlive(this, answered), this));
}

void GachaView::ConfirmView::drawRare() {
    if (!canAsk()) return;
    // The end date picks the legal notice: one text for a gacha without an end, another that has
    // the date put into it.
    const Quorvane::DateTime& end = keeper->getModel()->getEndDate();
    askTwoWays(Number::format(element->getCost(), element->getDrawCount(), text("RARE_GACHA_CONFIRM")) +
                   limitText(*element) +
                   (end.isUnlimited() ? text("LEGAL_NOTICE_1") : end.toDisplayString(text("LEGAL_NOTICE_2"))),
               text("RARE_GACHA_DRAW"));
}

void GachaView::ConfirmView::drawTicket() {
    if (!canAsk()) return;
    const DrawPrice price = priceOf(*element);
    // The name is passed twice, as first and fourth value. The order has to fit the placeholders
    // of the text.
    const std::string message = Quorvane::String::format(
        price.name, std::to_string(price.cost), std::to_string(element->getDrawCount()), price.name,
        std::to_string(price.held), text("TICKET_GACHA_CONFIRM"));
    askTwoWays(message + limitText(*element), text("RARE_GACHA_DRAW"));
}

// ---- Links: one unit, or as many at once as they pay for ----

Element* GachaView::ConfirmView::largestLinkDraw() const {
    constexpr int kMost = 10;
    const int cost = element->getCost();
    // Starts from what the player can pay, at most 10, and goes down to 2. With 1500 links at a
    // cost of 200 it tries 7, 6 and so on; with 5000 it starts at 10, not 25. A cost of zero gives
    // 0 and so avoids the division. A count of 1 is not tried, since the element itself is the
    // single draw.
    for (int count = cost > 0 ? std::min(kMost, My::player()->getLink() / cost) : 0; count > 1; --count) {
        if (Element* several = keeper->getModel()->getElementOfCount(count)) return several;
    }
    return nullptr;
}

void GachaView::ConfirmView::drawLink() {
    if (!canAsk()) return;
    const int cost = element->getCost();
    // One line of the price list: 3 units at a cost of 200 give 3 and 600.
    auto line = [cost](int count) {
        return Quorvane::String::format(std::to_string(count), Number::separate(count * cost),
                                        text("LINK_GACHA_COST")) +
               "\n";
    };
    // Held strongly because the answer below uses it after this function has returned.
    const RefPtr<Element> several = largestLinkDraw();
    const std::string message =
        Quorvane::String::format(Number::separate(My::player()->getLink()), text("LINK_GACHA_OWN")) + "\n" +
        line(1) + (several ? line(several->getDrawCount()) : "") + "\n" +
        Quorvane::String::format(Number::separate(cost), text("LINK_GACHA_MESSAGE"));
    const std::string one = Number::format(1, text("LINK_GACHA_DRAW"));
    // No larger draw can be had, so two buttons are enough.
    if (!several) return askTwoWays(message, one);
    auto answered = [this, several](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) return sendDraw();
        // The larger draw goes to draw() itself, as sendDraw() would send `element`.
        button == DialogLayer::Button2 ? draw(several) : goBack();
    };
    auto* dialog = layOpen(DialogLayer::showThreeButtonDialog(
        message, one, Number::format(several->getDrawCount(), text("LINK_GACHA_DRAW")), cancelText(),
        whileAlive(this, answered), this));
    if (dialog) dialog->setButtonType(1, ButtonType::Decide);
}

// ---- The draw ----

void GachaView::ConfirmView::sendDraw() {
    draw(element);
}

void GachaView::ConfirmView::draw(Element* wanted) {
    // Stays until successDraw() or failDraw() lets it go.
    loading = LoadingLayer::hold(this);
    keeper->draw(wanted);
}

void GachaView::ConfirmView::failDraw(int code) {
    loading = nullptr;
    // Two checks, as the message may close late: whileAlive() covers a view that is gone,
    // isRunning() one that exists but is no longer on the screen.
    showFailure(code, whileAlive(this, [this] {
                    if (isRunning()) goBack();  // no link has led elsewhere
                }));
}

// ---- The first egg ----

void GachaView::TutorialConfirmView::drawRare() {
    if (!canAsk()) return;
    // The function owns the hold on touches, so they stay caught until the question is answered.
    // The hold is dropped before the draw is sent, and any answer counts as a yes.
    auto answered = [this, touches = TouchInterceptor::hold(this)](auto*, auto) mutable {
        touches = nullptr;
        sendDraw();
    };
    auto* dialog = DialogLayer::showOneButtonDialog(
        Number::format(element->getCost(), element->getDrawCount(), text("RARE_GACHA_CONFIRM")) +
            limitText(*element),
        text("RARE_GACHA_DRAW"), whileAlive(this, answered), this);
    // Without a dialog nobody could answer, so the draw goes out at once.
    if (!dialog) return sendDraw();
    // Sets the dialog's priority one lower than the interceptor's, so that its button still gets
    // the touches caught everywhere else.
    layOpen(dialog)->setFixedPriority(TouchInterceptor::getPriority() - 1);
    // Leaves the draw as the only way on from this question.
    dialog->setBackKeyEnabled(false);
}

// ---- Chosen units ----

void GachaView::PickupSelectGachaConfirmView::sendDraw() {
    GachaModel* gacha = keeper->getModel();
    // The units may have been fixed by an earlier try whose draw then failed. They are not sent a
    // second time.
    if (gacha->isPickupFixed()) return ConfirmView::sendDraw();
    loading = LoadingLayer::hold(this);
    // The draw itself waits for the answer: a success sends it, a failure is handled like a failed
    // draw.
    keeper->setPickupSelectUnits(gacha->getPickupUnits(), element);
}

void GachaView::PickupSelectGachaConfirmView::successSetPickupSelectUnits() {
    // Names the base version on purpose. Its own sendDraw() would send the units again if the
    // model did not yet count them as fixed.
    ConfirmView::sendDraw();
}

void GachaView::PickupSelectGachaConfirmView::failSetPickupSelectUnits(int code) {
    failDraw(code);
}

// ---- Purchased polygons ----

GachaView::PaidConfirmView* GachaView::PaidConfirmView::create(GachaView* view, PaidGachaKeeper* keeper,
                                                               Element* element) {
    return engine::make<PaidConfirmView>(view, keeper, element);
}

void GachaView::PaidConfirmView::drawPaidRare() {
    if (!canAsk()) return;
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        // Though the dialog has one button, it can report other answers, and these lead back.
        button == DialogLayer::Button1 ? sendDraw() : goBack();
    };
    layOpen(DialogLayer::showOneButtonDialog(
        Number::format(element->getCost(), element->getDrawCount(), My::player()->getPolygonPurchased(),
                       text("PAID_GACHA_CONFIRM")) +
            limitText(*element),
        text("RARE_GACHA_DRAW"), whileAlive(this, answered), this));
}

#include "Classes/View/Gacha/NominateGachaView.h"

#include "Classes/Keeper/Gacha/LinkGachaKeeper.h"
#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gacha/AfterDraw.h"
#include "Classes/View/Gacha/DrawTexts.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::Number;

namespace {

GachaKeeper* keeperFor(GachaModel* gacha, const GachaModel::Element& element) {
    if (element.getType() == GachaType::Link) return LinkGachaKeeper::create(gacha);
    if (element.getType() == GachaType::Paid) return PaidGachaKeeper::create(gacha);
    return RareGachaKeeper::create(gacha);
}

}  // namespace

NominateGachaView* NominateGachaView::create(GachaModel* gacha, std::function<void()>) {
    return engine::make<NominateGachaView>(gacha);
}

bool NominateGachaView::init(GachaModel* model) {
    element = model->getFirstElement();
    if (!element || !SelectGachaView::init(model, keeperFor(model, *element), model->getNominateCount()))
        return false;
    keeper->inquireNominateList();
    return true;
}

void NominateGachaView::showButtons() {
    if (auto* buttons = grid->showButtons("View/Gacha_Select_Recommend.ccbi"))
        buttons->whenTapped("recommend", engine::whileAlive(this, [this] { recommend(); }));
}

void NominateGachaView::recommend() {
    if (isOver()) return;
    chosen = keeper->getRecommendList();
    confirm(Number::format(gacha->getNominateCount(), text("DIALOG_CAPTION_RECOMMEND")));
}

std::string NominateGachaView::lastWords() const {
    const DrawPrice price = priceOf(*element);
    auto amount = [&](long long value) {
        return element->getDrawResourceType() == GachaModel::Element::DrawResourceType::Item
                   ? Quorvane::String::format(std::to_string(value), text("DIALOG_COST_TICKET"))
                   : Number::format(static_cast<int>(value), text("DIALOG_COST_OTHER"));
    };
    return Quorvane::String::format(price.name, amount(price.cost), price.name, amount(price.held),
                                    text("DIALOG_CONFIRM"));
}

// ---- The draw ----

void NominateGachaView::decided() {
    constexpr int kTooPoor = 3000;
    const int refusal = keeper->canDraw(element);
    if (refusal == 0) {
        loading = LoadingLayer::hold(this);
        return keeper->setNominateUnits(chosen, element);
    }
    startAnew();
    if (refusal == kTooPoor)
        DialogLayer::showOKDialog(shortageText(*element), nullptr);
    else
        showFailure(refusal);
}

void NominateGachaView::successSetNominateUnits() {
    keeper->draw(element);
}

void NominateGachaView::successDraw() {
    Quorvane::HierarchicalScene::whenStill(this, [this] {
        loading = nullptr;
        leadFromDrawToList(keeper, nullptr);
    });
}

void NominateGachaView::failDraw(int code) {
    loading = nullptr;
    startAnew();
    showFailure(code);
}

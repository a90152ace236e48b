#include "Classes/View/Battle/AutomaticallyLoopPreparation.h"

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;

std::vector<AutomaticallyLoopCalculator::UseItemInfo> AutomaticallyLoopCalculator::calcNeedsHeal(
    int missing) {
    std::vector<UseItemInfo> uses;
    for (const auto& [code, isAllowed] :
         {std::pair("energy_drink50", AutoPlayModel::loadUsingEnrgyDrink50()),
          std::pair("energy_drink100", AutoPlayModel::loadUsingEnrgyDrink100())}) {
        const ItemModel* drink = My::itemOf(code);
        if (!isAllowed || !drink || drink->getCount() < 1 || drink->getAbilityCount() < 1 || missing <= 0)
            continue;
        const int energy = drink->getAbilityCount(), needed = (missing + energy - 1) / energy;
        const int count = static_cast<int>(std::min<long long>(needed, drink->getCount()));
        missing -= energy * count;
        uses.push_back({code, count});
    }
    return missing > 0 ? std::vector<UseItemInfo>() : uses;
}

AutomaticallyLoopPreparation* AutomaticallyLoopPreparation::create(HelperListKeeper* keeper) {
    return engine::make<AutomaticallyLoopPreparation>(keeper);
}

bool AutomaticallyLoopPreparation::init(HelperListKeeper* keeper) {
    helpers = keeper;
    helpers->init();
    helpers->setDelegate(this);
    return true;
}

void AutomaticallyLoopPreparation::execute(std::function<void()> whenOver) {
    over = std::move(whenOver);
    loading = LoadingLayer::hold(engine::Director::getInstance()->getRunningScene());
    helpers->requestHelperCandidates();
}

// ---- Who helps ----

void AutomaticallyLoopPreparation::helperCandidatesUpdated() {
    chooseHelper();
    m_needsHeal ? heal() : requestToSoloScan();
}

// The player's own helper stands first.
void AutomaticallyLoopPreparation::chooseHelper() {
    battle()->setPlayMode(BattleInformationModel::PlayMode::Solo);
    if (battle()->getArea()->isThreeMembers()) return helpers->select(nullptr);
    if (FriendModel* lent = helperOf(*battle()->getStage())) return helpers->select(lent);
    const Vector<FriendModel*>& candidates = helpers->helperCandidates;
    if (candidates.empty()) return;
    if (candidates.size() == 1)
        Quorvane::CrashlyticsWrapper::setCustomKey("オート周回", "助っ人がいません。");
    const bool isOther = !AutoPlayModel::loadHelperMyselfFix() && candidates.size() > 1;
    FriendModel* helper = candidates[isOther ? 1 : 0];
    helpers->select(helper->selectColorForHelper(battle()->getSelectedColorForHelper()));
}

// ---- Energy ----

void AutomaticallyLoopPreparation::heal() {
    shop = ShopKeeper::create();
    shop->setDelegate(this);
    drinks = AutomaticallyLoopCalculator::calcNeedsHeal(battle()->getStage()->getCost() -
                                                        My::player()->getEnergy());
    if (!drinks.empty()) return useNextDrink();
    AutoPlayModel::loadUsingPolygon() ? shop->charge() : requestToSoloScan();
}

void AutomaticallyLoopPreparation::useNextDrink() {
    const AutomaticallyLoopCalculator::UseItemInfo drink = drinks.front();
    drinks.erase(drinks.begin());
    shop->chargeByItemMultiple(drink.code, drink.count);
}

void AutomaticallyLoopPreparation::chargeSucceeded() {
    drinks.empty() ? requestToSoloScan() : useNextDrink();
}

// ---- The battle ----

void AutomaticallyLoopPreparation::requestToSoloScan() {
    picker = TeamPickerKeeper::create(battle());
    picker->setDelegate(this);
    picker->init();
    picker->requestSoloPrepare();
}

void AutomaticallyLoopPreparation::successPrepare() {
    if (Quorvane::MyBase::application()->isResourceUpdateRequired())
        return tell(Localized::textOf("TeamPickerView", "WARNING_UPDATE_RESOURCE_REQUIRED"));
    picker->select(My::currentTeam());
    picker->requestSoloStart();
}

void AutomaticallyLoopPreparation::approvedBattle() {
    const bool isEntered = BattleMediator::gotoBattle(battle()) != nullptr;
    if (!isEntered) return backToMainScene();
    if (const auto done = std::exchange(over, nullptr)) done();
}

// ---- Nothing comes of it ----

void AutomaticallyLoopPreparation::battleAborted(int code) {
    if (!picker->isStartOpen()) return fail(code);
    loading = nullptr;
    const RefPtr<AutomaticallyLoopPreparation> self = this;
    askToStartAgain(
        [self] {
            self->loading = LoadingLayer::hold(engine::Director::getInstance()->getRunningScene());
            self->picker->requestSoloStart();
        },
        [self] { self->stop(); });
}

void AutomaticallyLoopPreparation::fail(int code) {
    tell(Localized::textOf(code));
}

void AutomaticallyLoopPreparation::tell(const std::string& reason) {
    loading = nullptr;
    DialogLayer::showOKDialog(
        reason, [self = RefPtr<AutomaticallyLoopPreparation>(this)](auto*, auto) { self->stop(); });
}

void AutomaticallyLoopPreparation::stop() {
    Battle::AutoPlayLayer::getInstance()->stopAutoPlay();
    backToMainScene();
}

void AutomaticallyLoopPreparation::backToMainScene() {
    const RefPtr<AutomaticallyLoopPreparation> alive = this;
    AutoPlayModel::resetAutomaticallyLoop();
    DefaultTransition::popToPrevious(true);
    if (const auto done = std::exchange(over, nullptr)) done();
}

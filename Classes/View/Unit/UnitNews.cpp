#include "Classes/View/Unit/UnitNews.h"

#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/BugMaxAnimationView.h"
#include "Classes/View/Unit/Weapon/WeaponExchangeResultDialogLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/WhileAlive.h"

#include <memory>
#include <utility>

using engine::whileAlive;
using Quorvane::HierarchicalScene;
using Quorvane::MyBase;

namespace {

constexpr const char* kGrownUnits = "EVENT_ENHANCED_UNIT_BUGMAX";
constexpr const char* kMoreBugs = "EVENT_BUGMAX_UNITS_COUNT_UPDATE";

Vector<UnitModel*> takeGrownUnits() {
    Vector<UnitModel*> units;
    const Value records = MyBase::application()->getPendingEventItem(kGrownUnits);
    for (const Value& record : records.asVector()) {
        const ValueMap& fields = record.asMap();
        const auto seq = fields.find("seq"), before = fields.find("bugMaxed");
        UnitModel* unit = seq == fields.end() ? nullptr : UnitModel::createFromSeq(seq->second.asInt());
        if (!unit) continue;  // sold meanwhile
        unit->setBugMaxed(before != fields.end() && before->second.asBool());
        units.pushBack(unit);
    }
    MyBase::application()->consumePendingEvents(kGrownUnits);
    return units;
}

constexpr int kAhead = -400;  // of what else the screen has raised

// What is to be told beside the pending news.
struct News {
    Exchange exchange;
    std::string section;
    std::function<void()> done;
    bool isLoop = false;
};
using Step = std::function<void()>;

void tellEffects(Node* screen, const Step& next, const Step& leaveOutTheRest) {
    const int before = MyBase::application()->getPendingEventItem(kMoreBugs).asInt();
    const int now = My::player()->getBugmaxUnitsCount();
    MyBase::application()->consumePendingEvents(kMoreBugs);
    const auto tell = whileAlive(screen, [before, now, screen, next, leaveOutTheRest] {
        auto* dialog = BugMaxEffectNoticeDialogLayer::showDialog(
            BugmaxEffectModel::getNewGetEffects(before, now), leaveOutTheRest, next, screen);
        if (!dialog) return next();
        dialog->setFixedPriority(kAhead);
    });
    Node* announcement = BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView::create(tell);
    if (!announcement || !DefaultTransition::pushTo(announcement, true)) next();
}

// Each is shown once. Whatever can't be shown counts as closed.
void tellNext(Node* screen, const std::shared_ptr<News>& news) {
    const Step next = whileAlive(screen, [screen, news] {
        HierarchicalScene::whenStill(screen, [screen, news] { tellNext(screen, news); });
    });
    if (MyBase::application()->hasPendingEvents(kGrownUnits)) {
        const Vector<UnitModel*> units = takeGrownUnits();
        if (!units.empty() &&
            DefaultTransition::pushTo(BugMaxAnimationView::create(units, next, news->isLoop), true))
            return;
    }
    if (!news->isLoop && MyBase::application()->hasPendingEvents(kMoreBugs)) {
        return tellEffects(screen, next, [news, next] {
            news->exchange = {};
            next();
        });
    }
    const auto closed = [next](auto*, auto) { next(); };
    const Vector<UnitModel*> units = std::move(news->exchange.units);
    const Vector<ItemModel*> items = std::move(news->exchange.items);
    if (!units.empty() || !items.empty()) {
        if (auto* dialog = WeaponExchangeResultDialogLayer::showDialog(units, items, closed, screen))
            return dialog->setFixedPriority(kAhead);
    }
    if (std::exchange(news->exchange.endedAutoEnhance, false)) {
        const std::string text = Quorvane::Localized::textOf(news->section, "AUTO_ENHANCE_CANCEL");
        if (auto* dialog = DialogLayer::showOKDialog(text, closed, screen))
            return dialog->setFixedPriority(kAhead);
    }
    news->done();
}

void begin(Node* screen, News&& told) {
    auto news = std::make_shared<News>(std::move(told));
    HierarchicalScene::whenStill(screen, [screen, news] { tellNext(screen, news); });
}

}  // namespace

bool hasUnitNews() {
    const Quorvane::ApplicationModel* application = MyBase::application();
    return application->hasPendingEvents(kGrownUnits) || application->hasPendingEvents(kMoreBugs);
}

void showUnitNewsThen(Node* screen, std::function<void()> done, bool isLoop) {
    begin(screen, {{}, "", std::move(done), isLoop});
}

void showUnitNewsThen(Node* screen, Exchange& exchange, const char* section, std::function<void()> done) {
    begin(screen, {std::exchange(exchange, {}), section, std::move(done)});
}

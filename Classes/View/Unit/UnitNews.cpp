#include "Classes/View/Unit/UnitNews.h"

#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/BugMaxAnimationView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/WhileAlive.h"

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

void tellEffects(const std::function<void()>& next) {
    const int before = MyBase::application()->getPendingEventItem(kMoreBugs).asInt();
    const int now = My::player()->getBugmaxUnitsCount();
    MyBase::application()->consumePendingEvents(kMoreBugs);
    auto tell = [before, now, next] {
        constexpr int kAhead = -400;
        auto* dialog = BugMaxEffectNoticeDialogLayer::showDialog(
            BugmaxEffectModel::getNewGetEffects(before, now), next, next);
        if (!dialog) return next();
        dialog->setFixedPriority(kAhead);
    };
    Node* announcement = BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView::create(tell);
    if (!announcement || !DefaultTransition::pushTo(announcement, true)) next();
}

void tellNext(Node* screen, const std::function<void()>& done) {
    auto next = whileAlive(screen, [screen, done] { showUnitNewsThen(screen, done); });
    if (MyBase::application()->hasPendingEvents(kGrownUnits)) {
        const Vector<UnitModel*> units = takeGrownUnits();
        if (!units.empty() && DefaultTransition::pushTo(BugMaxAnimationView::create(units, next, false), true))
            return;
    }
    if (MyBase::application()->hasPendingEvents(kMoreBugs)) return tellEffects(next);
    done();
}

}  // namespace

bool hasUnitNews() {
    const Quorvane::ApplicationModel* application = MyBase::application();
    return application->hasPendingEvents(kGrownUnits) || application->hasPendingEvents(kMoreBugs);
}

void showUnitNewsThen(Node* screen, std::function<void()> done) {
    HierarchicalScene::whenStill(screen, [screen, done = std::move(done)] { tellNext(screen, done); });
}

/*
 * Lets the player choose options and then forms a corps by them on a copy, off the screen's own
 * data. The copy is filled before the work starts and written back to the corps after it ends, so
 * readers of the corps never meet a half-formed one. The screen's view id names both its saved
 * filters and the computation.
 */
#include "Classes/View/TotalWar/Form/TotalWarForming.h"

#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

namespace {

// -1 stands for any number: team 2 with union -1 takes every unit of team 2, and team -1 with
// union 3 takes unit 3 of each team.
bool isWithin(const TotalWarFormingScope& scope, const TotalWarTeamModel* team,
              const TotalWarUnionUnitModel* unit) {
    return (scope.teamNo == -1 || scope.teamNo == team->teamNo) &&
           (scope.unionNo == -1 || scope.unionNo == unit->unionNo);
}

// Whoever is formed anew as a whole also gets the usual share of the folder's strength.
void form(TotalWarCorpsModel& corps, const TotalWarFormingScope& scope,
          const TotalWarFilterOptions& options) {
    for (TotalWarTeamModel* team : corps.getTeams()) {
        for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
            // When a single place is to be filled the weights stay as they are.
            if (scope.slot == TotalWarUnionSlotType::ALL && isWithin(scope, team, unit))
                unit->initAssignWeight();
        }
    }
    corps.autoCorpsForm(options, scope.teamNo, scope.unionNo, scope.slot);
}

}  // namespace

DialogLayer* showTotalWarForming(Quorvane::ViewBase* screen, TotalWarAutoFormDialogType type,
                                 const TotalWarFormingScope& scope, std::function<void()> formed) {
    const std::string name = screen->getViewId();
    // The corps is held by a RefPtr, since the dialog and the work may outlast the caller's
    // pointer.
    auto decided = [name, scope, corps = RefPtr<TotalWarCorpsModel>(scope.corps),
                    formed = engine::whileAlive(screen, std::move(formed))](TotalWarFilterOptions* chosen) {
        // Screens read the corps meanwhile: a link may lead to others.
        RefPtr<TotalWarCorpsModel> draft = TotalWarCorpsModel::create();
        draft->copyFrom(*corps);
        // The options are copied, because the pointer is good only during this call and the work
        // runs later.
        auto work = [draft, scope, options = TotalWarFilterOptions(chosen)] { form(*draft, scope, options); };
        auto then = [draft, corps, formed,
                     loading =
                         LoadingLayer::hold(engine::Director::getInstance()->getRunningScene())]() mutable {
            // The result goes into the same object, so those who hold the corps see it without a
            // new pointer.
            corps->copyFrom(*draft);
            TotalWarCorpsListModel::m_existsChange[corps->corpsNo] = true;
            // Lets go of the overlay before the screen is refreshed; the lambda is mutable for
            // this.
            loading = nullptr;
            formed();
        };
        Quorvane::computeThen(name + "::autoForm", std::move(work), std::move(then));
    };
    return TotalWarCorpsAutoFormDialog::showDialog(type, TotalWarFilterInfo::load("FILTER_INFO_" + name),
                                                   decided, nullptr, screen);
}

/*
 * Collects the marked corps of the given list into one request and passes the outcome to the
 * delegate, leaving the marks as they are.
 */
#include "Classes/Keeper/TotalWar/TotalWarCorpsFormKeeper.h"

#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "platform/engine/base/Make.h"

TotalWarCorpsFormKeeper* TotalWarCorpsFormKeeper::create(Delegate* delegate) {
    auto* keeper = engine::make<TotalWarCorpsFormKeeper>();
    keeper->delegate = delegate;
    return keeper;
}

void TotalWarCorpsFormKeeper::requestCorpsFormSave(TotalWarCorpsListModel* list) {
    auto done = [this](const Fields&) {
        if (delegate) delegate->successCorpsFormSave();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failCorpsFormSave(code);
    };
    engine::ValueVector changed;
    for (TotalWarCorpsModel* corps : list->getCorps()) {
        // The marks go by corps number, not by place in the list. If none is set, the request
        // still goes out, with an empty list.
        if (TotalWarCorpsListModel::m_existsChange[corps->corpsNo])
            changed.emplace_back(TotalWarCorpsListModel::describeCorps(*corps));
    }
    ask("totalwar/save_corps", {{"corps", changed}}, done, failed);
}

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using engine::whileAlive;

namespace {

constexpr engine::Color4B kVeil(255, 255, 255, 204);

std::string text(const char* key) {
    return Quorvane::Localized::textOf("HelperListView", key);
}

}  // namespace

void TutorialHelperListView::helperCandidatesUpdated() {
    HelperListView::helperCandidatesUpdated();
    auto next = whileAlive(this, [this] { lead(); });
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor) {
        Quorvane::HierarchicalScene::whenStill(this, next);
    } else {
        TutorialDialogLayer::showDialog(text("TUTORIAL_SELF_HELPER"), next, kVeil);
    }
}

// To the player's own helper; without one, to the first that there is.
void TutorialHelperListView::lead() {
    auto isHelper = [](FriendModel* row) { return !dynamic_cast<Separator*>(row); };
    auto found =
        std::find_if(rows.begin(), rows.end(), [&](FriendModel* row) { return isHelper(row) && isOwn(row); });
    if (found == rows.end()) found = std::find_if(rows.begin(), rows.end(), isHelper);
    if (found != rows.end()) GuidedTap::row(this, tableView, found - rows.begin());
}

// Nobody may get stuck in a lesson: it asks again.
void TutorialHelperListView::failRetrieveHelperCandidates(int code) {
    loading = nullptr;
    showFailure(code, whileAlive(this, [this] { keeper->requestHelperCandidates(); }));
}

void TutorialLockQuestHelperListView::helperCandidatesUpdated() {
    HelperListView::helperCandidatesUpdated();
    TutorialDialogLayer::showDialog(text("TUTORIAL_LOCK_QUEST"),
                                    whileAlive(this, [this] { GuidedTap::list(this, tableView); }), kVeil);
}

void TutorialLockQuestHelperListView::tableCellTouched(engine::TableView* table,
                                                       engine::TableViewCell* cell) {
    FriendModel* candidate = rows[static_cast<std::size_t>(cell->getIndex())];
    if (dynamic_cast<Separator*>(candidate) || isOwn(candidate)) return;
    GuidedTap::end();
    HelperListView::tableCellTouched(table, cell);
}

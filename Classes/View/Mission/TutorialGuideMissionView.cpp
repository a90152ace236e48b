#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionDetailDialog.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

// Its only way on is the start.
class TutorialGuideMissionView::TutorialGuideMissionDetailDialog : public MissionView::MissionDetailDialog {
public:
    static void showDialog(MissionKeeper* keeper, MissionModel* mission) {
        auto* dialog = engine::make<TutorialGuideMissionDetailDialog>(keeper, mission, kVeil);
        if (!dialog) return;
        dialog->setCloseButtonVisible(false);
        dialog->showButtons();
        dialog->show();
    }
    void onEnter() override {
        constexpr float kGrown = 0.5f;
        MissionDetailDialog::onEnter();
        scheduleOnce([this](float) { GuidedTap::button(this, layout, "btnCenter1"); }, kGrown, "lead");
    }
    void challenge(bool) override { MissionDetailDialog::challenge(true); }
};

void TutorialGuideMissionView::successInquireMissions() {
    GuideMissionView::successInquireMissions();
    Quorvane::HierarchicalScene::whenStill(this, [this] {
        const bool isOpen = !rows.empty() && selectedLevel == 1 && rows[0]->isActive();
        isLeading = isOpen && GuidedTap::row(this, list, 0);
    });
}

void TutorialGuideMissionView::tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) {
    if (!std::exchange(isLeading, false)) return GuideMissionView::tableCellTouched(table, cell);
    choose(rows[static_cast<std::size_t>(cell->getIndex())]);
    TutorialGuideMissionDetailDialog::showDialog(keeper, currentMission);
}

#include "Classes/View/Traversal/BoardDialogs.h"

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

#include <utility>

namespace {

constexpr engine::Color4B kGrey(0, 0, 0, 100);  // the board stays in sight

}  // namespace

void payBoardAgain(int code, int energy, const std::function<void()>& again) {
    constexpr int kRefused = 2901;  // by the server
    if (code != TraversalKeeper::kEnergyMissing && code != kRefused) return showFailure(code);
    const bool isCertain = !hasEnergyItem();  // the other way fills it
    showEnergyRecovery(nullptr, [isCertain, energy, again] {
        if (isCertain || My::player()->getEnergy() >= energy) again();
    });
}

TraversalRewardDialog* TraversalRewardDialog::show(Node* screen, int lines,
                                                   const Vector<GiftItemModel*>& gifts,
                                                   std::function<void()> closed) {
    auto* dialog = engine::make<TraversalRewardDialog>(lines, gifts, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool TraversalRewardDialog::init(int lines, const Vector<GiftItemModel*>& gifts,
                                 std::function<void()> function) {
    shownColor = kGrey;
    if (!open("View/Traversal_Gift_Dialog.ccbi")) return false;
    closed = std::move(function);
    layout->setText("line_Label", std::to_string(lines));
    if (auto* note = layout->getOptionalComponent<engine::Label>("attention")) {
        note->setColor(engine::Color3B::white);
        note->setTextColor(engine::Color4B(50, 50, 73, 255));
        Quorvane::LabelFactory::enableOutline(note, engine::Color4B::white, 4);
        note->setAdditionalKerning(-6);
    }
    layout->whenTapped("btn_close", [this] { leave(closed); });
    placeRewards(layout->GetUIComponent("scrollViewAnchor"), gifts);
    return true;
}

TraversalOpenDialog* TraversalOpenDialog::show(Node* screen, const std::string& text,
                                               std::function<void()> closed) {
    auto* dialog = engine::make<TraversalOpenDialog>(text, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool TraversalOpenDialog::init(const std::string& text, std::function<void()> function) {
    shownColor = kGrey;
    if (!open("View/Traversal_Open_Dialog.ccbi")) return false;
    closed = std::move(function);
    layout->setText("title", text);
    layout->whenTapped("btn_close", [this] { leave(closed); });
    return true;
}

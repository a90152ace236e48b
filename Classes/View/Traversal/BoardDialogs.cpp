#include "Classes/View/Traversal/BoardDialogs.h"

#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <utility>

LineRewardDialog* LineRewardDialog::show(Node* screen, int lines, const Vector<GiftItemModel*>& gifts,
                                         std::function<void()> closed) {
    auto* dialog = engine::make<LineRewardDialog>(lines, gifts, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool LineRewardDialog::init(int lines, const Vector<GiftItemModel*>& gifts, std::function<void()> function) {
    if (!open("View/Traversal_Gift_Dialog.ccbi")) return false;
    closed = std::move(function);
    layout->setText("line_Label", std::to_string(lines));
    layout->whenTapped("btn_close", [this] { leave(closed); });
    placeRewards(layout->GetUIComponent("scrollViewAnchor"), gifts);
    return true;
}

BoardOpenDialog* BoardOpenDialog::show(Node* screen, const std::string& text, std::function<void()> closed) {
    auto* dialog = engine::make<BoardOpenDialog>(text, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool BoardOpenDialog::init(const std::string& text, std::function<void()> function) {
    if (!open("View/Traversal_Open_Dialog.ccbi")) return false;
    closed = std::move(function);
    layout->setText("title", text);
    layout->whenTapped("btn_close", [this] { leave(closed); });
    return true;
}

#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/models/Gift/GiftItemModel.h"

#include <string>

// A board or a cell was refused. If for want of energy, the player can get some, and it is tried again.
void payBoardAgain(int code, int energy, const std::function<void()>& again);

// What so many lines have brought.
class TraversalRewardDialog : public LayoutDialog {
public:
    static TraversalRewardDialog* show(Node* screen, int lines, const Vector<GiftItemModel*>& gifts,
                                       std::function<void()> closed);
    bool init(int lines, const Vector<GiftItemModel*>& gifts, std::function<void()> closed);

private:
    void backPressed() override { leave(closed); }
    std::function<void()> closed;
};

// The next board is open.
class TraversalOpenDialog : public LayoutDialog {
public:
    static TraversalOpenDialog* show(Node* screen, const std::string& text, std::function<void()> closed);
    bool init(const std::string& text, std::function<void()> closed);

private:
    void backPressed() override { leave(closed); }
    std::function<void()> closed;
};

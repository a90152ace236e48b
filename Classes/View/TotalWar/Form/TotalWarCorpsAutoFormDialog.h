#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/TotalWar/TotalWarFilterInfo.h"

#include <functional>

class TotalWarFormingColumn;

// Which of the four screens asks; each has its own "leave who is there".
enum class TotalWarAutoFormDialogType { Corps, Teams, Union, Slot };

// Asks how the game shall fill places of a corps by itself.
class TotalWarCorpsAutoFormDialog : public DialogLayer {
public:
    // The options live through the call only. Nothing is called unless the player confirms.
    using Decided = std::function<void(TotalWarFilterOptions*)>;

    // With its screen, the owner, the dialog leaves.
    static TotalWarCorpsAutoFormDialog* showDialog(TotalWarAutoFormDialogType type,
                                                   const TotalWarFilterInfo& info, const Decided& decided,
                                                   Node* parent = nullptr, Node* owner = nullptr);
    bool init(TotalWarAutoFormDialogType type, const TotalWarFilterInfo& info, const Decided& decided);
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void showCheck();
    void confirm(const Decided& decided);

    Drelm::Framework::UI::UILayer* board = nullptr;
    TotalWarFormingColumn* column = nullptr;
    TotalWarFilterOptions options;
    const char* checkKey = "";
};

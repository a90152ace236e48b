#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Result/BattleResultSummaryView.h"

// The dialogs of a battle's result. Each calls `closed` once; with `autoClose` it closes by itself. They
// lie on the result, `parent`, and leave and come back with it: it goes on while a link is on its way.

// What lay at the end of the stage.
class BattleResultSummaryView::TreasureDialog {
public:
    static DialogLayer* showDialog(BattleInformationModel* battle, const DialogLayer::Callback& closed,
                                   Node* parent, bool autoClose);
};

// What the gauges of an event have brought.
class BattleResultSummaryView::DefragRewardDialog {
public:
    static DialogLayer* showDialog(BattleInformationModel* battle, const DialogLayer::Callback& closed,
                                   Node* parent, bool autoClose);
};

// What the clear has opened.
class BattleResultSummaryView::UnlockFunctionDialog {
public:
    static DialogLayer* showDialog(const std::vector<std::string>& functions, const std::string& description,
                                   const std::function<void()>& closed, Node* parent, bool autoClose);
};

// A weapon of a kind that the player never had.
class BattleResultSummaryView::WeaponNewGetDialog {
public:
    static DialogLayer* show(WeaponModel* weapon, const std::function<void()>& closed, Node* parent,
                             bool autoClose);
};

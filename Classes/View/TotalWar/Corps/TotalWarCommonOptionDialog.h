#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

// What the player can do with a corps, a team, a union unit or one of its places.
enum class TotalWarOptionType {
    Form,  // automatically; for a place: choose who stands there
    Copy,
    Empty,  // for a place: its unit leaves
    EnemyInfo
};

enum class TotalWarOptionDialogType { CorpsForm, TeamForm, UnionUnit, UnitSelect };

// Two or three pictures to choose from. The callback hears of a choice once the dialog has closed, and of
// nothing when the player closes it without one.
class TotalWarCommonOptionDialog : public LayoutDialog {
public:
    using Callback = std::function<void(TotalWarOptionType)>;

    // Null without the layout.
    static TotalWarCommonOptionDialog* showCorpsFormDialog(Callback callback);  // Copy, Empty
    static TotalWarCommonOptionDialog* showTeamFormDialog(Callback callback);   // Form, Empty
    static TotalWarCommonOptionDialog* showUnionUnitDialog(Callback callback);  // Form, Empty
    // Form, Empty; with an enemy to read about before them: EnemyInfo.
    static TotalWarCommonOptionDialog* showUnitSelectDialog(bool hasEnemyInfo, Callback callback);
    // Whoever chose Empty is asked first.
    static void confirmEmpty(std::function<void()> agreed);

    bool init(TotalWarOptionDialogType type, const Callback& callback, bool hasEnemyInfo);
};

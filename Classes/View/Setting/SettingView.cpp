/*
 * Fills the settings menu with its rows, each pairing a text key and an icon with what a tap
 * starts. All rows but one use ask, which opens a dialog of the type given; the custom title row
 * opens a view instead.
 */
#include "Classes/View/Setting/SettingView.h"

#include "Classes/View/Profile/SelectCustomTitleView.h"
#include "Classes/View/Setting/AudioSettingDialogLayer.h"
#include "Classes/View/Setting/AutoFavoriteSettingDialogLayer.h"
#include "Classes/View/Setting/MultiSettingDialogLayer.h"
#include "Classes/View/Setting/NotificationPopupSettingDialogLayer.h"
#include "Classes/View/Setting/PushSettingDialogLayer.h"
#include "Classes/View/Setting/RecommendQuestSettingDialogLayer.h"
#include "Classes/View/Setting/ReduceEffectDialogLayer.h"
#include "Classes/View/Setting/RenameDialogLayer.h"
#include "Classes/View/Setting/SwitchResolutionDialogLayer.h"

namespace {

// Each use makes a plain function without arguments for one dialog type, so it can be passed as a
// row's action. The pointer that showDialog returns isn't needed.
template <class Dialog>
void ask() {
    // White at 204 of 255, thus 80 percent opaque.
    Dialog::showDialog({255, 255, 255, 204});
}

}  // namespace

void SettingView::addRows() {
    add("NAME", "06_Unit/ico_OptionName.png", ask<RenameDialogLayer>);
    add("CUSTOMTITLE", "06_Unit/ico_titleselect.png", opening(SelectCustomTitleView::create));
    add("RESOLUTION", "06_Unit/ico_unit_displayquality.png", ask<SwitchResolutionDialogLayer>);
    add("AUTO_FAVORITE", "06_Unit/ico_favorite.png", ask<AutoFavoriteSettingDialogLayer>);
    add("SOUND", "06_Unit/ico_OptionSound.png", ask<AudioSettingDialogLayer>);
    add("PUSH", "06_Unit/ico_OptionPush.png", ask<PushSettingDialogLayer>);
    add("EFFECT", "00_common/ico_EffectSwitch.png", ask<ReduceEffectDialogLayer>);
    add("POPUP", "06_Unit/icon_MenuMissionpop.png", ask<NotificationPopupSettingDialogLayer>);
    add("MULTI", "06_Unit/ico_multi.png", ask<MultiSettingDialogLayer>);
    add("ONETAP", "06_Unit/ico_Menu_1tap.png", ask<RecommendQuestSettingDialogLayer>);
}

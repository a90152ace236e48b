/*
 * Fills the main menu with its rows, in the order of the calls to `add`. A row either opens a
 * screen, which is made at the tap, or runs an action such as a dialog, a web page or the return
 * to the title. Two rows depend on conditions that are read once, while the list is being built.
 */
#include "Classes/View/Menu/MenuView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Menu/ExtraMenuView.h"
#include "Classes/View/Menu/ItemListView.h"
#include "Classes/View/Menu/JukeBoxView.h"
#include "Classes/View/Menu/ReturnToTitle.h"
#include "Classes/View/Menu/SupportPages.h"
#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Setting/SerialCodeDialogLayer.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Setting/TakeoverView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Menu/JukeBoxModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"

void MenuView::addRows() {
    add("HELP", "06_Unit/ico_MenuHelp.png", showHelpPages);
    add("PROFILE", "06_Unit/ico_profile.png", opening(ProfileView::create));
    add("ITEM_LIST", "06_Unit/ico_ItemList.png", opening(ItemListView::create));
    // A change of this setting doesn't touch a menu that already exists: the row comes or goes
    // with the next `MenuView` that is made.
    if (Quorvane::MyBase::application()->isPromotionEnabled()) {
        add("SERIAL_CODE", "06_Unit/ico_MenuCode.png", [] {
            SerialCodeDialogLayer::showDialog({255, 255, 255, 204});
        });
    }
    add("SETTING", "06_Unit/ico_MenuOption.png", opening(SettingView::create));
    if (JukeBoxModel::isActivated())
        add("JUKEBOX", "03_mypage/jukebox/ico_jukebox.png", opening(JukeBoxView::create));
    add("WIKI", "03_mypage/link/ico_community.png",
        [] { Quorvane::TaskWrapper::runTaskWithUrl(Quorvane::BuildSettings::communityLink); });
    add("TAKEOVER", "06_Unit/ico_MenuMove.png", opening(TakeoverView::create));
    add("OTHER", "06_Unit/ico_MenuOther.png", opening(ExtraMenuView::create));
    add("SELECT_LANGUAGE", "00_common/ico_Language.png",
        [this] { DialogLayer::showOKDialog(text("SELECT_LANGUAGE_DETAIL_DESCRIPTION"), nullptr); });
    add("GOTO_TITLE", "06_Unit/ico_TitleBack.png", [this] {
        // Held in a member rather than a local, so that the loading layer outlasts this handler
        // while the title fades in.
        loading = LoadingLayer::hold(this);
        returnToTitle();
    });
}

// The title's buttons: notices, help, language, and the ways to begin again.
#include "Classes/Keeper/Title/LocalData.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/SelectorDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Menu/SupportPages.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/kits/support/SupportDesk.h"

using engine::SettingsStore;
using Quorvane::AccountModel;
using Quorvane::BrowserWrapper;
using Quorvane::Localized;
using Quorvane::MyBase;
using Quorvane::SQLiteManager;

namespace {

// resetPlay() carries these three settings over its deletion of the store; restoreData() writes
// the first two anew when only the downloads are to be fetched again.
constexpr char kResolutionOffer[] = "DISPLAY_HIGH_RESOLUTION_SELECT_DIALOG";
constexpr char kHighResolution[] = "APPLY_HIGH_RESOLUTION_FOR_DEFAULT";
constexpr char kHighResolutionDate[] = "HIGH_RESOLUTION_LAST_MODIFIED";

std::string text(const char* key) {
    return Localized::textOf("TitleView", key);
}

}  // namespace

// Finds the action by the name of the touched component. The first two names are handled apart
// because they don't call a method of this class; the rest go through the table, and a name that
// isn't in it does nothing.
void TitleView::OnTouchEnded(Touch*, Node* node) {
    // Those that other entries of a menu may have opened close first.
    static const struct {
        const char* name;
        bool closesDialogs;
        // May be null, for a button that does no more than close the open dialogs.
        void (TitleView::*act)();
    } kButtons[] = {
        {"support", false, &TitleView::openSupport},
        {"menu", false, &TitleView::askForTransfer},
        {"takeover_new", true, &TitleView::takeover},
        {"takeover_old", true, &TitleView::old_takeover},
        {"takeover_icloud", true, nullptr},
        {"play_reset", true, &TitleView::resetPlay},
        {"account_deletion", true, &TitleView::deleteAccount},
        {"restore", false, &TitleView::restoreData},
        {"lang", false, &TitleView::ShowSelectLanguageDialg},
    };
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "info") return DefaultTransition::transitTo(TransitViews::Information);
    if (name == "pimsel")
        return BrowserWrapper::showDefaultBrowser(Quorvane::BuildSettings::collaborationAddress);
    for (const auto& button : kButtons) {
        if (name != button.name) continue;
        MainScene* scene = MainScene::currentScene();
        // Without a current scene there are no modals to close, but the action still runs. For
        // "takeover_new" the dialogs close and then takeover() opens its own; the other order
        // would close the new one too.
        if (button.closesDialogs && scene) scene->closeAllModals();
        if (button.act) (this->*button.act)();
        return;
    }
}

void TitleView::openSupport() {
    const std::string& code = My::player()->getFriendCode();
    // A player who has no friend code yet is not identified, and support opens all the same.
    if (!code.empty()) engine::SupportDesk::setUserIdentifier(code);
    engine::SupportDesk::showFAQs(
        {{"enableContactUs", "after_marking_answer_unhelpful"}, {"hs-custom-metadata", supportMetadata()}});
}

// A new title in the same scene.
void TitleView::beginAgainHere(std::function<void()> done) {
    // The new title is complete before the old one is touched; if it can't be made, the present
    // title simply stays.
    auto* title = engine::make<TitleView>();
    if (!title) return;
    // Must be set before the title is shown, since its onEnter() starts the keeper at once.
    title->titleKeeper->setNeedsBundleDownload(false);
    // The change waits until the scene has come to rest. Until then the captured RefPtr keeps the
    // new title alive, as nothing else here holds it. An empty done is allowed; it is the case for
    // a change of language.
    Quorvane::HierarchicalScene::whenStill(this, [title = RefPtr<TitleView>(title), done] {
        DefaultTransition::replaceTo(title, true, false, false, done);
    });
}

// ---- Language ----

void TitleView::ShowSelectLanguageDialg() {
    // The dialog hands over the label that was picked, not a code. Files of the former language go
    // first, then the choice is applied and stored, and only then does a new title start, so that
    // it reads everything in the new language.
    auto picked = [this](const std::string& language) {
        Quorvane::DownloadedFiles::drop();
        if (My::player()->isTutorialCompleted())
            engine::SpriteFrameCache::getInstance()->removeSpriteFrames();
        // The label itself, such as "English", is the key under which the code is found.
        const std::string code = Localized::textOf("SettingLanguages", language);
        Localized::setCurrentLanguage(code);
        // The current language holds for this run; the stored one is for the next start.
        SettingsStore::setString("CurrentLanguage", code);
        SettingsStore::setBool("AlreadySelectedLanguage", true);
        // Written out before the title is replaced, so the choice doesn't depend on a later save.
        SettingsStore::flush();
        beginAgainHere();
    };
    auto* dialog =
        SelectorDialogLayer::showOkDialog({"English", "한국어"}, engine::whileAlive(this, picked), this);
    if (!dialog) return;
    dialog->setHeaderTitle("Language · 언어");
    dialog->setHeaderVisible(true);
    // At the first start there is no way round it.
    dialog->setBackKeyEnabled(SettingsStore::getBool("AlreadySelectedLanguage", false));
}

// ---- To play from the beginning ----

void TitleView::resetPlay() {
    // Both records must exist; if either is missing there is nothing to reset and the player is
    // told so.
    if (!AccountModel::exists() || !PlayerModel::exists()) {
        DialogLayer::showOKDialog(text("MESSAGE_PLAY_RESET_NOT_EXIT"), nullptr);
        return;
    }
    // Settings of the device are read, the player's data deleted, the settings written back, and
    // then a fresh title starts. Each step relies on the one before it.
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        LoadingLayer::showLoading();
        // Read before the store is emptied. The defaults stand in for keys that were never set, so
        // after the reset all three keys exist.
        const bool isOffered = TemporaryStoreModel::getBoolForKey(kResolutionOffer, true);
        const bool isHigh = TemporaryStoreModel::getBoolForKey(kHighResolution, false);
        const std::string date =
            TemporaryStoreModel::getStringForKey(kHighResolutionDate, "1970-01-01 09:00:00");
        dropPlayerData({SQLiteManager::getCacheDataPath()});
        TemporaryStoreModel::deleteAllButOwed();
        TemporaryStoreModel::setBoolForKey(kResolutionOffer, isOffered);
        TemporaryStoreModel::setBoolForKey(kHighResolution, isHigh);
        TemporaryStoreModel::setStringForKey(kHighResolutionDate, date);
        PlayerModel::deleteFromDB();
        AccountModel::deleteFromDB();
        // Deleting the records doesn't change the objects in memory. Without this the new title
        // would still show the old friend code and take the player for a returning one.
        My::player()->init();
        MyBase::account()->init();
        // The loading layer was shown without a hold in this title, because it has to last through
        // the change of titles; it is taken away here, once the new one is in place.
        beginAgainHere([] {
            Quorvane::LoadingLayerBase::hideLoading();
            DialogLayer::showOKDialog(text("MESSAGE_PLAY_RESET_COMPLETE"), nullptr);
        });
    };
    DialogLayer::showOKCancelDialog(text("MESSAGE_PLAY_RESET"), engine::whileAlive(this, answered));
}

void TitleView::deleteAccount() {
    // The last of two questions. The hold on the loading layer stays in the member until
    // successRequestAccountDeletion() or failRequestAccountDeletion() lets it go.
    auto confirmed = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        loading = LoadingLayer::hold(this);
        titleKeeper->requestAccountDeletion();
    };
    // Wrapped here and captured ready-made, so that the first dialog's answer needs no pointer to
    // this title.
    auto answered = [confirm = engine::whileAlive(this, confirmed)](Quorvane::DialogLayerBase*,
                                                                    DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1)
            DialogLayer::showOKCancelDialog(text("MESSAGE_ACCOUNT_DELETION_CONFIRM"), confirm);
    };
    DialogLayer::showTwoButtonDialog(text("MESSAGE_ACCOUNT_DELETION"), text("CAPTION_ACCOUNT_DELETION_OK"),
                                     text("CAPTION_ACCOUNT_DELETION_CANCEL"), answered);
}

void TitleView::successRequestAccountDeletion() {
    loading = nullptr;
    DialogLayer::showOKDialog(text("MESSAGE_ACCOUNT_DELETION_COMPLETE"), nullptr);
}

void TitleView::failRequestAccountDeletion(int code) {
    // No player on the other side gets a message of its own, since there was nothing to delete;
    // other codes go to the general failure dialog.
    constexpr int kNoPlayer = 9901;
    loading = nullptr;
    if (code != kNoPlayer) return showFailure(code);
    DialogLayer::showOKDialog(text("MESSAGE_ACCOUNT_DELETION_NOT_EXIST"), nullptr);
}

// ---- Damaged files ----

void TitleView::restoreData() {
    // The first button fetches the downloads again, the second also clears stored settings, quest
    // reservations, weapons and the browser's cache, and the third, like closing, changes nothing.
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1 && button != DialogLayer::Button2) return;
        if (button == DialogLayer::Button2) {
            // Happens before the common part below, so the new title doesn't start with the old
            // settings.
            TemporaryStoreModel::deleteAllButOwed();
            QuestReservationNotifier::unsubscribe(-1);
            PushNotificationQuestScheduleModel::deleteFromDB();
            WeaponModel::deleteFromDB();
            BrowserWrapper::clearCache();
        }
        // Common to both choices: the downloaded files go in either case.
        Quorvane::DownloadedFiles::drop();
        if (button == DialogLayer::Button1) {
            // Puts the choice of resolution back to where resetPlay() assumes it when nothing is
            // stored: offered, and not high.
            TemporaryStoreModel::setBoolForKey(kResolutionOffer, true);
            TemporaryStoreModel::setBoolForKey(kHighResolution, false);
        }
        beginAgainHere();
    };
    DialogLayer::showThreeButtonDialog(text("CONFIRM_RESTORE"), text("CONFIRM_RESTORE_DOWNLOAD"),
                                       text("CONFIRM_RESTORE_RESTORE"), text("CONFIRM_RESTORE_CANCEL"),
                                       engine::whileAlive(this, answered));
}

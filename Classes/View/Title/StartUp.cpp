#include "Classes/View/Title/StartUp.h"

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Notification/GuerillaNotifier.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Login/LoginBonusView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"

#include <sqlcipher/sqlite3.h>

using Quorvane::SQLiteManager;

void restartTitle(float seconds) {
    TutorialModel::run(TutorialModel::Function::None);  // its screens go, and it may begin again
    const std::function<void()> putBack = DefaultTransition::holdReserve();  // a link
    engine::Director::getInstance()->replaceScene(engine::FadeTransition::create(
        seconds, MainScene::scene(engine::make<TitleView>(), true), engine::Color3B::white));
    putBack();
}

void showFirstScreen(bool withBonus) {
    auto show = [](Node* screen, bool animated) {
        DefaultTransition::replaceTo(screen, animated, false, false);
    };
    if (withBonus && !My::loginBonuses().empty()) {
        if (Node* bonus = LoginBonusView::create()) return show(bonus, false);
    }
    if (BattleResultWeaponView::isNeeded()) return show(BattleResultWeaponView::createForResume(), true);
    if (isBattleOpen()) return show(ConfirmResumeBattleView::create(), false);
    show(MyPageView::create(MyPageKeeper::create()), true);
}

int downloadFailureCode(const Quorvane::DownloadModel& model) {
    constexpr int kConnection = 20001, kFile = 20002, kOther = -9999;
    switch (model.downloadError) {
        case Quorvane::Download::DownloadError::FileError:
            return kFile;
        case Quorvane::Download::DownloadError::NetworkError:
            return kConnection;
        default:
            return kOther;
    }
}

void sayDeviceIsFull(std::function<void()> then) {
    DialogLayer::showOKDialog(Quorvane::Localized::textOf("TitleView", "DEVICE_IS_FULL"),
                              [then](auto*, auto) { then(); });
}

bool takeNewMasters() {
    constexpr int kChangesDontFit = 20003;
    auto* db = SQLiteManager::getInstance();
    db->reopen();
    if (!db->applyDiffs()) {
        if (db->getLastErrorCode() == SQLITE_FULL) {
            sayDeviceIsFull([] { restartTitle(); });
            return false;
        }
        db->close();
        SQLiteManager::dropDatabase(SQLiteManager::getMasterDataPath());
        db->reopen();
        showFailure(kChangesDontFit, [] { restartTitle(); });
        return false;
    }
    engine::SettingsStore::setBool("DIFF_UPDATE_IN_PROGRESS", false);
    engine::SettingsStore::flush();
    Quorvane::MyBase::application()->loadMasters();
    My::player()->loadMasters();
    Quorvane::Localized::initTexts();
    UnitModel::createMaxRarityCache();
    PotentialAbilityModel::clearCache();
    DefragEventModel::clearCache();
    TotalWarSettingModel::getInstance()->load();
    return true;
}

void inquireNews() {
    auto remind = [] {
        GuerillaNotifier::subscribe();
        QuestReservationNotifier::subscribe(-1);
    };
    BackgroundCommunicator::getInstance()->inquireQuests(remind, nullptr, true);
    BackgroundCommunicator::getInstance()->inquirePotentialList(nullptr, nullptr);
}

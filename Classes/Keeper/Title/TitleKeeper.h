#pragma once

#include "Classes/Keeper/Title/DownloadLists.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <string>

class BattleInformationModel;
class PlayerModel;

// Brings the game from its start to a player who is logged in: local data, versions, downloads, new players,
// logins, and accounts that come from another device. Each call ends in one report; a failure has changed
// nothing that matters.
class TitleKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInitApplication() {}
        // 9901: nobody has played here yet. -9000: the stored data can't be read or isn't ours; it stays as
        // it is. -9999: nothing can be stored.
        virtual void failInitApplication(int code) {}
        virtual void successUpdateResources() {}
        // 9903: the application is too old.
        virtual void failUpdateResources(int code) {}
        virtual void successInquireHighResolutionList() {}
        virtual void failInquireHighResolutionList(int code) {}
        virtual void successCreatePlayer() {}
        virtual void failCreatePlayer(int code) {}
        virtual void successReportTutorialProgress() {}
        virtual void failReportTutorialProgress(int code) {}
        virtual void successLogin() {}
        virtual void failLogin(int code) {}
        // Of the first battle.
        virtual void successScan() {}
        virtual void failScan(int code) {}
        virtual void successCrack() {}
        virtual void failCrack(int code) {}
        virtual void successComplete() {}
        virtual void failComplete(int code) {}
        // Of an account that comes from another device by its codes.
        virtual void successTakeover() {}
        virtual void failTakeover(int code) {}
        // 9901: there is none to delete.
        virtual void successRequestAccountDeletion() {}
        virtual void failRequestAccountDeletion(int code) {}
        // The same by the platform's sign-in: first who that is (9902: the sign-in failed), then the change.
        virtual void old_successInquireTakeover() {}
        virtual void old_failInquireTakeover(int code) {}
        virtual void old_successTakeover() {}
        virtual void old_failTakeover(int code) {}
        virtual void successInquireTakeoverApple() {}
        virtual void failInquireTakeoverApple(int code) {}
    };

    static TitleKeeper* create();
    // Null ends the reports.
    TitleKeeper* setDelegate(Delegate* value);

    // Creates the databases, or brings them up to date and loads the models. Reports before it returns.
    void initApplication();

    // ---- Versions and lists ----

    // Asks for the versions and settings of now, and what is to be downloaded. The lists are valid from the
    // report on.
    void updateResources();
    // Which pictures there are in high resolution, if that has changed.
    void inquireHighResolutionList();

    bool isMasterDownloadRequired() const {
        return !masterDownloadList.empty() || !masterDiffDownloadList.empty();
    }
    bool isForegroundDownloadRequired() const { return !foregroundDownloadList.empty(); }
    bool isBackgroundDownloadRequired() const { return !backgroundDownloadList.empty(); }
    double getMasterDownloadSize() const;  // bytes
    double getForegroundDownloadSize() const { return sizeOf(foregroundDownloadList); }
    double getBackgroundDownloadSize() const { return sizeOf(backgroundDownloadList); }

    // What is fetched before play and what meanwhile.
    void setNeedsBundleDownload(bool value) {
        needsBundleDownload = value;
    }  // everything before, from now on
    void shrinkDownloadList() {}
    void switchToBundleDownloadList();      // everything before
    void switchToAllBackgroundDownload();   // everything meanwhile; nobody calls it yet
    void exchangeDownloadListInPriority();  // before: the thumbnails of the player's units, too
    void shrinkDownloadListInTutorial();    // before: what the tutorial shows, and nothing else
    void includeHighResolutionFiles();      // from now on

    // ---- Downloads: the resource manager's listeners hear of them ----

    class ResourceManagerStateChangedDelegate;
    void beginMasterDownload();
    void beginForegroundDownload();
    void beginBackgroundDownload();
    void beginForegroundDownloadWithMaster();

    // ---- The player ----

    void createPlayer();
    void login();
    // On a new day, during play: energy, bonuses, draws, products and notices alone.
    void loginLight();
    void reportTutorialProgress();
    // The first battle, with two units and without a helper.
    void scanForTutorial(BattleInformationModel* information);
    void crackForTutorial(BattleInformationModel* information);
    void completeForTutorial(BattleInformationModel* information);  // nobody calls it yet

    // ---- Accounts ----

    void takeover(const std::string& code, const std::string& passcode);
    void requestAccountDeletion();
    void old_inquireTakeover();
    void old_cancelTakeover();
    PlayerModel* old_getSavedPlayer() const { return savedPlayer; }  // whom the sign-in has found
    void old_takeover();
    void takeoverApple();  // nobody calls it yet
    // This platform has no such sign-in.
    void inquireTakeoverByApple() {}

protected:
    TitleKeeper();
    ~TitleKeeper() override;

private:
    using List = DownloadLists::List;

    template <class... Given>
    void tell(void (Delegate::*report)(Given...), Given... given) {
        if (Delegate* waiting = delegate) (waiting->*report)(given...);
    }
    // For `send`: hands the code on.
    Failed to(void (Delegate::*report)(int));

    void checkVersions(bool mayRecover);
    void successUpdateResources(const Fields& answer);
    void successUpdateResourcesInternal(const Fields& answer);
    void recoverDownloadSize();
    void successRecoverDownloadSize(const Fields& answer);
    void successInquireHighResolutionList(const Fields& answer);
    // Where a picture in high resolution waits.
    List& listForHighResolution() {
        return needsBundleDownload ? foregroundDownloadList : backgroundDownloadList;
    }
    static double sizeOf(const List& list);

    void successLogin(const Fields& answer);
    void getUnitList(int page);
    void successGetUnitList(const Fields& answer, int page);

    void old_successGooglePlusLogin();
    void old_failGooglePlusLogin(const char* message);
    void old_cancelGooglePlusLogin() { old_failGooglePlusLogin(""); }
    void replaceLocalData(bool withAppleAccount);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> battleInformation;  // of the first battle
    RefPtr<PlayerModel> savedPlayer;
    bool needsBundleDownload = false;
    List masterDownloadList, masterDiffDownloadList, foregroundDownloadList, backgroundDownloadList;
    Quorvane::DateTime highResolutionLastModified = Quorvane::DateTime::min();
};

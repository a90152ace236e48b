#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// Brings the game from its start to a player who is logged in.
class TitleKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInitApplication() {}
        // 9901: nobody has played here yet. -9000: the stored data can't be read or isn't ours; it stays as
        // it is.
        virtual void failInitApplication(int code) {}
        virtual void successUpdateResources() {}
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
        // Of an account that comes from another device.
        virtual void successTakeover() {}
        virtual void failTakeover(int code) {}
        virtual void successRequestAccountDeletion() {}
        virtual void failRequestAccountDeletion(int code) {}
    };

    static TitleKeeper* create();
    // Null ends the reports.
    TitleKeeper* setDelegate(Delegate* value);

    // Creates the databases, or brings them up to date and loads the models. Reports before it returns.
    void initApplication();

    // ---- What follows ----
    // Stand-in: the server isn't asked. Nothing is to be downloaded, and each request has succeeded in the
    // next frame.

    // The versions, and with them the lists of files to download.
    void updateResources();
    void inquireHighResolutionList();
    void createPlayer();
    void login();
    void loginLight();  // on a new day, during play
    void reportTutorialProgress(int progress);

    bool isMasterDownloadRequired() const { return false; }
    bool isForegroundDownloadRequired() const { return false; }
    bool isBackgroundDownloadRequired() const { return false; }
    double getMasterDownloadSize() const { return 0; }  // bytes
    double getForegroundDownloadSize() const { return 0; }
    double getBackgroundDownloadSize() const { return 0; }
    void shrinkDownloadList() {}
    void switchToBundleDownloadList() {}  // everything before play
    void beginMasterDownload() {}
    void beginForegroundDownload() {}
    void beginForegroundDownloadWithMaster() {}
    void beginBackgroundDownload() {}

private:
    void failInitApplication(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
};

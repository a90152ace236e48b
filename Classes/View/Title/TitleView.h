#pragma once

#include "Classes/Keeper/Coop/RegionSelector.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Title/LoginFlow.h"
#include "libs/Quorvane/Resource/ResourceManagerStateChangedListener.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Layer.h"

#include <memory>
#include <string>
#include <vector>

class CarouselDLView;
class DialogLayer;
namespace Drelm::Framework::UI {
class UILayer;
}

// The title: shows its picture, the menu and how far things are. What happens after the first tap, and in
// which order, is the business of a flow.
//
// The files: TitleView.cpp the screen, TitleProgress.cpp downloads and how far they are, TitleMenu.cpp the
// buttons, TitleTransfer.cpp accounts from other devices.
class TitleView : public engine::Layer,
                  public TitleKeeper::Delegate,
                  public Drelm::Framework::UI::IUIInputDelegate,
                  public Drelm::Framework::UI::IUILayerDelegate,
                  public Quorvane::HierarchicalScene::Delegate,
                  public Quorvane::ResourceManagerStateChangedListener,
                  public RegionSelectDelegate {
public:
    using ILoginFlow = ::ILoginFlow;
    using Timelines = TitleTimelines;
    using ViewStates = TitleViewStates;
    class Banners;            // TitleBanners.h
    class LoginFlow;          // ReturningPlayerFlow.h
    class TutorialLoginFlow;  // NewPlayerFlow.h

    TitleView();
    ~TitleView() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void nodeActivated(bool returned) override;
    bool canBack() override { return viewState == ViewStates::TitleReady; }
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onTouchEnded(Touch* touch, Event* event) override { moveToNext(); }
    // As a tap does it; links that arrive here do so, too.
    void moveToNext();

    // ---- For the flows ----

    TitleKeeper* getKeeper() const { return titleKeeper; }
    ViewStates getViewState() const { return viewState; }
    void setViewState(ViewStates state) { viewState = state; }
    void playTimeline(Timelines timeline);
    // The old one is gone afterwards; the new one begins with the step after that at which it was made.
    void switchTo(RefPtr<ILoginFlow> flow);
    void setProgressMessage(const std::string& first, const std::string& second = "",
                            const std::string& third = "");
    void updateProgress(float percent);
    void showFriendCode(const std::string& caption);
    void ProceedWithProgressComplete(float percent);  // with all cells lit
    void setTotalDownloadBytes(double bytes) { totalDownloadBytes = bytes; }
    void addDownloadingLayer(bool showsPolyCells);
    void disableCarouselDLLayer();  // it goes on by itself
    void showPolyCellsForNewcomers();
    // Another layout in place of the title's picture.
    Drelm::Framework::UI::UILayer* replaceTitleLayer(const std::string& file);
    static std::string getCurrentTitle();  // the layout that the calendar asks for

    // ---- What is heard from elsewhere ----

    void onStateChanged(Quorvane::ResourceManagerState state) override;
    void onDownloadProgressed(Quorvane::DownloadModel* model) override;
    void onDownloadFailed(Quorvane::DownloadModel* model) override;
    void onDecidedBestRegion(const std::string& token) override { responded(0); }
    void onFailedSelectRegion() override { responded(0); }
    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnEventCallback(Node* node, const std::string& name) override;

    void successInitApplication() override;
    void failInitApplication(int code) override;
    void successUpdateResources() override { responded(0); }
    void failUpdateResources(int code) override;
    void successInquireHighResolutionList() override { responded(0); }
    void failInquireHighResolutionList(int code) override { responded(code); }
    void successCreatePlayer() override { responded(0); }
    void failCreatePlayer(int code) override { responded(code); }
    void successReportTutorialProgress() override { responded(0); }
    void failReportTutorialProgress(int code) override { responded(code); }
    void successLogin() override;
    void failLogin(int code) override { responded(code); }
    void successScan() override { responded(0); }
    void failScan(int code) override { responded(code); }
    void successCrack() override { responded(0); }
    void failCrack(int code) override { responded(code); }
    void successComplete() override { responded(0); }
    void failComplete(int code) override { responded(code); }
    void successTakeover() override;
    void failTakeover(int code) override;
    void successRequestAccountDeletion() override;
    void failRequestAccountDeletion(int code) override;
    void old_successInquireTakeover() override;
    void old_failInquireTakeover(int code) override;
    void old_successTakeover() override;
    void old_failTakeover(int code) override { failTakeover(code); }

    // ---- The menu ----

    void ShowSelectLanguageDialg();
    void takeover();        // by codes
    void old_takeover();    // by the platform's sign-in
    void askForTransfer();  // in which of these ways

private:
    // Null when the file is broken.
    Drelm::Framework::UI::UILayer* readLayout();
    void prepareLayout();
    void addMenuButton();
    void addBanners();
    void timelineEnded(const std::string& name);
    void responded(int code);
    void exitApplication();
    void takeDownloaded();

    void openSupport();
    void resetPlay();
    void deleteAccount();
    void restoreData();
    void beginAgainHere(std::function<void()> done = nullptr);
    void askForSavedPlayer();
    void closeTakeoverDialog();
    void waitForTapOfNewPlayer();

    RefPtr<TitleKeeper> titleKeeper;
    RefPtr<ILoginFlow> loginFlow;
    ViewStates viewState = ViewStates::Initial;
    Drelm::Framework::UI::UILayer* titleLayer = nullptr;
    std::vector<Drelm::Framework::UI::UILayer*> gaugeCells;  // of layouts without the carousel
    engine::WeakPtr<Node> banners;
    CarouselDLView* carouselView = nullptr;
    float progress = 0;  // percent
    int gaugeCellsSet = 0;
    // By what came in the run of one file, the master data, and in that of many.
    double masterDownloadedBytes = 0, foregroundDownloadedBytes = 0, totalDownloadBytes = 0;
    bool willTakeDownloaded = false;  // in this frame or the next
    engine::WeakPtr<DialogLayer> takeoverDialog;
    std::shared_ptr<void> loading;
};

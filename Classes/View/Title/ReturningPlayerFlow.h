#pragma once

#include "Classes/View/Title/StartUpFlow.h"
#include "Classes/View/Title/TitleView.h"

// Who has played here before: from the first tap through versions, downloads and login to the first screen.
class TitleView::LoginFlow : public StartUpFlow {
public:
    bool init(TitleView* title);

private:
    void logIn();
    void startDownloadsAndLogin();
    void askForLists();
    void waitForRequests();
    void leave();
    bool offersNormalResolution();

    int pendingRequests = 0;
};

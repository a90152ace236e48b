#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "platform/engine/base/Make.h"

#include <vector>

// What both questions before a download have in common.
class DownloadQuestion : public LayoutDialog {
protected:
    // The place of a button in the list is its answer; the back key gives that of `cancel`, if there is one.
    bool init(const char* file, const std::vector<const char*>& buttons, int cancel);
    void present(std::function<void(int answer)> answered);
    void setSize(const char* label, double bytes);

private:
    void backPressed() override { cancelAnswer >= 0 ? answer(cancelAnswer) : sayCannotBack(); }
    void answer(int number);

    int cancelAnswer = -1;
    std::function<void(int)> callback;
};

// Everything now, or only what the game needs to begin.
class ConfirmDownloadDialog : public DownloadQuestion {
public:
    enum ConfirmButtonType { All, Minimum, Cancel };
    using Callback = std::function<void(ConfirmButtonType)>;

    // Null when its layout is missing; then nobody is called.
    static ConfirmDownloadDialog* show(Callback callback, double allSize, double minSize);
    bool init() override;
    void setDLSize(double allSize, double minSize);
};

// Pictures of units in which resolution.
class ConfirmDownloadHighResolutionDialog : public DownloadQuestion {
public:
    enum ConfirmButtonType { High, Normal };
    using Callback = std::function<void(ConfirmButtonType)>;

    static ConfirmDownloadHighResolutionDialog* show(Callback callback, double highSize, double normalSize);
    bool init() override;
    void setDLSize(double highSize, double normalSize);
};

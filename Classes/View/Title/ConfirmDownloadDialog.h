#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// What both questions before a download have in common: a layout on a white veil, and buttons that close it. The
// answer is reported before it has gone.
class DownloadQuestion : public engine::ColorLayer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onKeyReleased(engine::KeyCode key, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    // The place of a button in the list is its answer; the back key gives that of `cancel`, if there is one.
    bool init(const std::string& file, std::vector<std::string> buttonNames, int cancel);
    void present(std::function<void(int answer)> answered);
    void setSize(const char* label, double bytes);

    Drelm::Framework::UI::UILayer* dialogLayer = nullptr;

private:
    void answer(int number);

    std::vector<std::string> buttons;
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

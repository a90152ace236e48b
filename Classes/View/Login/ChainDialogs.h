#pragma once

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"

#include <functional>
#include <string>

namespace Quorvane {
class PurchaseModel;
}

// One picture and its buttons, for what opens by itself at home. It comes up with its picture; who waits
// hears of any button, and of the back key.
class BackgroundCommunicator::ImageDialog : public DialogLayer {
public:
    using Next = std::function<void()>;
    using Pressed = std::function<void(ButtonID)>;

    // Null when there is no dialog; nobody is called then.
    static ImageDialog* showDialog(const std::string& imageName, const Next& next);
    static ImageDialog* showTwoButtonDialog(const std::string& imageName, const std::string& leftCaption,
                                            const std::string& rightCaption, const Pressed& pressed);
    bool init(const std::string& imageName, const Pressed& pressed);

protected:
    static Pressed whichever(const Next& next);
};

// The same with particles and a fanfare, for what has been unlocked.
class BackgroundCommunicator::EffectDialog : public BackgroundCommunicator::ImageDialog {
public:
    static EffectDialog* showDialog(const std::string& imageName, const Next& next);
    bool init(const std::string& imageName, const Next& next);
};

// An offer's poster: more of it, or not.
class BackgroundCommunicator::AdvertiseDialog : public BackgroundCommunicator::ImageDialog {
public:
    static AdvertiseDialog* showDialog(Quorvane::PurchaseModel* product, const Next& next);
    bool init(Quorvane::PurchaseModel* product, const Next& next);
};

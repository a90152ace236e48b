#include "Classes/View/Dialog/FailureDialog.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <utility>

namespace {

constexpr int kFolderFull = 2003;

// A child of a dialog that has many ways out: tells once when it is gone.
class Farewell : public Node {
public:
    bool init(std::function<void()> function) {
        then = std::move(function);
        return true;
    }
    void onExit() override {
        Node::onExit();
        if (auto last = std::exchange(then, nullptr))
            engine::Director::getInstance()->getScheduler()->post(last);
    }

private:
    std::function<void()> then;
};

DialogLayer* showFolderFull(const std::function<void()>& then) {
    auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false);
    if (!dialog) return nullptr;
    dialog->setCloseButtonVisible(true);
    dialog->addChild(engine::make<Farewell>(then));
    return dialog;
}

}  // namespace

void showFailure(int code, std::function<void()> then) {
    if (!then) then = [] {};
    DialogLayer* dialog = code == kFolderFull ? showFolderFull(then)
                                              : DialogLayer::showOKDialog(Quorvane::Localized::textOf(code),
                                                                          [then](auto*, auto) { then(); });
    if (!dialog) then();
}

void giveUp(std::shared_ptr<void>& loading, int code) {
    loading = nullptr;
    showFailure(code);
}

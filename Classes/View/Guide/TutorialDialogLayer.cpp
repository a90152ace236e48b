#include "Classes/View/Guide/TutorialDialogLayer.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "platform/engine/base/Make.h"

TutorialDialogLayer* TutorialDialogLayer::showDialog(const std::string& text, const std::string&,
                                                     std::function<void()> closed, const engine::Color4B&) {
    auto* layer = engine::make<TutorialDialogLayer>();
    layer->dialog = DialogLayer::showOKDialog(text, [closed = std::move(closed)](auto*, auto) {
        if (closed) closed();
    });
    return layer;
}

TutorialDialogLayer* TutorialDialogLayer::setFixedPriority(int priority) {
    if (dialog) dialog->setFixedPriority(priority);
    return this;
}

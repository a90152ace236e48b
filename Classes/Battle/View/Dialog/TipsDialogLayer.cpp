#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"

#include "libs/Quorvane/Text/Localized.h"

TipsDialogLayer* TipsDialogLayer::showDialog(const std::string& text, const std::string& title,
                                             const std::string&, int, std::function<void()> closed, bool,
                                             bool, bool) {
    auto dialog = RefPtr<TipsDialogLayer>::adopt(new TipsDialogLayer);
    auto answered = [closed = std::move(closed)](auto*, ButtonID) {
        if (closed) closed();
    };
    if (!dialog->init(text, nullptr, nullptr, answered)) return nullptr;
    dialog->setDialogType(DialogType::OK, Quorvane::Localized::textOf("DialogLayer", "BUTTON_OK"), "", "");
    if (!title.empty()) dialog->setHeaderTitle(title);
    dialog->retain();
    dialog->autorelease();
    dialog->show();
    return dialog;
}

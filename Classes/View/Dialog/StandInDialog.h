#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "platform/engine/base/Make.h"

// Stand-in: what a dialog that isn't built yet shows, its name and OK.
template <class Dialog>
Dialog* showStandInDialog(const std::string& name, Node* parent = nullptr,
                          const DialogLayer::Callback& answered = nullptr) {
    auto* dialog = engine::make<Dialog>(name, nullptr, nullptr, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogLayer::DialogType::OK, "OK", "", "");
    dialog->show(parent);
    return dialog;
}

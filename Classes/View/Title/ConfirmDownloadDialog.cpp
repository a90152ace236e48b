#include "Classes/View/Title/ConfirmDownloadDialog.h"

#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"

#include <utility>

using Quorvane::Localized;

bool DownloadQuestion::init(const char* file, const std::vector<const char*>& buttons, int cancel) {
    if (!open(file)) return false;
    layout->setPosition(Vec2(getContentSize()) * 0.5f);  // all that it shows lies around its own corner
    cancelAnswer = cancel;
    for (std::size_t i = 0; i < buttons.size(); ++i)
        layout->whenTapped(buttons[i], [this, i] { answer(static_cast<int>(i)); });
    return true;
}

void DownloadQuestion::present(std::function<void(int)> answered) {
    callback = std::move(answered);
    DialogLayerBase::show();
}

void DownloadQuestion::setSize(const char* label, double bytes) {
    layout->setText(label, Formatter::toDownloadSize(bytes, Formatter::SizeUnit::KB));
}

void DownloadQuestion::answer(int number) {
    leave([answered = callback, number] {
        if (answered) answered(number);
    });
}

// ---- Everything, or the least ----

ConfirmDownloadDialog* ConfirmDownloadDialog::show(Callback callback, double allSize, double minSize) {
    auto* dialog = engine::make<ConfirmDownloadDialog>();
    if (!dialog) return nullptr;
    dialog->setDLSize(allSize, minSize);
    dialog->present(
        [callback = std::move(callback)](int answer) { callback(static_cast<ConfirmButtonType>(answer)); });
    return dialog;
}

bool ConfirmDownloadDialog::init() {
    if (!DownloadQuestion::init("View/Common_UI_Dialog_DataTraffic.ccbi",
                                {"btn_left", "btn_center", "btn_right"}, Cancel))
        return false;
    auto text = [](const char* key) {
        return Localized::textOf("TitleView", std::string("CONFIRM_RESOURCE_UPDATE_") + key);
    };
    for (const auto& [name, key] :
         {std::pair("all_size_label", "ALL_LABEL"), std::pair("min_size_label", "MIN_LABEL"),
          std::pair("labLeftBtn", "ALL_BUTTON"), std::pair("labCenterBtn", "MIN_BUTTON"),
          std::pair("labRightBtn", "CANCEL_BUTTON"), std::pair("Title", "TITLE")}) {
        if (layout->getOptionalComponent(name)) layout->setText(name, text(key));
    }
    constexpr engine::Color3B kInk(65, 66, 88);
    for (const auto& [name, key] :
         {std::pair("color_label_message", "MESSAGE"), std::pair("color_label_attention", "ATTENTION")}) {
        auto* label = layout->GetUIComponent<Quorvane::MultiColorLabel>(name);
        if (!label) continue;
        label->setDefaultColor(kInk);
        label->setString(text(key));
    }
    return true;
}

void ConfirmDownloadDialog::setDLSize(double allSize, double minSize) {
    setSize("all_download_size", allSize);
    setSize("min_download_size", minSize);
}

// ---- High resolution, or normal ----

ConfirmDownloadHighResolutionDialog* ConfirmDownloadHighResolutionDialog::show(Callback callback,
                                                                               double highSize,
                                                                               double normalSize) {
    auto* dialog = engine::make<ConfirmDownloadHighResolutionDialog>();
    if (!dialog) return nullptr;
    dialog->setDLSize(highSize, normalSize);
    dialog->present(
        [callback = std::move(callback)](int answer) { callback(static_cast<ConfirmButtonType>(answer)); });
    return dialog;
}

bool ConfirmDownloadHighResolutionDialog::init() {
    constexpr int kNoWayBack = -1;
    return DownloadQuestion::init("View/Common_UI_Dialog_High_Resolution_Select.ccbi",
                                  {"btn_high", "btn_normal"}, kNoWayBack);
}

void ConfirmDownloadHighResolutionDialog::setDLSize(double highSize, double normalSize) {
    setSize("high_data_download_size", highSize);
    setSize("normal_data_download_size", normalSize);
}

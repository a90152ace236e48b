#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"

#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Make.h"

namespace {

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("PurchaseDetailDialogLayer", key);
}

void addLine(std::string& text, const std::string& line) {
    if (!line.empty()) text += (text.empty() ? "" : "\n") + line;
}

std::string describe(const Quorvane::PurchaseModel& product) {
    std::string text;
    addLine(text, product.getName());
    addLine(text, product.getDisplayPrice());
    text += "\n";
    if (product.getQuantity() > 0)
        addLine(text, Quorvane::Number::format(product.getQuantity(), textOf("POLYGONS")));
    for (const GiftModel* bonus : product.getBonuses())
        addLine(text, Formatter::getGiftTitleFrom(bonus->getItem()));
    text += "\n";
    addLine(text, product.getDescriptionInDetailPage());
    return text;
}

}  // namespace

PurchaseDetailDialogLayer* PurchaseDetailDialogLayer::showDialog(Quorvane::PurchaseModel* product,
                                                                 Node* parent,
                                                                 const std::function<void()>& closed) {
    const Callback done = [closed](auto*, auto) {
        if (closed) closed();
    };
    auto answered = [done](Quorvane::DialogLayerBase* dialog, ButtonID button) {
        if (button != Button1 || !DialogLayer::showOKDialog(textOf("NO_STORE"), done)) done(dialog, button);
    };
    auto* dialog = engine::make<PurchaseDetailDialogLayer>(describe(*product), nullptr, nullptr, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::TwoButton, textOf("BUY"), textOf("CLOSE"), "");
    dialog->show(parent);
    return dialog;
}

#include "Classes/View/TotalWar/Enemy/TotalWarReattackConfirmDialog.h"

#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Quorvane::Number;

bool TotalWarReattackConfirmDialog::m_isShowDialog = true;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

}  // namespace

TotalWarReattackConfirmDialog* TotalWarReattackConfirmDialog::showDialog(long long damage, int energyCost,
                                                                         const Callback& completion) {
    auto* dialog = engine::make<TotalWarReattackConfirmDialog>(damage, energyCost, completion);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show();
    return dialog;
}

bool TotalWarReattackConfirmDialog::init(long long damage, int energyCost, const Callback& completion) {
    constexpr Size kSize(640, 660);
    const auto answered = [completion](DialogLayerBase* dialog, ButtonID button) {
        if (button == OK && completion) completion(dialog, button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setCloseButtonVisible(true);
    setDialogSize(kSize);
    question = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/TotalWar/TotalWar_Enemy_ReattackConfirmDialog.ccbi");
    if (!question) return false;
    const Size window = layout->getContentSize();
    question->setPosition(window.width * 0.5f, window.height * 0.52f);
    layout->addChild(question);
    checkMark = question->GetUIComponent("sprCheck");
    if (checkMark) checkMark->setVisible(false);
    addButtons();
    showTexts(damage, energyCost);
    return true;
}

void TotalWarReattackConfirmDialog::addButtons() {
    question->whenTapped("btnExecute", [this] {
        TotalWarEnemyView::setIsShowConfirmDialog(checkMark && checkMark->isVisible());
        pushButtonToClose(OK);
    });
    question->whenTapped("btnBack", [this] { cancelDialog(); });
    question->whenTapped("btnCheckBox", [this] {
        m_isShowDialog = !m_isShowDialog;
        if (checkMark) checkMark->setVisible(!checkMark->isVisible());
    });
}

void TotalWarReattackConfirmDialog::showTexts(long long damage, int energyCost) {
    static constexpr std::pair<const char*, const char*> kTexts[] = {
        {"lblCheckBoxMsg", "REATTACK_CHECK_MESSAGE"},
        {"lblDialogMsg", "CONFIRM_REATTACK_MESSAGE"},
        {"lblBack", "BACK"},
        {"lblExecute", "EXECUTE"},
        {"lblDamageTitle", "TITLE_DAMGE_AMOUNT"},
        {"lblItemCountTitle", "TITLE_COUNT_POSSESSION"}};
    for (const auto& [label, key] : kTexts) question->setText(label, text(key));
    question->setText("lblDamage", Number::separate(damage));

    const ItemModel* item = My::itemOf(TotalWarSettingModel::getInstance()->getReattackItemCode());
    question->setText("lblItemName", item ? item->getName() : "");
    question->setText("lblItemCount", Number::toString(item ? item->getCount() : 0LL));
    const int energy = My::player()->getEnergy();
    question->setText("lblUseEnergy", Quorvane::String::format(
                                          text("ATTACK_SETTING_DIALOG_ENERGY"),
                                          Number::format(energy, energy - energyCost, "%d → %d"), "%s %s"));

    // The box and its words stand in the middle together.
    Node* group = question->GetUIComponent("nodeCheckBox");
    const Node *words = question->GetUIComponent("lblCheckBoxMsg"),
               *box = question->GetUIComponent("btnCheckBox");
    if (group && words && box)
        group->setContentSize(Size(words->getContentSize().width + box->getContentSize().width,
                                   group->getContentSize().height));
}

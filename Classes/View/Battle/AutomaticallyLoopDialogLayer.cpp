#include "Classes/View/Battle/AutomaticallyLoopDialogLayer.h"

#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;

namespace {

constexpr int kPolygonPrice = 10;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AutoPlayLayer", key);
}

int countOf(const char* code) {
    const ItemModel* item = My::itemOf(code);
    return item ? item->getCount() : 0;
}

}  // namespace

struct AutomaticallyLoopDialogLayer::Switch {
    const char* button;
    bool AutomaticallyLoopDialogLayer::*isOn;
    // What the player must own for it, and how many; null: nothing.
    int AutomaticallyLoopDialogLayer::*count;
    int price;
    const char* refusal;
};

const AutomaticallyLoopDialogLayer::Switch AutomaticallyLoopDialogLayer::kSwitches[] = {
    {"btn_auto", &AutomaticallyLoopDialogLayer::m_isLoop, nullptr, 0, ""},
    {"btn_helper", &AutomaticallyLoopDialogLayer::m_isHelperFix, nullptr, 0, ""},
    {"btn_drink50", &AutomaticallyLoopDialogLayer::m_isDrink50, &AutomaticallyLoopDialogLayer::m_drink50Count,
     1, "NOT_POSSESSION_DRINK50"},
    {"btn_drink100", &AutomaticallyLoopDialogLayer::m_isDrink100,
     &AutomaticallyLoopDialogLayer::m_drink100Count, 1, "NOT_POSSESSION_DRINK100"},
    {"btn_polygon", &AutomaticallyLoopDialogLayer::m_isPolygon, &AutomaticallyLoopDialogLayer::m_polygonCount,
     kPolygonPrice, "NOT_POSSESSION_POLYGON"},
    {"btn_continue", &AutomaticallyLoopDialogLayer::m_isContinue,
     &AutomaticallyLoopDialogLayer::m_polygonCount, kPolygonPrice, "NOT_POSSESSION_POLYGON"},
};

AutomaticallyLoopDialogLayer* AutomaticallyLoopDialogLayer::showOKCancelDialog(Ref* target,
                                                                               const Callback& callback,
                                                                               bool showHelper) {
    auto* dialog = engine::make<AutomaticallyLoopDialogLayer>(target, callback, showHelper);
    if (!dialog) return nullptr;
    dialog->setHeaderTitle(text("TITLE"));
    dialog->setHeaderVisible(true);
    dialog->setDialogType(DialogType::OKCancel, text("OK"), text("CANCEL"), "");
    dialog->show();
    return dialog;
}

bool AutomaticallyLoopDialogLayer::init(Ref* owner, const Callback& answered, bool showHelper) {
    if (!DialogLayer::init("", owner, nullptr, answered)) return false;
    m_drink50Count = countOf("energy_drink50");
    m_drink100Count = countOf("energy_drink100");
    m_polygonCount = My::player()->getPolygon();
    // What can't be paid for any more is switched off for good, whatever the answer is.
    AutoPlayModel::saveUsingEnrgyDrink50(AutoPlayModel::loadUsingEnrgyDrink50() && m_drink50Count >= 1);
    AutoPlayModel::saveUsingEnrgyDrink100(AutoPlayModel::loadUsingEnrgyDrink100() && m_drink100Count >= 1);
    AutoPlayModel::saveUsingPolygon(AutoPlayModel::loadUsingPolygon() && m_polygonCount >= kPolygonPrice);
    AutoPlayModel::saveAutoContinue(AutoPlayModel::loadAutoContinue() && m_polygonCount >= kPolygonPrice);
    m_isLoop = AutoPlayModel::getAutomaticallyLoop();
    m_isHelperFix = AutoPlayModel::loadHelperMyselfFix();
    m_isDrink50 = AutoPlayModel::loadUsingEnrgyDrink50();
    m_isDrink100 = AutoPlayModel::loadUsingEnrgyDrink100();
    m_isPolygon = AutoPlayModel::loadUsingPolygon();
    m_isContinue = AutoPlayModel::loadAutoContinue();

    setDialogSize(Size(600, 700));
    m_layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_AutomaticallyLoopDialog.ccbi");
    if (!m_layout) return false;
    m_layout->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f);
    layout->addChild(m_layout);
    m_layout->AddInputDelegate("btn_help", this);
    for (const Switch& row : kSwitches) {
        m_layout->AddInputDelegate(row.button, this);
        show(row);
    }
    fillTexts();
    if (showHelper) return true;
    m_layout->setShown("btn_helper", false);
    if (auto* button = m_layout->GetUIComponent<UINodeButton>("btn_helper")) button->setTouchEnabled(false);
    m_layout->setShown("txt_description04", false);
    if (const Node* place = m_layout->GetUIComponent("desc01_position_y")) {
        for (const char* name : {"btn_auto", "txt_description01"})
            m_layout->GetUIComponent(name)->setPositionY(place->getPositionY());
    }
    return true;
}

void AutomaticallyLoopDialogLayer::fillTexts() {
    constexpr const char* kTexts[][2] = {
        {"txt_description01", "DESCRIPTION_01"}, {"txt_description02", "DESCRIPTION_02"},
        {"txt_description03", "DESCRIPTION_03"}, {"txt_description04", "DESCRIPTION_04"},
        {"txt_drink_50", "AUTO_HEAL_DRINK50"},   {"txt_drink_100", "AUTO_HEAL_DRINK100"},
        {"txt_polygon", "AUTO_HEAL_POLYGON"},    {"txt_continue", "AUTO_CONTINUE"}};
    for (const auto& [label, key] : kTexts) m_layout->setText(label, text(key));
    const auto upTo = [](int count, int most, const char* more) {
        return count <= most ? std::to_string(count) : more;
    };
    m_layout->setText("txt_poss_drink50", upTo(m_drink50Count, 999, "999+"));
    m_layout->setText("txt_poss_drink100", upTo(m_drink100Count, 999, "999+"));
    m_layout->setText("txt_poss_polygon", upTo(m_polygonCount, 999999, "999,999+"));
}

void AutomaticallyLoopDialogLayer::show(const Switch& row) {
    for (Node* picture : m_layout->GetUIComponent(row.button)->getChildren()) {
        if (picture->getName() == "btn_on") picture->setVisible(this->*row.isOn);
        if (picture->getName() == "btn_off") picture->setVisible(!(this->*row.isOn));
    }
}

void AutomaticallyLoopDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_help") {
        Quorvane::BrowserWrapper::showWebView(Quorvane::NetworkManager::contentAddress() +
                                              "app/autoplay.html");
        return;
    }
    for (const Switch& row : kSwitches) {
        if (name != row.button) continue;
        if (row.count && this->*row.count < row.price) {
            DialogLayer::showOKDialog(text(row.refusal), nullptr);
            return;
        }
        this->*row.isOn = !(this->*row.isOn);
        return show(row);
    }
    if (name == "btnLeft2") save();
    DialogLayer::OnTouchEnded(touch, node);
}

void AutomaticallyLoopDialogLayer::save() const {
    AutoPlayModel::setAutomaticallyLoop(m_isLoop);
    AutoPlayModel::saveHelperMyselfFix(m_isHelperFix);
    AutoPlayModel::saveUsingEnrgyDrink50(m_isDrink50);
    AutoPlayModel::saveUsingEnrgyDrink100(m_isDrink100);
    AutoPlayModel::saveUsingPolygon(m_isPolygon);
    AutoPlayModel::saveAutoContinue(m_isContinue);
}

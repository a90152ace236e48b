#include "Classes/View/Widget/List/ListTips.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

Drelm::Framework::UI::UILayer* showListTips(Node* screen, const std::string& text) {
    constexpr const char* kName = "Tips_TextOnly_monthly.ccbi";
    screen->removeChildByName(kName);
    if (text.empty()) return nullptr;
    auto* tips = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        std::string("View/") + kName);
    if (!tips) return nullptr;
    tips->setText("NaviText", text);
    screen->addChild(tips, 0, kName);
    return tips;
}

#include "Classes/View/TotalWar/Corps/TotalWarTeamFormView.h"

#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/TotalWar/Corps/TotalWarCommonOptionDialog.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormPanel.h"
#include "Classes/View/TotalWar/Corps/TotalWarUnitSlotSwitcher.h"
#include "Classes/View/TotalWar/Form/TotalWarForming.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;
using engine::whileAlive;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

}  // namespace

TotalWarTeamFormView::TotalWarTeamFormView() = default;
TotalWarTeamFormView::~TotalWarTeamFormView() = default;

bool TotalWarTeamFormView::init(int corpsNo, int teamIndex, StageModel* given) {
    constexpr int kAbovePages = 10;
    if (!ViewBase::init()) return false;
    stage = given;
    corps = My::TotalWarCorpsList()->getCorpsFromCorpsNo(corpsNo);
    if (!corps || !corps->getTeamsFromIndex(teamIndex)) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_TeamForm.ccbi");
    if (!layout) return false;
    addChild(layout, kAbovePages);
    saveItem = TotalWarCorpsSaveItem::create(this, nullptr);
    switcher = TotalWarUnitSlotSwitcher::create();
    if (!switcher) return false;
    switcher->setSwitchCallback([this] {
        for (Node* page : pages->getPages())
            static_cast<TotalWarTeamFormPanel*>(page)->showStatusAndSkillInfo(getSlot());
    });
    layout->GetUIComponent("status_switcher")->addChild(switcher);
    layout->whenTapped("PageBack", [this] { pages->movePrevious(); });
    layout->whenTapped("PageNext", [this] { pages->moveNext(); });
    layout->whenTapped("BtnLeft", [this] {
        TotalWarCommonOptionDialog::showTeamFormDialog(
            whileAlive(this, [this](TotalWarOptionType option) { choose(option); }));
    });
    pages = PageRing::create(this, static_cast<long>(corps->getTeams().size()), teamIndex);
    if (pages) addChild(pages);
    return pages;
}

TotalWarUnionSlotType TotalWarTeamFormView::getSlot() const {
    return switcher->getSlot();
}

// ---- The pages ----

Node* TotalWarTeamFormView::createPage() {
    return TotalWarTeamFormPanel::create(this);
}

void TotalWarTeamFormView::fillPage(Node* page, long index) {
    const int team = static_cast<int>(index);
    static_cast<TotalWarTeamFormPanel*>(page)->setUp(team, corps->getTeamsFromIndex(team));
}

void TotalWarTeamFormView::onPageChanged() {
    Quorvane::AudioManager::getInstance()->playEffect("sse_037");
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCaption(getCaption(), false, 150);
}

TotalWarTeamModel* TotalWarTeamFormView::getShownTeam() const {
    return corps->getTeamsFromIndex(static_cast<int>(pages->getIndex()));
}

std::string TotalWarTeamFormView::getCaption() const {
    const int number = static_cast<int>(pages->getIndex()) + 1;
    return corps->corpsName + " " + Quorvane::Number::format(number, text("CAPTION_TEAM_FORM"));
}

void TotalWarTeamFormView::onEnter() {
    ViewBase::onEnter();
    saveItem->showBars(getCaption(), stage);
    refillPages();  // a union unit may have changed
}

// ---- Changes ----

void TotalWarTeamFormView::teamChanged() {
    saveItem->markChanged(corps->corpsNo);
    refillPages();
}

// The others, too: a unit may have left its place in one of them, and all share the folder's strength.
void TotalWarTeamFormView::refillPages() {
    pages->set(static_cast<long>(corps->getTeams().size()), pages->getIndex());
}

void TotalWarTeamFormView::choose(TotalWarOptionType option) {
    if (option == TotalWarOptionType::Form) {
        showTotalWarForming(this, TotalWarAutoFormDialogType::Teams, {corps, getShownTeam()->teamNo},
                            [this] { teamChanged(); });
    } else if (option == TotalWarOptionType::Empty) {
        TotalWarCommonOptionDialog::confirmEmpty(whileAlive(this, [this] { disband(); }));
    }
}

void TotalWarTeamFormView::disband() {
    for (TotalWarUnionUnitModel* unit : getShownTeam()->getUnionUnits()) {
        unit->initUnionUnit();
        unit->initAssignWeight();
    }
    corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount());
    teamChanged();
}

/*
 * Shows the teams as a page of buttons and reports which one was tapped. `show` builds the layer
 * through `init`, which keeps the arguments as members, puts a cell on the button of each team it
 * has room for and hides the rest. `createCell` and `fillMember` fill those cells from the team,
 * and from the battle's stage if there is one. A team tap, the close button, a touch beside them
 * and the back key end in `answer`, which closes the layer and passes on an index of zero or more.
 */
#include "Classes/View/Team/Formation/QuickTeamSelectLayer.h"

#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

std::string buttonName(int index) {
    // The layout counts its buttons from one: index 0 is "party1" and index 9 is "party10".
    return "party" + std::to_string(index + 1);
}

}  // namespace

QuickTeamSelectLayer::QuickTeamSelectLayer() = default;
QuickTeamSelectLayer::~QuickTeamSelectLayer() = default;

QuickTeamSelectLayer* QuickTeamSelectLayer::show(const Vector<TeamModel*>& teams, int currentSeq,
                                                 BattleInformationModel* battle, const Selected& selected) {
    auto* layer = engine::make<QuickTeamSelectLayer>(teams, currentSeq, battle, selected);
    // A layer that couldn't be made is returned as null, so the caller has to reckon with that.
    if (layer) layer->DialogLayerBase::show();
    return layer;
}

bool QuickTeamSelectLayer::init(const Vector<TeamModel*>& given, int seq, BattleInformationModel* information,
                                const Selected& function) {
    if (!open("View/Unit_Formation_Changeparty_base.ccbi")) return false;
    shownColor = engine::Color4B(0, 0, 0, 165);
    teams = given;
    currentSeq = seq;
    battle = information;
    selected = function;
    layout->whenTapped("close", [this] { answer(-1); });
    // Runs over the layout's ten buttons, not over the teams: with three teams, 0 to 2 get cells
    // and 3 to 9 are hidden. An eleventh team would get no button.
    for (int i = 0; i < kMostTeams; ++i) {
        Node* button = layout->GetUIComponent(buttonName(i));
        if (i >= static_cast<int>(teams.size())) {
            layout->setShown(buttonName(i), false);
            continue;
        }
        UILayer* cell = createCell(teams[static_cast<std::size_t>(i)]);
        cell->setPosition(Vec2(button->getContentSize()) * 0.5f);
        button->addChild(cell);
        layout->whenTapped(buttonName(i), [this, i] { answer(i); });
    }
    return true;
}

UILayer* QuickTeamSelectLayer::createCell(TeamModel* team) const {
    auto* cell = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Formation_Changeparty.ccbi");
    // Compares deck numbers, not places in the list, so the mark is right even if the list is
    // sorted otherwise or leaves teams out.
    cell->playTimeline(team->getSeq() == currentSeq ? "select" : "def");
    cell->setText("tit_party", "Party" + std::to_string(team->getSeq() + 1));
    cell->setText("tit_partyname", team->getName());
    for (int place = 0; place < 3; ++place) fillMember(cell, team, place);
    return cell;
}

void QuickTeamSelectLayer::fillMember(UILayer* cell, TeamModel* team, int place) const {
    const std::string number = std::to_string(place + 1);
    UnitModel* unit = team->getUnit(place);
    // Without a battle, or with one that has no stage, nobody counts as refused.
    StageModel* stage = battle ? battle->getStage() : nullptr;
    const bool isRefused = unit && stage && !stage->canEntry(unit);
    cell->setShown("unit_thumb" + number, unit != nullptr);
    cell->setShown("bug" + number, unit != nullptr);
    cell->setShown("PotentialAbility" + number, unit && !unit->getValidPotentials().empty());
    cell->setShown("tit_empty" + number, !unit);
    cell->setShown("bgi_uf_base_rule" + number, isRefused);
    cell->setShown("Unit_Restriction" + number, isRefused);
    // What is shown or hidden had to be set before this, for an empty place too; what follows
    // needs a unit.
    if (!unit) return;
    auto* model = ThumbnailViewModel::create(unit);
    model->setStatus(ThumbnailViewModel::IndicateStatuses::Level);
    model->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::Limit);
    model->setLeaderSkillIconVisible(place == 0);
    auto* thumbnail = cell->GetUIComponent<Thumbnail>("unit_thumb" + number);
    thumbnail->set(model);
    // The thumbnail lies on the team's button, which must still get the touch.
    thumbnail->setSwallowsTouches(false);
    auto* bugs = cell->GetUIComponent<BugIcon>("bug" + number);
    place == 0 ? bugs->show(unit) : bugs->showGray(unit);
    cell->GetUIComponent<PotentialIcon>("PotentialAbility" + number)->show(unit);
    if (isRefused) {
        cell->GetUIComponent("Unit_Restriction" + number)
            ->addChild(CCBManager::getInstance()->readFile<UILayer>("View/Unit_Restriction.ccbi"));
    }
}

void QuickTeamSelectLayer::answer(int index) {
    // The callback copies `selected` instead of reaching for it through `this`, so it doesn't
    // depend on the layer when it runs.
    leave([selected = selected, index] {
        if (index >= 0 && selected) selected(index);
    });
}

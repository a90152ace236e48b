// The pages with the player's teams.
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"

Node* TeamPickerView::createPage() {
    return TeamView::create(this);
}

void TeamPickerView::fillPage(Node* page, long index) {
    // index must lie within the keeper's teams, as it isn't checked here. The ring gets its count
    // from the same list.
    static_cast<TeamView*>(page)->set(keeper->getTeams()[static_cast<std::size_t>(index)]);
}

// A team that isn't saved stays where it is: a swipe asks what shall become of it.
bool TeamPickerView::canTurn() {
    return preset == Preset::None;
}

void TeamPickerView::turnRefused() {
    // Nothing is to follow the answer, hence the empty action.
    saveTeamAndDoAction([] {}, "");
}

bool TeamPickerView::isHelperTooMany() const {
    AreaModel* area = keeper->getSelectedArea();
    StageModel* stage = keeper->getSelectedStage();
    // In an area for three members a helper is one too many, unless the stage has a help unit
    // status id above 0. In that case only the check for a helper who is already in the team
    // remains.
    if (area && area->isThreeMembers() && keeper->getHelper() &&
        (!stage || stage->getHelpUnitStatusId() <= 0))
        return true;
    return keeper->isHelperInTeam();
}

void TeamPickerView::onPageChanged() {
    TeamModel* team = shownTeam();
    // The keeper must know the new team before isHelperTooMany() asks it about the helper.
    keeper->select(team);
    My::player()->setCurrentTeamSeq(team->getSeq());
    bool isRefused = isHelperTooMany();
    StageModel* stage = keeper->getSelectedStage();
    FriendModel* helper = keeper->getHelper();
    // The same four slots as in isSomebodyRefused(), but one misfit is enough for the mark, so the
    // loop ends there.
    for (int i = 0; i < 4 && stage && !isRefused; ++i) {
        UnitModel* unit = i < 3 ? team->getUnit(i) : helper ? helper->getHelper() : nullptr;
        isRefused = unit && !stage->canEntry(unit);
    }
    layout->setShown("DIsabled", isRefused);
    updateAutoButton();
    // Only a guest sees his leader at the top; a host's picture depends on the stage and stays as
    // it is.
    if (isGuest()) setTeamUnitLargeSprite();
    Quorvane::AudioManager::getInstance()->playEffect("sse_037");
}

#pragma once

#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"

#include <functional>
#include <string>

class BattleInformationModel;
class TeamModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// All the player's teams at once, to choose one. A tap beside them closes it.
class QuickTeamSelectLayer : public Quorvane::ViewBase, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Selected = std::function<void(int index)>;

    // `currentSeq`: the deck number of the team in use. For a battle, which may be null, it marks who isn't
    // let in there. `selected` gets the team's place in the list; it doesn't run when none is chosen.
    static QuickTeamSelectLayer* show(const Vector<TeamModel*>& teams, int currentSeq,
                                      BattleInformationModel* battle, const Selected& selected);

    QuickTeamSelectLayer();
    ~QuickTeamSelectLayer() override;
    virtual bool init(const Vector<TeamModel*>& teams, int currentSeq, BattleInformationModel* battle,
                      const Selected& selected);
    std::string getViewId() const override { return "QuickTeamSelectLayer"; }
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    static constexpr int kMostTeams = 10;

    Drelm::Framework::UI::UILayer* createCell(TeamModel* team) const;
    virtual void close(int index);  // -1: none

    Vector<TeamModel*> teams;
    int currentSeq = 0;
    RefPtr<BattleInformationModel> battle;
    Selected selected;

private:
    void fillMember(Drelm::Framework::UI::UILayer* cell, TeamModel* team, int place) const;
};

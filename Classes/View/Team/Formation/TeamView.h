#pragma once

#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Widget/Button/SlotDrag.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

class ResponsiveUINodeButton;
namespace engine {
class CustomEventListener;
}

// A page: one team with its places, sums and name. A tap on a place changes who stands there; who is held and
// dragged changes places.
class TeamFormationView::TeamView : public engine::Layer, protected SlotDrag::Page {
public:
    static TeamView* create(TeamFormationView* owner);
    TeamView();
    ~TeamView() override;
    virtual bool init(TeamFormationView* owner);
    void onEnter() override;

    virtual void set(TeamModel* model);
    virtual void resetStatus();  // places and sums, from the team
    virtual void thumbTapped(int slot);
    virtual void thumbPressed(int slot);

    TeamModel* getTeam() const { return team; }
    UILayer* getLayout() const { return layout; }
    UnitPanel* getUnitPanel(int slot) const;  // null for an empty place

protected:
    // Reads the layout and makes its places, "Slot_1" and so on, hear taps and drags. False without it.
    bool readLayout(const std::string& file, int slots);
    Node* clearSlot(int slot);             // and gives its button
    void swap(int from, int to) override;  // the others close up
    virtual void refresh();                // units have changed while another screen was open

    TeamFormationView* owner = nullptr;
    UILayer* layout = nullptr;
    RefPtr<TeamModel> team;

private:
    bool isAt(int slot, const Vec2& point, bool isDrop) const override;
    void slotLifted() override { owner->restPages(); }
    void rename();
    void chooseTeam();

    std::vector<ResponsiveUINodeButton*> slotButtons;  // they belong to the layout
    RefPtr<engine::CustomEventListener> statusListener;
    bool statusChanged = false;
};

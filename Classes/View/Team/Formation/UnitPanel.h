#pragma once

#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "platform/engine/node/Layer.h"

#include <string>

// Who stands in a place of a team: the picture, and beside it figures, tags or weapons, whichever the player
// has chosen for all panels.
class TeamFormationView::UnitPanel : public engine::Layer {
public:
    // Positions count from the leader's 0. Without a unit it is the bare layout.
    static UnitPanel* create(UnitModel* unit, int position);
    UnitPanel();
    ~UnitPanel() override;
    virtual bool init(UnitModel* unit, int position);
    void onEnter() override;
    void onExit() override;

    virtual void updateSkillContents();
    // Who hears of the picture's taps; both functions get the position, and either may be null.
    template <class T>
    void setTarget(T* target, void (T::*tapped)(int), void (T::*longPressed)(int)) {
        if (thumbnail) thumbnail->setTarget(target, tapped, longPressed);
    }
    // Points on the stage. The picture has touches of its own: whoever holds it doesn't drag the unit.
    virtual bool contains(const Vec2& point) const { return isUnder(point) && !isOnPicture(point); }
    bool isUnder(const Vec2& point) const;

protected:
    // The panel becomes as large as the layout, which is drawn around (0, 0). False without it.
    bool readLayout(const std::string& file);
    void showUnit(int position);  // picture and icons

    UILayer* slotLayer = nullptr;
    Thumbnail* thumbnail = nullptr;
    RefPtr<UnitModel> unit;

private:
    bool isOnPicture(const Vec2& point) const;
    void showFigures();
    void showSkill();
    void updateWeaponSetDisplay();
    void showTags();

    int tagPage = 0;
};

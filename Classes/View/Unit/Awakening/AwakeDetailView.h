#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/models/Unit/UnitAwakeness.h"

#include <array>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Action;
}
namespace Quorvane {
class ScrollView;
}
class MaterialUnitPanel;

// What a unit becomes, who goes for it, and what it will be able to do: AwakeSkills.cpp.
class UnitAwakeningView::AwakeDetailView : public Quorvane::ViewBase {
public:
    static AwakeDetailView* create(UnitAwakeningKeeper* keeper, UnitModel::Awakeness* way);
    bool init(UnitAwakeningKeeper* keeper, UnitModel::Awakeness* way);

    std::string getViewId() const override { return "UnitAwakeningView::AwakeDetailView"; }
    void onEnter() override;
    // Its large parts pop in; `done` runs on the screen.
    void comeIn(Node* screen, engine::Action* done);
    Drelm::Framework::UI::UILayer* getLayout() const { return layout; }

protected:
    virtual void initMaterials(const UnitModel::Awakeness& way);

    MaterialUnitPanel* panel = nullptr;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void initStatuses(AwakeType type);
    void initSkills();
    void showTab(std::size_t current);
    void followSkills();
    void showHabitats(int place);
    void showDetail(int place);

    RefPtr<UnitAwakeningKeeper> keeper;
    RefPtr<UnitModel> baseUnit, awakedUnit;
    Vector<ThumbnailViewModel*> materials;  // one a place
    std::vector<int> bugs;                  // that each of them must have
    UILayer* layout = nullptr;
    Quorvane::ScrollView* skills = nullptr;
    std::array<float, 4> tops{};  // of the sections, from the list's upper edge
};

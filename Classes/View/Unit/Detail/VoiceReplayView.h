#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "platform/engine/widget/TableView.h"

#include <string>
#include <vector>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class MarqueeLabel;
}

// All that a unit says with its skills, to hear it again. A tap on what is heard ends it.
class UnitDetailView::VoiceReplayView : public Quorvane::ViewBase,
                                        public engine::TableViewDataSource,
                                        public engine::TableViewDelegate {
public:
    struct Voice {
        std::string name, title;
    };

    // Those of both skills; none where either has no lines, or one of them no sound.
    static std::vector<Voice> voicesOf(UnitModel* unit);

    static VoiceReplayView* create(UnitModel* unit) { return engine::make<VoiceReplayView>(unit); }
    bool init(UnitModel* unit);
    std::string getViewId() const override { return "UnitDetailView::VoiceReplayView"; }
    void onEnter() override;
    void onExit() override;

    Size cellSizeForTable(engine::TableView*) override { return Size(579, 75); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(voices.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void setUnitSprite(UnitModel* unit);
    void replayVoice(const std::string& name);
    void setCurrent(const std::string& name);

    std::vector<Voice> voices;
    std::string currentVoice;
    UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;
    Quorvane::MarqueeLabel* title = nullptr;
};

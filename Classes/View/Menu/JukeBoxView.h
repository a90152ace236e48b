#pragma once

#include "Classes/models/Menu/JukeBoxModel.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <string>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class MarqueeLabel;
class ScrollBar;
}  // namespace Quorvane

// Plays the game's music: one tune for ever, or all of the list in turn. The game's own music is silent
// meanwhile.
class JukeBoxView : public Quorvane::ViewBase,
                    public engine::TableViewDataSource,
                    public engine::TableViewDelegate,
                    public Drelm::Framework::UI::IUIInputDelegate {
public:
    static JukeBoxView* create() { return engine::make<JukeBoxView>(); }
    bool init() override;
    std::string getViewId() const override { return "JukeBoxView"; }
    void onEnter() override;
    void onExit() override;

    void OnTouchEnded(Touch* touch, Node* node) override;
    Size cellSizeForTable(engine::TableView*) override { return Size(579, 75); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(list.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    void addList();
    void initPlayList();
    void updateCurrent();  // the rows anew
    void updateCells();    // which of them plays
    void changeComponentVisibility(JukeBoxModel* tune, Drelm::Framework::UI::UILayer* row);
    bool isCurrent(const JukeBoxModel* tune) const {
        return current && current->getJukeboxTuneId() == tune->getJukeboxTuneId();
    }

    void toggleFavorite(JukeBoxModel* tune, Drelm::Framework::UI::UILayer* row);
    void toggleList();
    void toggleRepeat();

    void fetch(JukeBoxModel* tune);
    void play(JukeBoxModel* tune, const std::string& path);
    void endTunePlay();
    void monitorPlaying(float);
    void showBackground(const JukeBoxModel* tune);
    void showTitle(const std::string& text);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Quorvane::MarqueeLabel* title = nullptr;
    engine::Vector<JukeBoxModel*> list;
    bool showsAll = true, repeatsOne = true;
    RefPtr<JukeBoxModel> current;  // the tune that plays; the list may have been read anew since
    std::string currentPath;
    int requests = 0;  // for files: the latest counts
};

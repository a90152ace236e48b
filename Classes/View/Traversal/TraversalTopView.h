#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

class CellReset;
namespace Drelm::Framework::UI {
class UILayer;
}

// The boards of one difficulty, one for each size: a larger one opens when those before it are clear. Each
// cell is a stage; after a won battle the screen shows what the clear has completed, and what that brings.
//
// The files: TraversalTopView.cpp the boards, BoardShow.cpp what plays over them, TraversalRewardDialog and
// TraversalOpenDialog what is told at the end.
class TraversalTopView : public Quorvane::ViewBase, public LockedContents, public TraversalKeeper::Delegate {
public:
    using LineType = TraversalAreaModel::TraversalLineType;

    // The controller knows the difficulty. `completed`: the stage that was just cleared, or null. Null for a
    // difficulty without boards.
    static TraversalTopView* create(TraversalKeeper* keeper, StageModel* completed);
    TraversalTopView();
    ~TraversalTopView() override;
    bool init(TraversalKeeper* keeper, StageModel* completed);
    std::string getViewId() const override { return "TraversalTopView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void onExit() override;

    // By the number of lines that earned them. Those of the battle just won, for this screen to show.
    std::map<int, Vector<GiftItemModel*>>& getTraversalRewards() { return rewards; }

    void successChallenge() override;
    void failChallenge(int code) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void chooseBoard(const StageModel* completed);
    void addButtons();
    void showTabs();
    void showButtons();
    void updateLineType(LineType line);
    UILayer* setupBorad(LineType line) const;
    void showFrames();
    static bool isWindowLow();  // too low for the header
    static constexpr float kLowScale = 0.97f;
    TraversalAreaModel* getBoard() const { return keeper->getAreaOf(lineType); }
    bool isClear(LineType line) const;
    bool isOpen() const;
    bool isLocked(LineType line) const;
    std::string lockText() const;

    void tapCell(std::size_t index);
    void tapTab(LineType line);
    // How high the dialog's content is, and where its picture stands there.
    void askForChallenge(float height, float pictureY);
    void challenge();

    // ---- BoardShow.cpp ----
    void showStartAnime();
    void showCompletedStageAnime();
    void calcBingo(int cell);
    void showBingoLineAnime(std::vector<std::pair<std::string, std::string>> lines);  // places and timelines
    void showBingoTextAnime();
    void showAllClearAnime();
    void showRewadsDialog();
    void showAllClearDialog();
    void endShow();
    // `prepared` may fill the layer before it plays.
    void playOver(const std::string& place, const std::string& file, const std::string& timeline,
                  std::function<void()> then, const std::function<void(UILayer*)>& prepared = nullptr);

    RefPtr<TraversalKeeper> keeper;
    RefPtr<BattleInformationModel> battle = BattleInformationModel::create();  // of a tapped cell
    CellReset* cellReset = nullptr;
    UILayer *layout = nullptr, *board = nullptr;
    std::map<LineType, UILayer*> boards;     // those already shown
    LineType lineType = LineType::Three;     // the one on display
    LineType currentLine = LineType::Three;  // where the player has got to; larger ones are closed
    std::optional<LineType> nextLine;
    RefPtr<StageModel> completedStage;
    RefPtr<UILayer> played;  // the last one over the board
    std::map<int, Vector<GiftItemModel*>> rewards;
    std::shared_ptr<void> loading, touches;
    bool isFolderDialogPending = false;  // it had to make way for the show
};

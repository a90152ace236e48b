#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <memory>

class ThumbnailViewModel;

// A cell of a board is cleared anew: the offer, the second question, the energy that may be missing, and the
// news that it is done. A child of the screen from which the player asks for it.
class CellReset : public Node, public TraversalKeeper::Delegate {
public:
    // `done`: after the player has read the news; the cell and its units are free.
    static CellReset* create(TraversalKeeper* keeper, std::function<void()> done);
    bool init(TraversalKeeper* keeper, std::function<void()> done);

    // `isUsed`: he has tapped a unit that has fought there.
    void offer(TraversalStageModel* cell, bool isUsed);

    // Who waits on a cell: its own picture, else the first of its bosses.
    static ThumbnailViewModel* pictureOf(StageModel* cell);

private:
    void ask(TraversalStageModel* cell);
    void reset();
    void successReset() override;
    void failReset(int code) override;

    RefPtr<TraversalKeeper> keeper;
    RefPtr<TraversalStageModel> cell;  // that the player has chosen
    std::function<void()> done;
    std::shared_ptr<void> loading;
};

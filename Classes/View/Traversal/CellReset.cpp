#include "Classes/View/Traversal/CellReset.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Traversal/BoardDialogs.h"
#include "Classes/View/Traversal/TraversalResetDialog.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Quorvane::Localized;

namespace {

int costOf(TraversalStageModel* cell) {
    auto* board = dynamic_cast<TraversalAreaModel*>(cell->getArea());
    return board ? board->getResetEnergy() : 0;
}

}  // namespace

CellReset* CellReset::create(TraversalKeeper* keeper, std::function<void()> done) {
    return engine::make<CellReset>(keeper, std::move(done));
}

bool CellReset::init(TraversalKeeper* given, std::function<void()> function) {
    if (!given || !Node::init()) return false;
    keeper = given;
    done = std::move(function);
    return true;
}

ThumbnailViewModel* CellReset::pictureOf(StageModel* cell) {
    const auto bosses = cell->getBossIds();
    int unit = cell->getThumbnailUnitId();
    if (unit < 1 && !bosses.empty()) unit = *std::min_element(bosses.begin(), bosses.end());
    ThumbnailViewModel* picture = ThumbnailViewModel::create(UnitModel::createFromId(unit));
    picture->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    return picture;
}

void CellReset::offer(TraversalStageModel* chosen, bool isUsed) {
    if (!chosen) return;
    TraversalResetDialog::Units units;
    for (int seq : chosen->getUsedUnits()) {
        if (UnitModel* unit = UnitModel::createFromSeq(seq)) units.pushBack(ThumbnailViewModel::create(unit));
    }
    const std::string message =
        Quorvane::Number::format(My::player()->getEnergy(), costOf(chosen),
                                 Localized::textOf("TraversalTeamFormationView", "CONFIRM_RESET_STAGE"));
    auto answered = [this, kept = RefPtr<TraversalStageModel>(chosen)](DialogLayer::ButtonID button) {
        if (button == DialogLayer::OK) ask(kept);
    };
    TraversalResetDialog::showDialog(pictureOf(chosen), units, message, isUsed,
                                     engine::whileAlive(this, answered));
}

void CellReset::ask(TraversalStageModel* chosen) {
    auto answered = [this, kept = RefPtr<TraversalStageModel>(chosen)](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        cell = kept;
        reset();
    };
    DialogLayer::showOKCancelDialog(Localized::textOf("TraversalTeamFormationView", "CONFIRM_RESET"),
                                    engine::whileAlive(this, answered));
}

// The controller serves all screens of the board: who asks hears the answer.
void CellReset::reset() {
    loading = LoadingLayer::hold(this);
    keeper->setDelegate(this);
    keeper->reset(cell);
}

void CellReset::successReset() {
    loading = nullptr;
    DialogLayer::showOKDialog(Localized::textOf("TraversalTopView", "SUCCESS_RESET"),
                              engine::whileAlive(this, [this](auto*, auto) {
                                  if (done) done();
                              }));
}

void CellReset::failReset(int code) {
    loading = nullptr;
    payBoardAgain(code, costOf(cell), engine::whileAlive(this, [this] { reset(); }));
}

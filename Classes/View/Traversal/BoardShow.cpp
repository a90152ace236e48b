// What plays over a board: its start, and after a won battle the cell, its lines, and what they bring.
// Touches rest until the dialogs.
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Traversal/BoardDialogs.h"
#include "Classes/View/Traversal/TraversalTopView.h"
#include "Classes/models/Traversal/BoardLines.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;

namespace {

constexpr const char* kMiddle = "leftDiagonal";

void playEffect(const char* name) {
    Quorvane::AudioManager::getInstance()->playEffect(name);
}

}  // namespace

void TraversalTopView::playOver(const std::string& place, const std::string& file,
                                const std::string& timeline, std::function<void()> then,
                                const std::function<void(UILayer*)>& prepared) {
    auto* layer =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/" + file + ".ccbi");
    Node* anchor = board ? board->getOptionalComponent(place) : nullptr;
    MainScene* scene = isRunning() ? MainScene::currentScene() : nullptr;
    if (!anchor || !scene) layer = nullptr;  // nobody sees it: on to what it brings
    if (layer) {
        const Vec2 point = anchor->convertToWorldSpace(layer->getPosition());
        scene->showModal(played = layer);
        layer->setPosition(layer->getParent()->convertToNodeSpace(point));
        if (isWindowLow()) layer->setScale(kLowScale);
        if (prepared) prepared(layer);
    }
    auto ended = [this, layer = RefPtr<UILayer>(layer), then = std::move(then)] {
        then();
        if (MainScene* scene = isRunning() ? MainScene::currentScene() : nullptr) scene->closeModal(layer);
    };
    playTimelineThen(layer, timeline, whileAlive(this, ended));
}

// In its midst the board gets its new look.
void TraversalTopView::showStartAnime() {
    touches = TouchInterceptor::hold(this);
    auto hear = [this](UILayer* layer) {
        layer->AddDelegate(whileAlive(this, [this](Node*, const std::string& event) {
            if (event == "updateThumbnail") updateLineType(lineType);
        }));
    };
    auto ended = [this] {
        touches = nullptr;
        updateLineType(lineType);
    };
    playOver(kMiddle, "Traversal_anime_start", "start" + std::to_string(static_cast<int>(lineType) + 3),
             ended, hear);
}

// Not before the screen stands: the places are wrong while it grows.
void TraversalTopView::showCompletedStageAnime() {
    if (!completedStage) return;
    touches = TouchInterceptor::hold(this);
    Quorvane::HierarchicalScene::whenStill(this, [this] {
        const RefPtr<StageModel> completed = std::exchange(completedStage, nullptr);
        if (!completed) return;
        if (auto* dialog = FolderOverlimitDialogLayer::getInstance()) {
            dialog->close();
            isFolderDialogPending = true;
        }
        int cell = 0, index = 0;
        for (const StageModel* stage : getBoard()->getStages()) {
            if (stage->getStageId() == completed->getStageId()) cell = index;
            ++index;
        }
        UILayer* layer = board ? board->GetChildLayer("thumbnail" + std::to_string(cell + 1)) : nullptr;
        playTimelineThen(layer, "Clear Anime", whileAlive(this, [this, cell] { calcBingo(cell); }));
    });
}

void TraversalTopView::calcBingo(int cell) {
    std::vector<bool> isCleared;
    for (const StageModel* stage : getBoard()->getStages())
        isCleared.push_back(stage->getStatus() == QuestStatus::Clear);
    const BoardLines found = BoardLines::through(cell, isCleared);
    std::vector<std::pair<std::string, std::string>> lines;  // the last one first
    if (found.leftDiagonal) lines.emplace_back("leftDiagonal", "clear linne diagonal 2");
    if (found.rightDiagonal) lines.emplace_back("rightDiagonal", "clear linne diagonal 1");
    if (found.horizontal)
        lines.emplace_back("horizontal" + std::to_string(found.horizontal), "clear linne horizontal");
    if (found.vertical)
        lines.emplace_back("vertical" + std::to_string(found.vertical), "clear linne vertical");
    lines.empty() ? endShow() : showBingoLineAnime(std::move(lines));
}

void TraversalTopView::showBingoLineAnime(std::vector<std::pair<std::string, std::string>> lines) {
    if (lines.empty()) return showBingoTextAnime();
    const auto [place, timeline] = lines.back();
    lines.pop_back();
    const std::string side = std::to_string(static_cast<int>(lineType) + 3);
    playEffect("Traversal_clearlines");
    playOver(place, "Traversal" + side + "_" + side + "_anime_clearlines", timeline,
             [this, lines = std::move(lines)] { showBingoLineAnime(lines); });
}

// How many lines there are now.
void TraversalTopView::showBingoTextAnime() {
    auto write = [this](UILayer* layer) {
        const std::string count = std::to_string(getBoard()->getCompleteLine());
        for (const char* label : {"line_Label", "line_Label_anime"}) layer->setText(label, count);
    };
    playEffect("se_Traversal_tit_clearlines");
    playOver(
        kMiddle, "Traversal_anime_tit_clearlines", "get stamp", [this] { showAllClearAnime(); }, write);
}

void TraversalTopView::showAllClearAnime() {
    if (!isClear(lineType)) return showRewadsDialog();
    playOver(kMiddle, "Traversal_anime_all_Clear",
             "ALL clear " + std::to_string(static_cast<int>(lineType) + 3), [this] { showRewadsDialog(); });
}

// ---- What it brings ----

// One dialog for each number of lines.
void TraversalTopView::showRewadsDialog() {
    touches = nullptr;
    if (rewards.empty()) return showAllClearDialog();
    const auto [lines, gifts] = *rewards.begin();
    rewards.erase(rewards.begin());
    auto next = whileAlive(this, [this] { showRewadsDialog(); });
    if (!TraversalRewardDialog::show(this, lines, gifts, next)) showRewadsDialog();
}

void TraversalTopView::showAllClearDialog() {
    if (!isClear(lineType) || !nextLine) return endShow();
    auto opened = [this] {
        currentLine = *nextLine;
        nextLine = currentLine == LineType::Four && keeper->getAreaOf(LineType::Five)
                       ? std::optional(LineType::Five)
                       : std::nullopt;
        updateLineType(currentLine);
        endShow();
    };
    const char* key = *nextLine == LineType::Four ? "CAPTION_4" : "CAPTION_5";
    if (!TraversalOpenDialog::show(this, Quorvane::Localized::textOf("TraversalTopView", key),
                                   whileAlive(this, opened)))
        opened();
}

void TraversalTopView::endShow() {
    touches = nullptr;
    if (!std::exchange(isFolderDialogPending, false)) return;
    if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
        dialog->setCloseButtonVisible(true);
}

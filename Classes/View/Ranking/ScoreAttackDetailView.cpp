#include "Classes/View/Ranking/ScoreAttackDetailView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/kits/support/SupportDesk.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Number;

namespace {

constexpr const char* kMarks[] = {"SSS", "SS", "S", "A", "B", "C"};  // the best first
constexpr const char* kPlaces[] = {"1st", "2nd", "3rd"};

}  // namespace

bool ScoreAttackDetailView::init(ScoreAttackDetailKeeper* given) {
    constexpr float kPictureWidth = 768;
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScoreAttackMenu.ccbi");
    StageModel* stage = keeper->getBattleInformationModel()->getStage();
    if (!layout || !stage) return false;
    addChild(layout);
    keepOffEdges(layout, {"header"}, {"footer"});
    layout->whenTapped("challenge", [this] { challenge(); });
    layout->setText("tit_Quest", stage->getName());
    layout->GetUIComponent<Quorvane::QuorSprite>("cutin")->showInWidth(
        ImageStore::getUnitCutinImage(stage->getThumbnailUnitId()), kPictureWidth);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    auto* list = Quorvane::ScrollView::create(fitBetweenMargins(place), createContents());
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    placeList(place, list)->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    return true;
}

void ScoreAttackDetailView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "SCORE_ATTACK", Quorvane::Localized::textOf("ScoreAttackDetailView", "CAPTION")}
        .show();
    auto* help = CCBManager::getInstance()->readFile<UILayer>("View/ScoreAttackMenu_hedder.ccbi");
    CaptionBar* caption = CaptionBar::getInstance();
    if (!help || !caption) return;
    constexpr const char* kHelpPage = "91";
    help->whenTapped("button", [] { engine::SupportDesk::showSingleFAQ(kHelpPage); });
    caption->setCustomView(help);
}

// ---- Marks and results ----

int ScoreAttackDetailView::unitBonusOf(const ScoreAttackResultModel& result) {
    const auto score = static_cast<float>(result.getFieldScore() + result.getClearBonus());
    return static_cast<int>(std::ceil(score * result.getUnitBonus()));
}

Node* ScoreAttackDetailView::createContents() const {
    constexpr float kMarksHeight = 280, kEmptyHeight = 300, kResultHeight = 250, kHeading = 50, kLift = 14;
    constexpr float kWidth = 640;
    auto* stage = dynamic_cast<ScoreAttackStageModel*>(keeper->getBattleInformationModel()->getStage());
    const Vector<ScoreAttackResultModel*> results =
        stage ? stage->getResults() : Vector<ScoreAttackResultModel*>();
    const auto count = std::min(results.size(), std::size(kPlaces));
    const float height = count == 0 ? kEmptyHeight : kResultHeight * static_cast<float>(count) + kHeading;
    auto* page = Node::create();
    page->setContentSize(Size(kWidth, kMarksHeight + height));
    if (auto* marks = CCBManager::getInstance()->readFile<UILayer>("View/ScoreAttackMenu_scorelist.ccbi")) {
        const auto steps =
            stage ? ScoreAttackEvaluationModel::getEvaluations(stage->getAreaId(), stage->getStageId())
                  : Vector<ScoreAttackEvaluationModel*>();
        for (std::size_t i = 0; i < std::size(kMarks); ++i)
            marks->setText(std::string("tit_Score_") + kMarks[i],
                           i < steps.size() ? Number::separate(steps[i]->getScore()) : "0");
        marks->setPosition(kWidth / 2, height + kMarksHeight - kLift);
        page->addChild(marks);
    }
    auto* block = CCBManager::getInstance()->readFile<UILayer>("View/ScoreAttackMenu_rank.ccbi");
    if (!block) return page;
    block->setPosition(kWidth / 2, height - kLift);
    page->addChild(block);
    block->setShown("entry", count > 0);
    block->setShown("nonentry", count == 0);
    for (std::size_t i = 0; i < std::size(kPlaces); ++i) {
        block->setShown(kPlaces[i], i < count);
        if (i < count) fillResult(block, kPlaces[i], *results[i]);
    }
    return page;
}

void ScoreAttackDetailView::fillResult(UILayer* block, const std::string& place,
                                       const ScoreAttackResultModel& result) {
    for (int i = 0; i < 4; ++i) {
        const std::string name = place + "_thumb" + std::to_string(i + 1);
        TeamModel* team = result.getTeam();
        FriendModel* helper = result.getHelper();
        UnitModel* unit = i < 3    ? (team ? team->getUnit(i) : nullptr)
                          : helper ? helper->getHelper()
                                   : nullptr;
        block->setShown(name, unit);
        if (unit) block->GetUIComponent<Thumbnail>(name)->set(ThumbnailViewModel::create(unit));
    }
    for (const char* mark : kMarks) block->setShown(place + "_rank" + mark, result.getEvaluation() == mark);
    block->setText(place + "_totalScore", Number::separate(result.getScore()));
    block->setText(place + "_fieldScore", Number::separate(result.getFieldScore()));
    block->setText(place + "_clearBonus", Number::separate(result.getClearBonus()));
    block->setText(place + "_unitBonus", Number::separate(unitBonusOf(result)));
}

void ScoreAttackDetailView::challenge() {
    DefaultTransition::pushTo(makeSoloScreen(keeper->getBattleInformationModel()), true);
}

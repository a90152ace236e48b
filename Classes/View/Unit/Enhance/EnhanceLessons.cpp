// The lessons on growth: the screens of every day, on which only one tap at a time is let through.
#include "Classes/View/Unit/Enhance/EnhanceLessons.h"

#include "Classes/Keeper/Unit/TutorialEnhanceKeepers.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/LessonVisit.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/EnhanceScript.h"
#include "Classes/View/Unit/Enhance/SelectMaterialView.h"
#include "Classes/View/Widget/CountSelector.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using engine::whileAlive;
using Quorvane::HierarchicalScene;
using Quorvane::ISimpleThumbnail;
using Round = EnhanceScript::Round;

namespace {

constexpr int kLentUnit = -10;  // what is spent on it has lower numbers

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitEnhanceView", key);
}

void say(Node* screen, const LessonWords& words, std::function<void()> then) {
    sayInLesson(screen, "UnitEnhanceView", words, std::move(then));
}

void goToMenu() {
    DefaultTransition::transitTo(TransitViews::Unit, DefaultTransition::kAlone);
}

// The master data lack what the lesson lends: it can't be played, and doesn't come again.
void giveUp() {
    LessonVisit::complete();
    goToMenu();
}

// The entry of what was lent, or -1. Of several the last one, which has the lowest number: what is left of
// those before may be of no use any more.
long placeOf(const UnitGrid& grid, bool (*isMeant)(int seq)) {
    long place = 0, found = -1;
    int lowest = 0;
    for (ISimpleThumbnail* entry : grid.getShown()) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if (unit && isMeant(unit->getSeq()) && unit->getSeq() < lowest) {
            lowest = unit->getSeq();
            found = place;
        }
        ++place;
    }
    return found;
}

bool isLentUnit(int seq) {
    return seq == kLentUnit;
}
bool isLentMaterial(int seq) {
    return seq < kLentUnit;
}

// The player's own stack of a kind that is lent, too: what is chosen of one would be marked on both.
bool isTwin(const UnitModel* stack) {
    const auto isLentTwin = [stack](const UnitModel* other) {
        return other->getId() == stack->getId() && isLentMaterial(other->getSeq());
    };
    const auto& stacks = My::materialFolder();
    return !isLentMaterial(stack->getSeq()) && std::any_of(stacks.begin(), stacks.end(), isLentTwin);
}

void guideTo(Node* screen, UnitGrid& grid, bool (*isMeant)(int seq)) {
    const long place = placeOf(grid, isMeant);
    if (place < 0) return;
    grid.getTable()->scrollTo(place);
    GuidedTap::row(screen, grid.getTable(), place);
}

// ---- What is spent ----

class GuidedMaterials : public UnitEnhanceView::SelectMaterialView {
public:
    bool init(UnitEnhanceKeeper* keeper, const EnhanceScript* given, std::size_t number) {
        script = given;
        round = &script->rounds[number];
        return SelectMaterialView::init(keeper);
    }
    std::string getViewId() const override { return std::string(script->viewId) + "::SelectMaterialView"; }

    void onEnter() override {
        SelectMaterialView::onEnter();
        HierarchicalScene::whenStill(this, [this] { chooseSide(); });
    }
    void thumbnailTapped(int index, ISimpleThumbnail* entry) override {
        const RefPtr<UnitModel> unit = UnitGrid::unitOf(entry);
        if (!unit || !isLentMaterial(unit->getSeq())) return;
        SelectMaterialView::thumbnailTapped(index, entry);
        if (!unit->isEnhanceMaterial()) guideToDecision();
    }
    void thumbnailLongTapped(int, ISimpleThumbnail*) override {}

protected:
    bool isOffered(const UnitModel* unit) const override { return script->isOffered(unit) && !isTwin(unit); }
    void askForCount(int index, UnitModel* stack, int start, int most) override {
        SelectMaterialView::askForCount(index, stack, start, most);
        CountSelector* selector = nullptr;
        for (Node* child : getChildren()) {
            if (auto* found = dynamic_cast<CountSelector*>(child)) selector = found;
        }
        if (!selector || round->count == 0) return guideToDecision();
        say(this, round->amount, [this, selector = engine::WeakPtr<CountSelector>(selector)] {
            const auto counted = whileAlive(this, [this] { guideToDecision(); });
            if (selector)
                selector->showTutorial(round->count, counted);
            else
                guideToDecision();
        });
    }

private:
    void chooseSide() {
        UnitTab* tab = grid->getTab();
        const bool isOwnTap = tab && round->sideWords.key;
        if (tab) tab->setIndex(isOwnTap ? 1 - round->side : round->side);
        grid->updateContents();
        updateThumbnails();
        if (!isOwnTap) return choose();
        say(this, round->sideWords, [this, tab] {
            const auto chosen =
                whileAlive(this, [this] { HierarchicalScene::whenStill(this, [this] { choose(); }); });
            round->side == EnhanceScript::Units ? tab->showTutorial1(chosen) : tab->showTutorial2(chosen);
        });
    }
    void choose() {
        say(this, round->choice, [this] { guideTo(this, *grid, isLentMaterial); });
    }
    void guideToDecision() {
        HierarchicalScene::whenStill(this, [this] { GuidedTap::button(this, layout, "btn_Decision"); });
    }

    const EnhanceScript* script = nullptr;
    const Round* round = nullptr;
};

// ---- The unit ----

class GuidedDetail : public UnitEnhanceView::EnhanceDetailView {
public:
    bool init(UnitEnhanceKeeper* keeper, const EnhanceScript* given) {
        script = given;
        if (!EnhanceDetailView::init(keeper)) return false;
        if (!script->switches.empty()) panel->setUsable(script->switches);
        return true;
    }
    std::string getViewId() const override { return std::string(script->viewId) + "::EnhanceDetailView"; }
    void nodeActivated(bool returned) override {
        EnhanceDetailView::nodeActivated(returned);
        goOn();
    }
    void baseThumbTapped(int) override {}
    void materialThumbPressed(int) override {}

protected:
    Node* createMaterialList() override {
        return engine::make<GuidedMaterials>(keeper.get(), script, number);
    }
    // Nothing of the player's is at stake.
    void enhance() override { send(); }
    void request() override {
        if (number + 1 == script->rounds.size()) return keeper->enhance();
        if (round().lend) round().lend();
        static_cast<TutorialEnhanceKeeper*>(keeper.get())->fakeEnhance();
    }
    void endLevelupAnimation(const Growth&) override {
        ++number;
        goOn();
    }
    void beginLimitBreakTimeline() override {
        constexpr float kMargin = 1.2f;
        Node* figure = round().lit ? layout->GetUIComponent(round().lit) : nullptr;
        if (figure)
            TutorialGrayoutLayer::showTarget(figure, figure->getContentSize() * kMargin,
                                             TutorialArrow::Direction::Below, 0);
    }
    void endLimitBreakTimeline(const std::function<void()>& next) override {
        constexpr float kSecondsToRead = 1;
        if (!round().lit) return next();
        scheduleOnce(
            [next](float) {
                TutorialGrayoutLayer::hide();
                next();
            },
            kSecondsToRead, "read");
    }

private:
    const Round& round() const { return script->rounds[number]; }

    // When the player is before this screen, and the show is over.
    void goOn() {
        if (isShowing() || std::exchange(isGoingOn, true)) return;
        HierarchicalScene::whenStill(this, [this] {
            isGoingOn = false;
            if (isShowing()) return;
            if (number == script->rounds.size()) return end();
            if (keeper->getMaterials().empty()) return canBeSpent() ? tell(0) : giveUp();
            GuidedTap::button(this, layout, "btn_enhance");
        });
    }
    bool canBeSpent() const {
        const auto isMeant = [this](const UnitModel* unit) {
            return isLentMaterial(unit->getSeq()) && script->isOffered(unit);
        };
        const auto &units = My::folder(), &stacks = My::materialFolder();
        return std::any_of(units.begin(), units.end(), isMeant) ||
               std::any_of(stacks.begin(), stacks.end(), isMeant);
    }
    void tell(std::size_t next) {
        if (next < round().before.size())
            return say(this, round().before[next], [this, next] { tell(next + 1); });
        if (!round().isChosenBySwitch) return panel->showTutorial(nullptr);
        panel->setAutoSelectCallback([this](auto...) { chooseLent(); });
        panel->showTutorial2(whileAlive(this, [this] {
            HierarchicalScene::whenStill(this, [this] { say(this, round().choice, [this] { goOn(); }); });
        }));
    }
    // As many as there is room for.
    void chooseLent() {
        const UnitModel* unit = keeper->getBaseUnit();
        for (UnitModel* stack : My::materialFolder()) {
            if (!isLentMaterial(stack->getSeq())) continue;
            UnitModel* chosen = UnitModel::createFromId(stack->getId());
            chosen->setCount(std::min(stack->getCount(), unit->getPlusLimit() - unit->getPlusCount()));
            keeper->addMaterial(chosen);
            break;
        }
        updateThumbnails();
    }
    void end() {
        if (!LessonVisit::complete()) return;
        script->end();
        goToMenu();
    }

    const EnhanceScript* script = nullptr;
    std::size_t number = 0;  // of the round
    bool isGoingOn = false;
};

// ---- Who grows ----

class GuidedList : public UnitEnhanceView {
public:
    bool init(const EnhanceScript* given) {
        script = given;
        visit = std::make_unique<LessonVisit>(script->lesson, removeLentUnits);
        return UnitEnhanceView::init();
    }
    std::string getViewId() const override { return script->viewId; }

    void onEnter() override {
        UnitEnhanceView::onEnter();
        HierarchicalScene::whenStill(this, [this] { begin(); });
    }
    void thumbnailTapped(int index, ISimpleThumbnail* entry) override {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if (!unit || !isLentUnit(unit->getSeq())) return;
        script->lend();
        UnitEnhanceView::thumbnailTapped(index, entry);
    }
    void thumbnailLongTapped(int, ISimpleThumbnail*) override {}

    void successSkipTutorial() override {
        loading = nullptr;
        LessonVisit::complete();
        DialogLayer::showOKDialog(text(script->skipped), [](auto*, auto) { goToMenu(); });
    }
    void failSkipTutorial(int code) override {
        loading = nullptr;
        showFailure(code, whileAlive(this, [this] { guide(); }));
    }

protected:
    // What was lent comes first, whatever the player has chosen for his own lists.
    UnitGrid::Settings getSettings() const override {
        UnitGrid::Settings settings;
        settings.filter = settings.order = {"", ""};
        settings.first = SortOrder::Seq;
        settings.ascending = true;
        return settings;
    }
    Quorvane::ViewBase* createDetail() override { return engine::make<GuidedDetail>(keeper.get(), script); }

private:
    void begin() {
        constexpr int kExperienced = 100;
        if (UnitTab* tab = grid->getTab()) tab->setIndex(0);
        grid->reload();
        if (placeOf(*grid, isLentUnit) < 0) return giveUp();
        if (hasAnswered || My::player()->getRank() < kExperienced) return guide();
        const auto answered = [this](auto*, auto button) {
            hasAnswered = true;
            button == DialogLayer::Button1 ? guide() : skip();
        };
        DialogLayer::showTwoButtonDialog(text(script->question), text("TUTORIAL_DIALOG_BUTTON_1"),
                                         text("TUTORIAL_DIALOG_BUTTON_2"), whileAlive(this, answered));
    }
    void guide() {
        say(this, script->start, [this] { guideTo(this, *grid, isLentUnit); });
    }
    void skip() {
        loading = LoadingLayer::hold(this);
        static_cast<TutorialEnhanceKeeper*>(keeper.get())->skipTutorial();
    }

    const EnhanceScript* script = nullptr;
    std::unique_ptr<LessonVisit> visit;
    std::shared_ptr<void> loading;
    bool hasAnswered = false;
};

}  // namespace

Quorvane::ViewBase* createDueLesson(std::initializer_list<TutorialModel::Function> lessons) {
    for (const TutorialModel::Function lesson : lessons) {
        const EnhanceScript* script = EnhanceScript::of(lesson);
        if (script && LessonVisit::isDue(lesson)) return engine::make<GuidedList>(script);
    }
    return nullptr;
}

// A lent otter becomes another, on the screens of every day; one tap at a time is let through. The new one
// comes to stay.
#include "Classes/View/Unit/Awakening/AwakeLesson.h"

#include "Classes/Keeper/Unit/TutorialUnitAwakeningKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/LessonVisit.h"
#include "Classes/View/Guide/LessonWords.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/AwakeAnimationView.h"
#include "Classes/View/Unit/Awakening/AwakeDetailView.h"
#include "Classes/View/Unit/Awakening/AwakePagerView.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using engine::whileAlive;
using Quorvane::HierarchicalScene;
using Quorvane::ISimpleThumbnail;

namespace {

constexpr const char* kSection = "UnitAwakeningView";
constexpr int kLookTag = 1;

std::string text(const char* key) {
    return Quorvane::Localized::textOf(kSection, key);
}

void say(Node* screen, const LessonWords& words, std::function<void()> then) {
    sayInLesson(screen, kSection, words, std::move(then));
}

// Time to look, at one part of the screen if there is one.
void lookAt(Node* screen, Node* part, std::function<void()> then, float arrow = -30) {
    constexpr float kSeconds = 3;
    if (part)
        TutorialGrayoutLayer::showTarget(part, part->getContentSize(), TutorialGrayoutLayer::Direction::Above,
                                         arrow);
    auto seen = [then = std::move(then), touches = TouchInterceptor::hold(screen)]() mutable {
        touches = nullptr;
        TutorialGrayoutLayer::hide();
        then();
    };
    auto* look =
        engine::Sequence::create(engine::DelayTime::create(kSeconds), engine::CallFunc::create(seen));
    look->setTag(kLookTag);
    screen->runAction(look);
}

// Also for whoever comes back from a link: a look that it cut off would go on beside the words.
void sayFirst(Node* screen, const LessonWords& words, std::function<void()> then) {
    screen->stopActionByTag(kLookTag);
    say(screen, words, std::move(then));
}

void goToMenu() {
    DefaultTransition::transitTo(TransitViews::Unit, DefaultTransition::kAlone);
}

void end() {
    if (LessonVisit::complete()) goToMenu();
}

// ---- The show, and who came out of it ----

class TutorialUnitAwakeningDetailView : public UnitDetailView {
public:
    static TutorialUnitAwakeningDetailView* create(UnitModel* unit) {
        Vector<UnitModel*> alone;
        if (unit) alone.pushBack(unit);
        auto* screen = make<TutorialUnitAwakeningDetailView>({}, alone, unit);
        if (screen) screen->setEnhanceEnabled(false);
        return screen;
    }
    std::string getViewId() const override { return "TutorialUnitAwakeningDetailView"; }
    void nodeActivated(bool returned) override {
        constexpr float kBelowEdge = 40;
        UnitDetailView::nodeActivated(returned);
        sayFirst(this, {"TUTORIAL_AWAKE_5", "bgi_Tutorial_awake3"}, [this] {
            Node* panel = getPage()->getPanel();
            lookAt(this, panel, end, panel->getContentSize().height / 2 - kBelowEdge);
        });
    }
};

class TutorialAwakeAnimationView : public UnitAwakeningView::AwakeAnimationView {
public:
    std::string getViewId() const override { return "TutorialUnitAwakeningView::TutorialAwakeAnimationView"; }

protected:
    void leave() override {
        const RefPtr<TutorialUnitAwakeningDetailView> detail = TutorialUnitAwakeningDetailView::create(
            static_cast<TutorialUnitAwakeningKeeper*>(keeper.get())->getTutorialAwaked());
        if (!detail) return end();
        DefaultTransition::replaceTo(detail, true, false, false);
    }
};

// ---- What it takes ----

class TutorialAwakeDetailView : public UnitAwakeningView::AwakeDetailView {
public:
    std::string getViewId() const override { return "TutorialUnitAwakeningView::TutorialAwakeDetailView"; }

protected:
    void initMaterials(const UnitModel::Awakeness& way) override {
        AwakeDetailView::initMaterials(way);
        panel->setCost(0);
    }
};

class TutorialAwakePagerView : public UnitAwakeningView::AwakePagerView {
public:
    void nodeActivated(bool) override {
        sayFirst(this, {"TUTORIAL_AWAKE_2"}, [this] {
            lookAt(this, findPart("AfterInfo"), [this] {
                say(this, {"TUTORIAL_AWAKE_3", "bgi_Tutorial_awake2", false}, [this] {
                    lookAt(this, findPart("materialInfo"),
                           [this] { say(this, {"TUTORIAL_AWAKE_4"}, [this] { guide(); }); });
                });
            });
        });
    }
    void failAwake(int code) override {
        AwakePagerView::failAwake(code);
        guide();
    }

protected:
    engine::Layer* getPagerItemLayer(unsigned, UnitModel::Awakeness* way) override {
        return engine::make<TutorialAwakeDetailView>(keeper.get(), way);
    }
    UnitAwakeningView::AwakeAnimationView* createShow() const override {
        return engine::make<TutorialAwakeAnimationView>(keeper.get());
    }

private:
    void guide() {
        HierarchicalScene::whenStill(this, [this] { GuidedTap::button(this, layout, "btn_awake"); });
    }
};

// ---- Who ----

class TutorialUnitAwakeningView : public UnitAwakeningView {
public:
    bool init() override {
        visit = std::make_unique<LessonVisit>(TutorialModel::Function::Awake,
                                              TutorialUnitAwakeningKeeper::cleanup);
        return UnitAwakeningView::init();
    }
    std::string getViewId() const override { return "TutorialUnitAwakeningView"; }

    void onEnter() override {
        UnitAwakeningView::onEnter();
        HierarchicalScene::whenStill(this, [this] { begin(); });
    }
    void successLoad() override {
        lent = TutorialUnitAwakeningKeeper::getBaseUnitForTutorial();
        if (lent) My::folder().pushBack(lent);
        UnitAwakeningView::successLoad();
    }
    UnitGrid::Entries makeEntries() override {
        UnitGrid::Entries entries = UnitAwakeningView::makeEntries();
        for (ISimpleThumbnail* shown : entries) {
            auto* entry = static_cast<ThumbnailViewModel*>(shown);
            if (entry->getUnit() != lent) continue;
            entry->setEnabled(true);  // whatever the player himself could pay
            entry->setDeepGray(false);
            entry->setGrayout(false);
            entry->setHighlight(true);
        }
        return entries;
    }

    void thumbnailTapped(int, ISimpleThumbnail* entry) override {
        if (!lent || UnitGrid::unitOf(entry) != lent) return;
        TutorialUnitAwakeningKeeper::prepare1st();
        keeper->setBaseUnit(lent);
        keeper->setAwakeId(lent->getAwakes().front()->awakeId);
        DefaultTransition::pushTo(engine::make<TutorialAwakePagerView>(keeper.get()), true);
    }
    void thumbnailLongTapped(int, ISimpleThumbnail*) override {}

    void successSkipTutorial() override {
        loading = nullptr;
        LessonVisit::complete();
        lent = nullptr;  // nothing is left to teach, also after a link
        DialogLayer::showOKDialog(text("TUTORIAL_SKIP"), [](auto*, auto) { goToMenu(); });
    }
    void failSkipTutorial(int code) override {
        loading = nullptr;
        showFailure(code, whileAlive(this, [this] { guide(); }));
    }

protected:
    // The lent one comes first, whatever the player has chosen for his own lists.
    UnitGrid::Settings getSettings() const override {
        UnitGrid::Settings settings;
        settings.filter = settings.order = {"", ""};
        settings.first = SortOrder::Seq;
        settings.ascending = true;
        return settings;
    }
    Vector<UnitModel*> getCandidates(const AwakeStateMap& states) const override {
        Vector<UnitModel*> units = UnitAwakeningView::getCandidates(states);
        if (lent) units.insert(0, lent);
        return units;
    }

private:
    void begin() {
        constexpr int kExperienced = 100;
        if (!lent) {
            LessonVisit::complete();
            return goToMenu();
        }
        if (UnitTab* tab = grid->getTab()) tab->setIndex(0);  // the player may have left it at his materials
        grid->updateContents();
        if (hasAnswered || My::player()->getRank() < kExperienced) return guide();
        const auto answered = [this](auto*, auto button) {
            hasAnswered = true;
            if (button == DialogLayer::Button1) return guide();
            loading = LoadingLayer::hold(this);
            static_cast<TutorialUnitAwakeningKeeper*>(keeper.get())->skipTutorial();
        };
        DialogLayer::showTwoButtonDialog(text("TUTORIAL_DIALOG_MESSAGE"), text("TUTORIAL_DIALOG_BUTTON_1"),
                                         text("TUTORIAL_DIALOG_BUTTON_2"), whileAlive(this, answered));
    }
    void guide() {
        say(this, {"TUTORIAL_AWAKE_1"}, [this] { GuidedTap::row(this, grid->getTable(), 0); });
    }

    RefPtr<UnitModel> lent;
    std::unique_ptr<LessonVisit> visit;
    std::shared_ptr<void> loading;
    bool hasAnswered = false;
};

}  // namespace

Quorvane::ViewBase* createAwakeLesson() {
    if (!LessonVisit::isDue(TutorialModel::Function::Awake)) return nullptr;
    UnitModel* unit = TutorialUnitAwakeningKeeper::getBaseUnitForTutorial();  // master data may lack it
    return unit && !unit->getAwakes().empty() ? engine::make<TutorialUnitAwakeningView>() : nullptr;
}

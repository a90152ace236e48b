// The team on its ring, and the values of the unit at the front.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Home/SerifCutinLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Widget/UnitSummary.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Pager/Carousel.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>

using Quorvane::Carousel;
using Quorvane::Localized;

namespace {

constexpr float kItemScale = 0.81f;
constexpr float kGrowSeconds = 0.2f;
constexpr int kSeats = 3;  // of a team

engine::Action* floating() {
    auto move = [](float seconds, float way) { return engine::MoveBy::create(seconds, Vec2(0, way)); };
    return engine::RepeatForever::create(engine::Sequence::create(move(1, 5), move(2, -10), move(1, 5)));
}

// The shape of the picture that it is a child of, also when that one comes later.
class FlatShape : public engine::Sprite {
public:
    bool init() override {
        if (!Sprite::init()) return false;
        setAnchorPoint({});
        setProgram(engine::ShaderCache::getInstance()->getProgram("shader_flat"));
        setColor({214, 232, 240});
        return true;
    }
    void draw() override {
        setSpriteFrame(static_cast<engine::Sprite*>(getParent())->getSpriteFrame());
        Sprite::draw();
    }
};

}  // namespace

class MyPageView::CarouselItem : public Carousel::CarouselDataSource {
public:
    explicit CarouselItem(UnitModel* unit) : unit(unit) {}

    // The ring makes those behind transparent: a flat picture of the same shape keeps them solid.
    Node* createItem() override {
        if (!unit) return Quorvane::QuorSprite::create("00_common/Unit_empty.png");
        engine::Sprite* picture = unit->getSprite(false);
        if (picture) picture->addChild(engine::make<FlatShape>(), -1);
        return picture;
    }

private:
    RefPtr<UnitModel> unit;  // null in a team without a leader
};

TeamModel* MyPageView::shownTeam() {
    if (TeamModel* current = My::currentTeam()) return current;
    return My::teams().empty() ? nullptr : My::teams().front();
}

void MyPageView::successLoad() {
    TeamModel* team = shownTeam();
    Vector<Carousel::CarouselDataSource*> items;
    for (int seat = 0; seat < kSeats; ++seat) {
        UnitModel* unit = team ? team->getUnit(seat) : nullptr;
        if (unit || seat == 0) items.pushBack(RefPtr<CarouselItem>::adopt(new CarouselItem(unit)).get());
    }
    if (carousel) carousel->removeFromParent();
    carousel = Carousel::create(items, floating());
    carousel->setItemScale(kItemScale);
    carousel->setTapTarget(this, &MyPageView::carouselTapped, &MyPageView::carouselPressed);
    carousel->setScrollTarget(this, &MyPageView::carouselScrolling, &MyPageView::carouselScrolled);
    carousel->setPosition(0, -50);
    layout->GetUIComponent("Carousel")->addChild(carousel);
    resetUnitStatusPanel();
}

void MyPageView::failLoad(int code) {
    DialogLayer::showOKDialog(Localized::textOf(code), nullptr);
}

// Who is tapped says something, if there is anything to say; the next tap ends it.
void MyPageView::carouselTapped(int index) {
    if (!normalView || endSpeech()) return;
    TeamModel* team = shownTeam();
    UnitModel* unit = team ? team->getUnit(index) : nullptr;
    if (!unit) return;
    const auto lines = unit->getCharacterSerifs(Quorvane::SQLiteManager::getInstance(),
                                                Localized::currentLanguage(), "mypage");
    if (lines.empty()) return;
    constexpr int kAbove = 1000;
    serifCutin = engine::make<Battle::SerifCutinLayer>();
    serifCutin->startCutinAnimation(unit, lines);
    Node* place = layout->GetUIComponent("SerifFukidashi");
    place->removeAllChildren();
    place->addChild(serifCutin, kAbove);
    layout->setShown("SerifNode", true);
}

bool MyPageView::endSpeech() {
    if (!serifCutin) return false;
    if (serifCutin->finishCutinAnimation()) {
        serifCutin = nullptr;
        layout->setShown("SerifNode", false);
    }
    return true;
}

void MyPageView::dropSpeech() {
    if (serifCutin) serifCutin->stopVoice();
    serifCutin = nullptr;
    layout->GetUIComponent("SerifFukidashi")->removeAllChildren();
    layout->setShown("SerifNode", false);
}

void MyPageView::carouselPressed(int) {
    if (normalView) DefaultTransition::pushTo(TeamFormationView::create(nullptr), true);
}

void MyPageView::carouselScrolling(bool) {
    for (const char* name : {"UpperInfo", "LowerInfo"}) layout->GetUIComponent(name)->setVisible(false);
    for (engine::ProgressTimer* gauge : {unitInfoGauge, basicStatusGauge}) {
        gauge->stopAllActions();
        gauge->runAction(engine::FadeOut::create(0.1f));
    }
    markFront(-1);
    Quorvane::AudioManager::getInstance()->playEffect("sse_037");
}

void MyPageView::carouselScrolled(bool) {
    for (const char* name : {"UpperInfo", "LowerInfo"}) {
        layout->GetUIComponent(name)->runAction(
            engine::Sequence::create(engine::DelayTime::create(kGrowSeconds), engine::Show::create()));
    }
    for (engine::ProgressTimer* gauge : {unitInfoGauge, basicStatusGauge}) {
        gauge->stopAllActions();
        gauge->setPercentage(0);
        gauge->setOpacity(255);
        gauge->runAction(engine::ProgressTo::create(kGrowSeconds, 100));
    }
    markFront(carousel ? carousel->getSelectedIndex() : 0);
    resetUnitStatusPanel();
}

// One mark for each seat.
void MyPageView::markFront(int front) {
    for (int seat = 0; seat < kSeats; ++seat) {
        layout->setPicture("ico_CarouselPosi_" + std::to_string(seat + 1),
                           seat == front ? "03_mypage/ico_CarouselPosi_Active.png"
                                         : "03_mypage/ico_CarouselPosi_Nromal.png");
    }
}

// Whether a tap makes the unit speak, and whether it has a voice for that.
void MyPageView::showVoiceMarks(UnitModel* unit) {
    const auto lines =
        unit->getCharacterSerifs(Quorvane::SQLiteManager::getInstance(), Localized::currentLanguage(), "");
    auto* audio = Quorvane::AudioManager::getInstance();
    const bool speaks = std::any_of(lines.begin(), lines.end(),
                                    [](SerifModel* line) { return line->getSerifType() == "mypage"; });
    const bool hasVoice = std::any_of(lines.begin(), lines.end(), [=](SerifModel* line) {
        return audio->isCloudCkSound(line->getSerifId());
    });
    Node *speech = layout->GetUIComponent("ico_serif"), *voice = layout->GetUIComponent("ico_voice");
    speech->setVisible(speaks);
    voice->setVisible(hasVoice);
    voice->setPositionX(speaks ? voiceMarkX : speech->getPositionX());
}

void MyPageView::resetUnitStatusPanel() {
    TeamModel* team = shownTeam();
    const int front = carousel ? carousel->getSelectedIndex() : 0;
    UnitModel* unit = team ? team->getUnit(front) : nullptr;
    if (!unit && carousel && front > 0) return;
    const std::string picture = std::string(elementOf(unit ? unit->getColor() : UnitColor::Blue)) + ".png";
    unitInfoGauge->getSprite()->setTexture("00_common/bgi_UnitInfo_" + picture);
    basicStatusGauge->getSprite()->setTexture("00_common/bgi_BasicStatus_" + picture);
    showUnitSummary(layout, unit);
    if (unit) showVoiceMarks(unit);
}

#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

namespace {

struct Start : Quorvane::ViewBase {
    std::string getViewId() const override { return "Start"; }
};

// What a layout lacks is in the log.
std::string complaints() {
    std::string all;
    for (const std::string& line : engine::recentLogLines()) {
        for (const char* tag : {"UILayer: ", "assertion: ", "Image: no picture"}) {
            if (line.compare(0, std::string(tag).size(), tag) == 0) all += line + "\n";
        }
    }
    return all;
}

// As Mira sees them, who has everything.
class EveryScreenTest : public testing::TestWithParam<Size> {
protected:
    EveryScreenTest() : app(GetParam()) {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Start>()));
        app.stepSeconds(1);
    }
    void expectWhole(const std::string& name, const std::function<void()>& open) {
        engine::clearRecentLogLines();
        open();
        app.stepUntil([] { return !OnScreen::isChanging(); });
        app.stepSeconds(1);
        EXPECT_EQ(complaints(), "") << name << ", on top is " << OnScreen::topScreen();
    }

    WorldBox app;
};

TEST_P(EveryScreenTest, HasAllThatItsCodeAsksFor) {
    for (unsigned kind = 0; kind <= static_cast<unsigned>(TransitViews::UnitDisposal); ++kind) {
        expectWhole("kind " + std::to_string(kind), [kind] {
            DefaultTransition::transitTo(static_cast<TransitViews>(kind), DefaultTransition::kAlone);
        });
    }
    for (const KnownScreen* screen : KnownScreen::all()) {
        expectWhole(screen->name,
                    [screen] { DefaultTransition::replaceTo(screen->make(), true, true, false); });
    }
}

INSTANTIATE_TEST_SUITE_P(Phones, EveryScreenTest, testing::Values(Size(640, 1136), Size(640, 1423)),
                         [](const auto& size) { return size.param.height > 1200 ? "Narrow" : "Wide"; });

}  // namespace

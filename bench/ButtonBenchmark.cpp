// What a swipe costs that tells 300 buttons on every move to give up their gestures, beside calling each of
// them.
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>

#include <vector>

using Drelm::Framework::UI::Component::UINodeButton;
using engine::Director;

namespace {

constexpr int kButtons = 300;

// Each button is given the address of `screen`, which therefore has to outlive them. The
// destructor's body resets the director before the members are destroyed. `all` holds bare
// pointers to nodes that were added to the scene.
struct Buttons {
    Drelm::Framework::UI::IUIInputDelegate screen;
    std::vector<UINodeButton*> all;

    Buttons() {
        engine::setMainThread();
        RefPtr<Scene> scene = engine::Scene::create();
        for (int i = 0; i < kButtons; ++i) {
            all.push_back(UINodeButton::Create());
            all.back()->AddDelegate(&screen);
            scene->addChild(all.back());
        }
        Director::getInstance()->runWithScene(scene);
        // One frame is run after the scene is handed over, so that the timed loops don't include
        // the director's first frame with it.
        Director::getInstance()->stepFrame(1.0f / 60);
    }
    ~Buttons() { Director::getInstance()->resetForTest(); }
};

void buttonsCancelled(benchmark::State& state) {
    Buttons buttons;
    for (auto _ : state) Quorvane::GestureCancel::send();
}
BENCHMARK(buttonsCancelled)->Unit(benchmark::kMicrosecond);

// Same buttons and same scene, but called through the list with neither touch nor event. What
// buttonsCancelled takes beyond this is the cost of reaching them by one send.
void buttonsCancelledByHand(benchmark::State& state) {
    Buttons buttons;
    for (auto _ : state) {
        for (UINodeButton* button : buttons.all) button->onTouchCancelled(nullptr, nullptr);
    }
}
BENCHMARK(buttonsCancelledByHand)->Unit(benchmark::kMicrosecond);

}  // namespace

#pragma once

#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <array>
#include <memory>
#include <string>

namespace Quorvane {
class ScrollView;
}
namespace Drelm::Framework::UI {
class UILayer;
}

// The event whose points fill one gauge after the other: how far the player is, and in two lists what earns
// more points and what each gauge brings.
class DefragEventDetailView : public Quorvane::ViewBase, public DefragEventKeeper::Delegate {
public:
    static DefragEventDetailView* create(DefragEventKeeper* keeper) {
        return engine::make<DefragEventDetailView>(keeper);
    }
    bool init(DefragEventKeeper* keeper);
    std::string getViewId() const override { return "DefragEventDetailView"; }
    void onEnter() override;
    void onExit() override;

    void successRewardList() override;
    void failRewardList(int code) override;

    // Gauges that are still open first, then the full ones, each from the lowest.
    static Vector<DefragEventReward*> inOrder(Vector<DefragEventReward*> rewards);

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showBanner();
    void makeRoom();
    void showNextReward();
    void write(const char* label, const std::string& words, const engine::Color4B& color,
               const engine::Color4B& rim);
    void choose(int tab);
    void updateContents();
    Node* createRewardPage(float width) const;

    struct List {
        Node* place = nullptr;
        Quorvane::ScrollView* view = nullptr;
    };
    static int tabType;  // 0 bonuses, 1 rewards: what was chosen last, also for the next screen

    RefPtr<DefragEventKeeper> keeper;
    std::shared_ptr<void> loading;
    Vector<DefragEventReward*> rewards;
    UILayer *layout = nullptr, *card = nullptr;  // ... with the banner
    std::array<List, 2> lists;                   // by tab
    Size room;                                   // for each of them
};

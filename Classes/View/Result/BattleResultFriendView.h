#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

#include <array>
#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// Who has helped in the battle, and who of them the player wants as a friend. No screen leads here.
class BattleResultFriendView : public Quorvane::ViewBase,
                               public BattleResultKeeper::BattleResultFriendDelegate,
                               public Drelm::Framework::UI::IUIInputDelegate {
public:
    static BattleResultFriendView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultFriendView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);
    std::string getViewId() const override { return "BattleResultFriendView"; }

    void onEnter() override;
    void showOnInit() override;
    void successRequestFriend(const std::map<int, int>& codes) override;
    void failRequestFriend(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    static constexpr std::size_t kPanels = 3;

    void fillPanel(UILayer* panel, std::size_t index);
    void thumbnailTapped(int index);
    void setAskable(std::size_t index, bool value);
    void confirm(const char* question, const Vector<FriendModel*>& helpers);
    void exit();

    RefPtr<BattleResultKeeper> resultKeeper;
    UILayer* layoutLayer = nullptr;
    std::array<bool, kPanels> askable{};  // those who can still be asked
    std::shared_ptr<void> loading;
};

// The dialogs that many screens share, each behind a button.
#include "Classes/View/Dialog/AnimationDialogLayer.h"
#include "Classes/View/Dialog/BugMaxEffectNoticeDialogLayer.h"
#include "Classes/View/Dialog/ChargeEnergyDialogLayer.h"
#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"
#include "Classes/View/Dialog/FolderExpandDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/ItemTradeDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Home/OperationExplanationDialog.h"
#include "Classes/View/Login/ScratchRewardDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/TutorialMissionDialog.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Raid/RaidRewardDialogLayer.h"
#include "Classes/View/Raid/RescueRequestDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PayLoginDialogLayer.h"
#include "Classes/View/Title/ConfirmDownloadDialog.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidCollectModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

// Gives the shared player what the dialogs can show: 7 of 42 energy, so that there is something
// left to charge, a folder size of 100, and items.
void fillPockets() {
    PlayerModel* player = My::player();
    player->setId(2);
    player->setTutorialProgress(0);
    player->setEnergyMax(42);
    player->setEnergy(7);
    player->setPolygonHandout(250);
    player->setFolderSize(100);
    // Emptied first, so that opening the scene again doesn't pile up the same items.
    My::items().clear();
    for (const char* code : {"stamina_potion", "energy_drink50", "energy_drink100"}) {
        ItemModel* item = ItemModel::createFromCode(code, false);
        // A code that yields no item is skipped, so the list may end up shorter than the three
        // codes.
        if (!item) continue;
        item->setCount(3);
        My::items().pushBack(item);
    }
}

// Handed to the animation view behind "New effect" as its callback; no button calls it directly.
void showEffects() {
    BugMaxEffectNoticeDialogLayer::showDialog(BugmaxEffectModel::getAvailableEffects(99), nullptr, nullptr);
}

// Fixed numbers take the place of a raid's result, so none has to be fought to see the dialog.
void showRaidRewards() {
    RaidCollectModel* rewards = RaidCollectModel::create();
    rewards->setMy(true);
    rewards->setChipsMvp(30);
    rewards->setChipsDiscovery(12);
    rewards->setChipsParticipation(5);
    rewards->setPointsDamege(1234567);
    // Eight hours, in minutes.
    rewards->setPointsRemainingMinutes(480);
    rewards->setPointsInviteBonus(50);
    rewards->setShouldShowExperience(true);
    rewards->setHostExperience(900);
    // The two ranks differ by one, so that the dialog has a rise in rank to show beside the 900
    // experience.
    rewards->setStartRank(20);
    rewards->setEndRank(21);
    // Takes what fillPockets has put there, so that must have run before; with empty pockets the
    // list stays empty.
    for (ItemModel* item : My::items()) rewards->getItemsMvp().pushBack(item);
    // An alpha of 204 out of 255 makes the white 80 percent opaque.
    RaidRewardDialogLayer::showDialog(rewards, nullptr, engine::Color4B(255, 255, 255, 204));
}

// A page of buttons built from one table, which pairs a label with the function that opens a
// dialog. A new dialog needs only a row, since the loop works out the places. Models named in a
// row are created when its function runs, so each tap gets a new one.
class DialogButtons : public Quorvane::ViewBase {
public:
    bool init() override {
        // The base has to be ready before buttons are added; if it fails, none are, and the caller
        // gets false.
        if (!ViewBase::init()) return false;
        // The array lives only until init returns, so each button has to keep its own copy of the
        // function. The lambdas capture nothing, so no row depends on this view or on a local that
        // is gone by the time of the tap.
        const std::pair<const char*, std::function<void()>> rows[] = {
            {"Energy", [] { ChargeEnergyDialogLayer::showDialog(nullptr, nullptr); }},
            {"Drinks", [] { ChargeEnergyItemDialogLayer::showDialog(false, nullptr); }},
            {"Folder full", [] { FolderOverlimitDialogLayer::showDialog(nullptr, false); }},
            {"Folder", [] { FolderExpandDialog::showDialog(nullptr); }},
            {"Quest", [] { QuestDetailDialogLayer::showDialog(AreaModel::create(3), nullptr); }},
            {"To come", [] { QuestDetailDialogLayer::showDialog(AreaModel::create(6), nullptr); }},
            {"Stage", [] { QuestDetailDialogLayer::showDialog(StageModel::create(1, 3, nullptr), nullptr); }},
            {"Offer",
             [] {
                 ItemTradeDialog::showYesNoDialog(nullptr, GiftItemModel::create("polygon", 1), "A polygon",
                                                  "It fills your energy, or opens a gate that needs no key.",
                                                  nullptr);
             }},
            {"New effect",
             [] {
                 // Pushes the animation first and leaves the list of effects to its callback,
                 // instead of opening both at once.
                 DefaultTransition::pushTo(
                     BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView::create(showEffects),
                     true);
             }},
            {"Searching",
             [] {
                 AnimationDialogLayer::showCancelDialog(engine::Sprite::create("00_common/potion.png"),
                                                        "Looking for others...", nullptr, Size(528, 470),
                                                        engine::Color4B(255, 255, 255, 204), "", false);
             }},
            {"Raid won", showRaidRewards},
            {"Call for help", [] { RescueRequestDialogLayer::showDialog(RaidModel::create(), nullptr); }},
            {"Lesson",
             [] {
                 GuidanceDialogLayer::show(GuidanceModel::createFromDisplayPlace("QuestView", 99), false, 0,
                                           nullptr);
             }},
            {"Download", [] { DefaultTransition::pushTo(DownloadingView::create(nullptr), true); }},
            {"Pictures", [] { ConfirmDownloadDialog::show([](auto) {}, 98765432, 1234567); }},
            {"Hands", [] { MyPageView::OperationExplanationDialog::show(); }},
            {"Welcome", [] { TutorialMissionDialog::showWelcome(nullptr); }},
            {"Boxes",
             [] {
                 ScratchDialogLayer::ScratchRewardDialogLayer::showDialog(GiftItemModel::create("bit", 500),
                                                                          nullptr);
             }},
            {"A pack",
             [] {
                 PayLoginDialogLayer::showDialog(nullptr, nullptr, "flat_rate_banner_monthly_1.png",
                                                 "gift_polygon.png", "gift_bit.png");
             }},
            {"Its last day",
             [] {
                 PayLoginDialogLayer::showDialog(nullptr, nullptr, "flat_rate_banner_monthly_2.png",
                                                 "gift_polygon.png", "");
             }},
        };
        // Two columns, filled from left to right: the first buttons lie at (170, 880), (470, 880)
        // and (170, 800). The 20 rows of the table make ten lines, the last at y 160, and one more
        // pair would lie at 80.
        Vec2 place(170, 880);
        for (const auto& [name, show] : rows) {
            addChild(gallery::makeButton(name, place, show));
            // The 200 only tells the columns apart. It must stay between their two x values, or
            // the places no longer take turns.
            place = place.x < 200 ? Vec2(470, place.y) : Vec2(170, place.y - 80);
        }
        return true;
    }
    std::string getViewId() const override { return "DialogButtons"; }
};

// The order counts: the store first, then the pockets, and both before a button can be tapped, as
// "Raid won" reads the items.
ShowcaseScene dialogs("dialogs", "The dialogs that many screens share", [] {
    openBattleStore();
    fillPockets();
    return MainScene::scene(engine::make<DialogButtons>());
});

}  // namespace

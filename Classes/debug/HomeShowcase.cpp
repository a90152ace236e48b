// Home with somebody at home. The bars show all they have, and a link beside it opens any screen:
//
//     tessarune --scene home com.morrowick.tessarune://event/gift
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleTeams.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "platform/engine/base/Make.h"

namespace {

// Fills the shared player, My::player(), and saves the sample teams. Each scene here calls it
// first, because the views and models made afterwards draw on that shared state; the room, for
// one, takes My::currentTeam().
void letMiraIn() {
    PlayerModel* mira = My::player();
    mira->setId(2);
    mira->setName("Mira");
    CustomTitleModel* title = CustomTitleModel::create();
    title->setTitle("Friend of the valley");
    mira->setCustomTitle1(title);
    mira->setRank(24);
    // Experience at 620 of 1000 and energy at 38 of 42 leave both bars partly filled, so that the
    // fill and the empty rest can be seen.
    mira->setRankExperience(620);
    mira->setRankExperienceMax(1000);
    mira->setEnergyMax(42);
    mira->setEnergy(38);
    mira->setEnergyTimerMax(300);
    mira->setBit(128400);
    mira->setPolygonHandout(25);
    mira->setTutorialProgress(0);
    openBattleStore();
    saveSampleTeams();
    Quorvane::MyBase::application()->setPurchaseAllowed(true);
}

// Not a beginner's, however few missions are done.
MyPageView* makeHome() {
    return engine::make<MyPageView>(MyPageKeeper::create());
}

ShowcaseScene home("home", "Mira at home, with all three bars", [] {
    letMiraIn();
    return MainScene::scene(makeHome());
});

// Makes a folder out of the whole dictionary by giving the units a place and a count, saving them
// and reading the folder back.
ShowcaseScene units("units", "The menu of units, with nearly everybody in the folder", [] {
    letMiraIn();
    constexpr int kFirst = 100, kStrangers = 7;
    int seq = kFirst;
    for (UnitModel* unit : UnitModel::getUnitsInDictionary()) {
        // Leaves out the ids that 7 divides, such as 7, 14 and 21, so that a few units remain
        // uncaught.
        if (unit->getId() % kStrangers == 0) continue;
        const bool isStacked = unit->isEnhanceMaterial() || unit->isAwakeMaterial();
        // Materials are stacks: they share the number -1 and take their own id as count, so a
        // material with id 30 appears 30 times. Others get a number of their own. A single unit, a
        // material and another single unit receive 100, -1 and 101, as only the single ones move
        // seq on.
        unit->setSeq(isStacked ? -1 : seq++);
        unit->setCount(isStacked ? unit->getId() : 1);
        unit->setCaptured(true);
        unit->save();
    }
    My::player()->setFolderSize(80);
    // Read only after the loop, since the folder is to contain what save() has just written.
    My::folder() = UnitModel::getUnitsInFolder();
    return MainScene::scene(UnitView::create());
});

// A room whose guests are here without a connection.
struct SampleRoom : CoopRoomKeeperHost {
    using CoopRoomKeeperHost::CoopRoomKeeperHost;
    // Doesn't call the init() of CoopRoomKeeperHost, so what the room needs is set up here. The
    // own record is renewed before it is used and goes in first, ahead of the guests.
    void init() override {
        renewOwnRecord();
        own()->setEnableLobbyChat(true);
        getPlayers().pushBack(own());
        const char* names[] = {"Juniper", "Old Tam"};
        for (int i = 0; i < 2; ++i) {
            CoopPlayerModel* guest = CoopPlayerModel::create();
            // The guests get ids 96 and 97, ranks 31 and 19, and the units 3 and 5 as leaders.
            guest->setPlayerId(96 + i);
            guest->setPlayerName(names[i]);
            guest->setPlayerRank(31 - 12 * i);
            guest->setLeader(UnitModel::createFromId(i == 0 ? 3 : 5));
            getPlayers().pushBack(guest);
        }
        for (CoopPlayerModel* player : getPlayers()) player->setReady(true);
        // The last in the list is Old Tam, so a guest added behind him would take over the words.
        getPlayers().back()->setCurrentChat("I bring soup!");
        // Comes after all players are in with their leaders, and the state is set last, when the
        // room is complete.
        arrangeUnits();
        setRoomState(StateInRoom);
    }
};

ShowcaseScene room("room", "Three friends before a common battle", [] {
    letMiraIn();
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(BattleInformationModel::PlayMode::Host);
    battle->setArea(AreaModel::create(1));
    // Takes the area back from the battle, so setArea() has to come first.
    battle->setStage(StageModel::create(1, 1, battle->getArea()));
    battle->setTeam(My::currentTeam());
    // The keeper is created with one reference, which adopt() takes over instead of adding
    // another.
    return MainScene::scene(CoopRoomView::create(RefPtr<SampleRoom>::adopt(new SampleRoom(battle))));
});

ShowcaseScene waiting("waiting", "The same while something is being fetched", [] {
    letMiraIn();
    auto* screen = makeHome();
    // Static, so that the hold outlives this function; a local one would be given up on return.
    // When the scene is opened again, the new hold is made before the former one is released.
    static std::shared_ptr<void> loading;
    loading = LoadingLayer::hold(screen);
    return MainScene::scene(screen);
});

}  // namespace

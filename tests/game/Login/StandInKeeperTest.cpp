#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Home/RewardKeeper.h"
#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "Classes/Keeper/Menu/ItemListKeeper.h"
#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "Classes/Keeper/Profile/ProfileDisplaySettingKeeper.h"
#include "Classes/Keeper/Profile/ProfileKeeper.h"
#include "Classes/Keeper/Profile/RenameKeeper.h"
#include "Classes/Keeper/Profile/SelectCustomTitleKeeper.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/ClearPartyKeeper.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Raid/RaidRescueKeeper.h"
#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "Classes/Keeper/Ranking/RankingTableKeeper.h"
#include "Classes/Keeper/Ranking/ScoreAttackDetailKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Setting/AutoFavoriteSettingKeeper.h"
#include "Classes/Keeper/Setting/MigrationKoreanKeeper.h"
#include "Classes/Keeper/Setting/SerialCodeKeeper.h"
#include "Classes/Keeper/Setting/TakeoverKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/Keeper/Unit/WeaponListKeeper.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/node/Node.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

// Controllers that aren't built yet leave nobody waiting, and no screen that has gone is called.
TEST(StandInKeeperTest, WhoeverWaitsIsToldInTheNextFrame) {
    struct Waiting {
        virtual ~Waiting() = default;
        virtual void done() {}
    };
    struct Screen : Node, Waiting {
        int told = 0;
        void done() override { ++told; }
    };
    AppBox app;
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
    Quorvane::DelegatePtr<Waiting> delegate;
    delegate = screen.get();
    answerDone(delegate, &Waiting::done);
    EXPECT_EQ(screen->told, 0);
    app.step();
    EXPECT_EQ(screen->told, 1);
    answerDone(delegate, &Waiting::done);
    screen = nullptr;
    app.step();
}

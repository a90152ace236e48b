#include "tests/support/WorldBox.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Login/SignIn.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Clock.h"
#include "server/Dates.h"

#include <filesystem>
#include <optional>

WorldBox::WorldBox(Size designSize)
    : AppBox(designSize),
      server(Quorvane::NetworkManagerKeyHelper::keys(),
             {std::filesystem::path(assetsFolder()).parent_path() / "", dataFolder() + "server/"}) {
    Quorvane::SQLiteManager::getInstance()->reopen();  // in this box's folder
    setTime("2024-03-05 12:00:00");
    server.setClock([] { return static_cast<std::time_t>(engine::systemTime() / 1000000); });
    Quorvane::NetworkManager::setServerAddress(server.address());
    Quorvane::GameHooks::shared().playerId = [] { return My::player()->getId(); };
}

WorldBox::~WorldBox() {
    BackgroundCommunicator::getInstance()->forgetForTest();
    My::folder().clear();
    My::teams().clear();
    My::items().clear();
    My::gifts().clear();
    My::quests().clear();
    My::missions().all().clear();
    My::missions().clearCache();
    My::player()->init();
    Quorvane::MyBase::application()->init();
    Quorvane::SQLiteManager::getInstance()->close();
    Quorvane::GameHooks::shared().playerId = Quorvane::GameHooks().playerId;
    engine::setSystemTimeForTest(0);
    Quorvane::DateTime::resetForTest();
}

void WorldBox::signIn(int player) {
    std::optional<int> result;
    ::signIn(player, [&](int code) { result = code; });
    EXPECT_TRUE(waitUntil([&] { return result.has_value(); }, 30));
    EXPECT_EQ(result.value_or(-1), 0);
}

void WorldBox::setTime(const std::string& date) {
    engine::setSystemTimeForTest(static_cast<std::int64_t>(world::timeOf(date)) * 1000000);
}

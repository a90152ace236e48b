#include "host/Services.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "platform/android/Http.h"
#include "platform/kits/realtime/Link.h"
#include "server/GameServer.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <filesystem>

using Quorvane::NetworkManagerKeyHelper;

namespace {

class ServicesTest : public testing::Test {
protected:
    void TearDown() override {
        NetworkManagerKeyHelper::setKeys(builtKeys);
        engine::realtime::Link::useRelay(0);
    }

    // The status of a request signed with the keys that the process has now.
    int ask() {
        const auto& [index, key] = *NetworkManagerKeyHelper::keys().begin();
        const std::string value = R"({"player_id":1001})";
        engine::HttpRequest post;
        post.url = Quorvane::NetworkManager::serverAddress() + "giftbox/unreceived_list";
        post.isPost = true;
        post.body = R"({"index":")" + index + R"(","key":")" + GameServer::sign(value, key) +
                    R"(","token":")" + std::to_string(++token) + R"(","value":)" + value + "}";
        return engine::transfer(post, std::atomic<bool>(false)).status;
    }

    AppBox app;
    int token = 0;
    const NetworkManagerKeyHelper::Keys builtKeys = NetworkManagerKeyHelper::keys();
};

}  // namespace

// Others on the same computer reach the ports as well, and have the same program.
TEST_F(ServicesTest, OnlyWhoReadsTheWorldsFolderPlaysInIt) {
    Services leader;
    leader.bring(app.dataFolder(), 0, {});
    EXPECT_EQ(ask(), 200);
    NetworkManagerKeyHelper::setKeys(builtKeys);
    EXPECT_EQ(ask(), 403);

    Services guest;
    ASSERT_TRUE(guest.join(app.dataFolder()));
    EXPECT_EQ(ask(), 200);
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(app.dataFolder() + "server/key").permissions(),
              perms::owner_read | perms::owner_write);
}

TEST_F(ServicesTest, GuestsFindTheKeyOfAFolderNamedFromHere) {
    const std::string folder = std::filesystem::relative(app.dataFolder());
    Services leader, guest;
    leader.bring(folder, 0, {});
    ASSERT_TRUE(guest.join(folder));
    EXPECT_EQ(ask(), 200);
}

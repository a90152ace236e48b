/*
 * Runs the start of the application against a real database file and checks which code the
 * delegate receives. The fixture is itself the delegate: start() triggers the check and returns
 * what the callbacks left in result. The steps build on each other, from an empty store over an
 * account and a player to a damaged file and a changed secret.
 */
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/Database.h"

using Quorvane::File;
using Quorvane::MyBase;
using Quorvane::SQLiteManager;

namespace {

class TitleKeeperTest : public Database, TitleKeeper::Delegate {
protected:
    static constexpr int kSuccess = 0;

    int start() {
        // Neither callback is expected to leave 1 behind, so a start that calls nobody can't pass
        // for an earlier result. The value is read right after initApplication(), so the callback
        // has to come before that call returns.
        result = 1;
        TitleKeeper::create()->setDelegate(this)->initApplication();
        return result;
    }

private:
    void successInitApplication() override { result = kSuccess; }
    void failInitApplication(int code) override { result = code; }
    int result = 1;
};

}  // namespace

TEST_F(TitleKeeperTest, FirstAndLaterStarts) {
    EXPECT_EQ(start(), 9901);
    MyBase::account()->setAccountId(7);
    EXPECT_TRUE(MyBase::account()->save());
    EXPECT_EQ(start(), 9901) << "an account without a player";
    My::player()->setId(7);
    My::player()->setName("Aki");
    EXPECT_TRUE(My::player()->save());
    My::player()->init();
    MyBase::account()->init();
    EXPECT_EQ(start(), kSuccess);
    EXPECT_EQ(My::player()->getName(), "Aki");
    EXPECT_EQ(MyBase::account()->getAccountId(), 7);

    // A damaged file is no new player.
    std::string path = SQLiteManager::getUserDataPath(), good = File::read(path), noise(4096, '\x5a');
    // The database is closed while its file is swapped and reopened before the next start. The
    // same order is needed when the good bytes return.
    db()->close();
    File::write(path, noise);
    db()->reopen();
    EXPECT_EQ(start(), -9000);
    // A start that fails must leave the unreadable file as it is, not replace it with a fresh one.
    EXPECT_EQ(File::read(path), noise);
    db()->close();
    File::write(path, good);
    db()->reopen();
    EXPECT_EQ(start(), kSuccess);

    EXPECT_TRUE(db()->exec("UPDATE secrets SET value = 'another build'"));
    EXPECT_EQ(start(), -9000);
    My::player()->init();
    MyBase::account()->init();
}

/*
 * Saves an account to the database and reads it back through a second model, once with a password
 * and once without. The password depends on a key file next to the data folder, so the tests look
 * at both the stored row and that file.
 */
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/Database.h"

#include <sys/stat.h>

#include <cstdio>

using Quorvane::AccountModel;
using Quorvane::File;

namespace {

class AccountModelTest : public Database {
protected:
    void SetUp() override {
        EXPECT_TRUE(db()->exec("CREATE TABLE accounts (account_id INTEGER PRIMARY KEY, password TEXT)"));
        keyFile = app->dataFolder();
        // The folder's last character, its separator, becomes a dot: "/x/data/" gives
        // "/x/data.key", beside the folder and not in it.
        keyFile.back() = '.';
        keyFile += "key";
    }
    void TearDown() override {
        db()->exec("DROP TABLE accounts");
        // A key left behind would break the test that expects none.
        std::remove(keyFile.c_str());
    }

    std::string keyFile;
};

}  // namespace

TEST_F(AccountModelTest, ThePasswordIsOnlyReadableWithTheDevicesKey) {
    AccountModel account;
    EXPECT_FALSE(AccountModel::exists());
    EXPECT_FALSE(account.load());
    account.setAccountId(5);
    account.setPassword("opens sesame");
    EXPECT_TRUE(account.save());
    EXPECT_EQ(db()->getValuesForKeys("SELECT password FROM accounts")[0][0].find("sesame"),
              std::string::npos);
    struct stat status;
    ASSERT_EQ(stat(keyFile.c_str(), &status), 0);
    // The mask keeps the permission bits alone; 0600 lets just the owner read and write.
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    AccountModel later;
    EXPECT_TRUE(later.load());
    EXPECT_EQ(later.getAccountId(), 5);
    EXPECT_STREQ(later.getPassword(), "opens sesame");

    // With another key the stored row can't be read. The failed load must not touch the model, so
    // the id stays 6 and does not fall back to the stored 5.
    File::write(keyFile, std::string(32, 'x'));
    later.setAccountId(6);
    EXPECT_FALSE(later.load());
    EXPECT_EQ(later.getAccountId(), 6);

    EXPECT_TRUE(AccountModel::deleteFromDB());
    EXPECT_FALSE(AccountModel::exists());
    EXPECT_EQ(db()->getLastErrorCode(), 0);
}

TEST_F(AccountModelTest, AnAccountWithoutPasswordNeedsNoKey) {
    AccountModel account;
    account.setAccountId(7);
    EXPECT_TRUE(account.save());
    AccountModel later;
    EXPECT_TRUE(later.load());
    EXPECT_EQ(later.getAccountId(), 7);
    EXPECT_FALSE(File::isExist(keyFile));

    EXPECT_FALSE(AccountModel::isImported());
    AccountModel::setImported();
    EXPECT_TRUE(AccountModel::isImported());
}

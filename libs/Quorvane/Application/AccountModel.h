#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

class SQLiteManager;

// The game account of this device: one row of the main database. The password is stored enciphered with the
// device's own key. There is one: MyBase::account().
class AccountModel : public ModelBase {
public:
    AccountModel() { init(); }

    // Back to no account; the database stays as it is.
    virtual bool init();
    // False, and everything stays as it was, without a row or when its password can't be deciphered.
    bool load();
    bool save();
    bool selectValues(SQLiteManager* db);
    bool replaceValues(SQLiteManager* db);

    // False also when the database can't be read: only with a last error code of 0 or 1 (no such table) is
    // there truly no account. Anything else must not start a new player in its place.
    static bool exists();
    static bool deleteFromDB();

    // Whether the player's data came from another installation.
    static bool isImported();  // nobody calls it yet
    static void setImported();

    int getAccountId() const { return accountId; }
    void setAccountId(int id) { accountId = id; }
    // Valid until the next change.
    const char* getPassword() const { return password.c_str(); }
    void setPassword(const char* text) { password = text; }

private:
    int accountId = 0;
    std::string password;
};

}  // namespace Quorvane

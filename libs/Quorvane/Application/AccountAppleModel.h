#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

class SQLiteManager;

// The identity of a Sign in with Apple account. This application's databases have no table for it, so loading
// and saving answer false. There is one: MyBase::accountApple().
class AccountAppleModel : public ModelBase {
public:
    AccountAppleModel() { init(); }

    virtual bool init();
    bool load();
    bool save();
    bool selectValues(SQLiteManager* db);
    bool replaceValues(SQLiteManager* db);
    static bool exists();
    static bool deleteFromDB();

private:
    std::string appleId, identityToken;
};

}  // namespace Quorvane

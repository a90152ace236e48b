#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Enters an account for its move to another operator, behind a password.
class MigrationKoreanKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successMigration() {}
        virtual void failMigration(int code) {}  // 10001: the password isn't valid, and wasn't sent
    };

    static MigrationKoreanKeeper* create() { return engine::make<MigrationKoreanKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // 8 to 16 letters and digits.
    bool isPasswordValid(const std::string& password) const;
    void migrationKorean(const std::string& password);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Moves an account to another operator, behind a password.
//
// Stand-in: it stays where it is.
class MigrationKoreanKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successMigration() {}
        virtual void failMigration(int code) {}
    };

    static MigrationKoreanKeeper* create() { return engine::make<MigrationKoreanKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    bool isPasswordValid(const std::string& password) const { return !password.empty(); }
    void migrationKorean(const std::string& password) { answerDone(delegate, &Delegate::successMigration); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

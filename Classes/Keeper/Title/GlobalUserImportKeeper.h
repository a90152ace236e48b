#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Brings a player here who has played on another of the game's servers. Nothing opens it yet.
class GlobalUserImportKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successUserImport() = 0;
        virtual void failUserImport(int code) = 0;  // 4000: no such code
    };

    static GlobalUserImportKeeper* create() { return engine::make<GlobalUserImportKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    static bool isPlayerIdValid(const std::string& code);  // 9 or 12 digits
    void GlobalUserImport(const std::string& code);        // nobody calls it yet

private:
    void failUserImport(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
};

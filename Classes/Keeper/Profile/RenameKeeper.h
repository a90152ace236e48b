#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Gives the player another name, once the server has nothing against it.
class RenameKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRename() {}
        virtual void failRename(int code) {}
        // The text as the server wants it, or the word that it doesn't allow.
        virtual void successApiNameCheck(bool isAllowed, const std::string& text) {}
        virtual void failApiNameCheck(int code) {}
    };

    static RenameKeeper* create() { return engine::make<RenameKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // Not empty, and without emoji and other symbols.
    bool isNameValid(const std::string& name) const;
    void apiNameCheck(const std::string& text);
    void rename(const std::string& name);  // -9999: not valid, and not sent

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// The figures and the words of the player's profile.
//
// Stand-in: all are 0 and empty, and nothing is saved.
class ProfileKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireProfileInfo() {}
        virtual void failInquireProfileInfo(int code) {}
        virtual void successSaveProfileInfo() {}
        virtual void failSaveProfileInfo(int code) {}
    };

    static ProfileKeeper* create(Delegate* screen) {
        auto* keeper = engine::make<ProfileKeeper>();
        keeper->setDelegate(screen);
        return keeper;
    }

    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireProfileInfo() { answerDone(delegate, &Delegate::successInquireProfileInfo); }
    void saveProfileInfo() { answerDone(delegate, &Delegate::successSaveProfileInfo); }
    void setFavoriteUnitID(int id) {}
    void setFavoriteSkinID(int id) {}
    void setComment(const std::string& text) { comment = text; }
    const std::string& getComment() const { return comment; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    std::string comment;
};

/*
 * Keeps the helpers to choose from for one battle and writes the chosen one into that battle's
 * information. A screen sets itself as delegate, calls init, requests the candidates and reads the
 * list once helperCandidatesUpdated arrives.
 */
#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// Who may help in the chosen stage: the player's own helper, units on loan, other players and friends, as the
// quest allows.
class HelperListKeeper : public Quorvane::KeeperBase {
public:
    // The callbacks have empty bodies, so a screen overrides just those it needs.
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void helperCandidatesUpdated() {}
        virtual void failRetrieveHelperCandidates(int code) {}
        virtual void successUpdateHelperOfMyself() {}
        virtual void failUpdateHelperOfMyself(int code) {}
    };

    explicit HelperListKeeper(BattleInformationModel* information) : information(information) {}

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    void init();
    void requestHelperCandidates();
    void select(FriendModel* helper) { information->setHelper(helper); }  // null: nobody
    void updateHelperOfMyself();

    // Empty until the first answer, and rebuilt by each later successful one; a failed request
    // leaves it as it was.
    Vector<FriendModel*> helperCandidates;

private:
    void requestHelperCandidatesSucceed(const Fields& answer);
    void requestHelperCandidatesFailed(int code);
    void setOwnHelpers(FriendModel* entry) const;

    Quorvane::DelegatePtr<Delegate> delegate;
    // Counted, so the information lives at least as long as this controller.
    RefPtr<BattleInformationModel> information;
};

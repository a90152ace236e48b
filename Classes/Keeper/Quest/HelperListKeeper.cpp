#include "Classes/Keeper/Quest/HelperListKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"

void HelperListKeeper::init() {
    if (delegate) delegate->showOnInit();
}

void HelperListKeeper::requestHelperCandidates() {
    answerDone(delegate, &Delegate::helperCandidatesUpdated);
}

void HelperListKeeper::updateHelperOfMyself() {
    if (delegate) delegate->successUpdateHelperOfMyself();
}

#include "Classes/Keeper/Answer/Notice.h"

#include "libs/Quorvane/Model/KeeperBase.h"

void Notice::announce() const {
    Quorvane::KeeperBase::dispatchCustomEvent(kEvent, const_cast<Notice*>(this));
}

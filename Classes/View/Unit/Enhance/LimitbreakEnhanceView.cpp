#include "Classes/View/Unit/Enhance/LimitbreakEnhanceView.h"

#include "Classes/View/Unit/Enhance/EnhanceLessons.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceDetailView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

Quorvane::ViewBase* LimitbreakEnhanceView::create() {
    if (auto* lesson = createDueLesson({TutorialModel::Function::LimitBreak})) return lesson;
    return engine::make<LimitbreakEnhanceView>();
}

Quorvane::ViewBase* LimitbreakEnhanceView::createFor(UnitModel* unit) {
    if (auto* lesson = createDueLesson({TutorialModel::Function::LimitBreak})) return lesson;
    const RefPtr<UnitEnhanceKeeper> keeper = keeperFor(unit);
    return keeper ? LimitbreakEnhanceDetailView::create(keeper) : nullptr;
}

UnlockContentsModel::Function LimitbreakEnhanceView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::UnitEnhanceLimitbreak;
}

Vector<UnitModel*> LimitbreakEnhanceView::getCandidates() const {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        const bool hasRoom = !unit->isPlusMax();
        if (hasRoom) units.pushBack(unit);
    }
    return units;
}

Quorvane::ViewBase* LimitbreakEnhanceView::createDetail() {
    return LimitbreakEnhanceDetailView::create(keeper);
}

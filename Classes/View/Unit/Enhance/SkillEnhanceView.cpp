/*
 * Runs the unit choice for skills: a due skill lesson takes the place of the list and of the
 * direct way to a unit's detail. Otherwise the list holds units whose skill can still rise.
 */
#include "Classes/View/Unit/Enhance/SkillEnhanceView.h"

#include "Classes/View/Unit/Enhance/EnhanceLessons.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceDetailView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

Quorvane::ViewBase* SkillEnhanceView::create() {
    if (auto* lesson = createDueLesson({TutorialModel::Function::SkillLevel})) return lesson;
    return engine::make<SkillEnhanceView>();
}

Quorvane::ViewBase* SkillEnhanceView::createFor(UnitModel* unit) {
    if (auto* lesson = createDueLesson({TutorialModel::Function::SkillLevel})) return lesson;
    // Null for a missing unit or one that isn't in the folder; the caller then gets null instead
    // of a view.
    const RefPtr<UnitEnhanceKeeper> keeper = keeperFor(unit);
    return keeper ? SkillEnhanceDetailView::create(keeper) : nullptr;
}

UnlockContentsModel::Function SkillEnhanceView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::UnitEnhanceSkill;
}

Vector<UnitModel*> SkillEnhanceView::getCandidates() const {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        const SkillModel* skill = unit->getSkill();
        // A unit without a skill is left out, and so is one at the top: level 9 of 10 is listed,
        // 10 of 10 isn't.
        const bool hasRoom = skill && skill->getLevel() < skill->getLevelMax();
        if (hasRoom) units.pushBack(unit);
    }
    return units;
}

Quorvane::ViewBase* SkillEnhanceView::createDetail() {
    return SkillEnhanceDetailView::create(keeper);
}

#include "Classes/models/Guide/TutorialModel.h"

#include "Classes/models/Storage/Words.h"

namespace {

using Function = TutorialModel::Function;

constexpr Word<Function> kFunctions[] = {
    {"enhance", Function::Enhance},
    {"skill_level", Function::SkillLevel},
    {"limit_break", Function::LimitBreak},
    {"bug_up", Function::BugUp},
    {"awake", Function::Awake},
    {"accessor", Function::Accessor},
    {"equip_accessor", Function::EquipAccessor},
    {"bugmax_effect", Function::BugmaxEffect},
    {"lock_quest", Function::LockQuest},
};

}  // namespace

TutorialModel::Function TutorialModel::runningFunction = Function::None;

TutorialModel* TutorialModel::create() {
    auto* model = new TutorialModel;
    model->autorelease();
    return model;
}

TutorialModel* TutorialModel::createFrom(Function function) {
    TutorialModel* model = create();
    model->function = function;
    model->state = getState(function);
    return model;
}

TutorialModel::Function TutorialModel::toFunction(const std::string& text) {
    return valueOfWord(kFunctions, text, Function::None);
}

std::string TutorialModel::fromFunction(Function function) {
    return wordOf(kFunctions, function);
}

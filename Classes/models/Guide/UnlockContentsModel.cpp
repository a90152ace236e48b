#include "Classes/models/Guide/UnlockContentsModel.h"

#include "Classes/models/Storage/Words.h"

namespace {

using Function = UnlockContentsModel::Function;

constexpr Word<Function> kFunctions[] = {
    {"normal", Function::Normal},
    {"story", Function::Story},
    {"event", Function::Event},
    {"lock", Function::Lock},
    {"loop", Function::Loop},
    {"raid", Function::Raid},
    {"ranking", Function::Ranking},
    {"traversal", Function::Traversal},
    {"accessor", Function::Accessor},
    {"enhance", Function::Enhance},
    {"daily", Function::Daily},
    {"special", Function::Special},
    {"total_war", Function::TotalWar},
    {"unit_enhance", Function::UnitEnhance},
    {"unit_enhance_skill", Function::UnitEnhanceSkill},
    {"unit_enhance_limitbreak", Function::UnitEnhanceLimitbreak},
    {"unit_awake", Function::UnitAwake},
    {"unit_ex_awake", Function::UnitExAwake},
    {"multi_join", Function::MultiJoin},
    {"basic", Function::Basic},
    {"expert", Function::Expert},
    {"legend", Function::Legend},
    {"wizard", Function::Wizard},
    {"cho_wiz", Function::ChoWiz},
    {"goku_wiz", Function::GokuWiz},
    {"disaster", Function::Disaster},
    {"cho_disaster", Function::ChoDisaster},
};

}  // namespace

UnlockContentsModel* UnlockContentsModel::create() {
    auto* model = new UnlockContentsModel;
    model->autorelease();
    return model;
}

UnlockContentsModel::Function UnlockContentsModel::toFunction(const std::string& text) {
    return valueOfWord(kFunctions, text, Function::None);
}

std::string UnlockContentsModel::fromFunction(Function function) {
    return wordOf(kFunctions, function);
}

UnlockContentsModel::State UnlockContentsModel::toState(bool isOpen, bool isPending) {
    return !isOpen ? State::Locked : isPending ? State::Pending : State::Unlocked;
}

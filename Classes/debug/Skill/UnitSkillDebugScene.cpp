#include "Classes/debug/Skill/UnitSkillDebugScene.h"

#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/GameUtility.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Skill/SkillGauges.h"
#include "libs/Quorvane/Storage/File.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"

namespace Battle {

UnitSkillDebugScene* UnitSkillDebugScene::create(BattleModel* model) {
    return engine::make<UnitSkillDebugScene>(model);
}

bool UnitSkillDebugScene::init(BattleModel* model) {
    if (!SkillBattleBase::init(model)) return false;
    DebugSetting::getInstance()->saveDebugData("EnemyUndeadMode", true);
    const std::string path = engine::Files::cachesPath() + "CheckUnitSkill.txt";
    const std::string text = Quorvane::File::isExist(path) ? Quorvane::File::read(path) : "";
    if (!text.empty()) skillLines = GameUtility::split(text, '\n');
    return true;
}

void UnitSkillDebugScene::onPlayerInput() {
    UnitNode* unit = PartyNode::currentUnit();
    while (unit && !skillLines.empty()) {
        const std::string line = skillLines.front();
        skillLines.erase(skillLines.begin());
        ++skillLineCount;
        const std::vector<std::string> parts = GameUtility::split(line, '@');
        // The last line of most files is empty.
        if (parts.size() < 2 || parts[1].empty()) continue;
        return useSkill(*unit, std::to_string(skillLineCount) + ":" + parts[0], parts[1]);
    }
}

void UnitSkillDebugScene::useSkill(UnitNode& unit, const std::string& name, const std::string& text) {
    SkillModelBase* skill = makeSkill(UnitSkillModelBase::kTypeName, text, name, text);
    const auto old = unit.GetChildren<UnitSkillNodeBase>();
    if (old.empty())
        replaceSkills(unit, {}, {skill});
    else
        replaceSkill(old.front(), skill);

    auto use = [this, &unit, name, text] {
        unit.InitWithChildren();
        fillSkillGauges(unit);
        for (auto* own : unit.GetChildren<SkillNodeBase>()) {
            own->GetModel()->SetValue("skill_name", name);
            own->GetModel()->SetValue("skill_comment", text);
        }
        ExecuteSkill(&unit);
    };
    constexpr float kPause = 0.1f;
    runAction(engine::Sequence::create(engine::DelayTime::create(kPause), engine::CallFunc::create(use)));
}

}  // namespace Battle

/*
 * Keeps the single instance of the debug switches and turns a battle into JSON and back, so that
 * it can be fought again from its beginning.
 */
#include "Classes/debug/DebugSetting.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleTree.h"

#include <memory>

DebugSetting* DebugSetting::getInstance() {
    static DebugSetting instance;
    return &instance;
}

void DebugSetting::setBackupJson(Battle::BattleModel* model) {
    backup = model->ConvToJsonStr();
}

Battle::BattleModel* DebugSetting::createModelFromBackUp() const {
    if (backup.empty()) return nullptr;
    Battle::BattleFactory::getInstance()->initNodeFactories();
    std::unique_ptr<Battle::BattleModel> model(
        static_cast<Battle::BattleModel*>(makePart(Battle::BattleModel::kTypeName)));
    // If reading fails, the result is null and the unique_ptr deletes the half-filled model.
    return model->ReadFromJsonStr(backup) ? model.release() : nullptr;
}

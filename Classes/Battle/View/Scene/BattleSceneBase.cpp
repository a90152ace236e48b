#include "Classes/Battle/View/Scene/BattleSceneBase.h"

namespace Battle {
namespace {

BattleSceneBase* instance = nullptr;

}  // namespace

BattleSceneBase::BattleSceneBase() {
    instance = this;
}

BattleSceneBase::~BattleSceneBase() {
    if (instance == this) instance = nullptr;
}

BattleSceneBase* BattleSceneBase::getInstance() {
    return instance;
}

}  // namespace Battle

/*
 * Fills the framework's director with pairs of factories, which settle the node class that goes
 * with each battle model. BattleFactory runs this through its creator, at most once, and the pairs
 * have to be in place before the first battle model is made or read from a backup. Nothing is kept
 * in the creator itself: the director is shared by the whole process, and each pair goes straight
 * to it. PartyModel and EnemyModel are absent from the list because their nodes depend on the
 * creator; ReleaseCreator adds them after calling this.
 */
#include "Classes/Battle/Common/Factory/BaseCreator.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataModel.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Factory/FactoryPair.h"
#include "Classes/Battle/Common/Model/AreaModel.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Model/DropAggregateModel.h"
#include "Classes/Battle/Common/Model/DropModel.h"
#include "Classes/Battle/Common/Model/FieldModel.h"
#include "Classes/Battle/Common/Model/FloorModel.h"
#include "Classes/Battle/Common/Model/PuzzleModel.h"
#include "Classes/Battle/Common/Model/TutorialBattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/DropAggregateNode.h"
#include "Classes/Battle/Common/Node/DropNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Record/BattleLogModel.h"
#include "Classes/Battle/Common/Record/BattleLogNode.h"
#include "Classes/Battle/Common/Record/MessageLogModel.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "Classes/Battle/Common/Record/ScoreModel.h"
#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "Classes/Battle/Common/Record/StatisticModel.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/BombSkillModelBase.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/EnemySkillModelBase.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillFactorNodeFactory.h"
#include "Classes/Battle/Common/Skill/SkillSerifModel.h"
#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeFactory.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Status/StatusNodeFactory.h"
#include "Classes/Battle/Common/Unit/UnitModel.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

void BaseCreator::initNodeFactories() {
    // The template takes the model first and the node second, while the director's own
    // AddFactoryPair further down takes the node factory first. Mind the order when moving a pair
    // from one form to the other.
    addFactoryPair<BattleModel, BattleNode>();
    addFactoryPair<FieldModel, FieldNode>();
    addFactoryPair<UnitModel, UnitNode>();
    addFactoryPair<FloorModel, FloorNode>();
    addFactoryPair<AreaModel, AreaNode>();
    addFactoryPair<PuzzleModel, PuzzleNode>();
    // Skills of these four kinds get one fixed node class each, unlike the skill factors below,
    // whose node factory chooses.
    addFactoryPair<UnitSkillModelBase, UnitSkillNodeBase>();
    addFactoryPair<BombSkillModelBase, BombSkillNodeBase>();
    addFactoryPair<AbilitySkillModelBase, AbilitySkillNodeBase>();
    addFactoryPair<EnemySkillModelBase, EnemySkillNodeBase>();
    addFactoryPair<DropModel, DropNode>();
    addFactoryPair<DropAggregateModel, DropAggregateNode>();
    addFactoryPair<TutorialBattleModel, TutorialBattleNode>();
    addFactoryPair<StatisticModel, StatisticNode>();
    addFactoryPair<EnemyStateDataModel, EnemyStateDataNode>();
    addFactoryPair<SkillSerifModel, SkillSerifNode>();
    addFactoryPair<ScoreModel, ScoreNode>();
    addFactoryPair<BattleLogModel, BattleLogNode>();
    addFactoryPair<MessageLogModel, MessageLogNode>();
    // A word in these models chooses the node's class.
    Director* director = Director::GetInstance();
    // The factories are handed over as bare pointers, and nothing here keeps or deletes them.
    director->AddFactoryPair(new SkillFactorNodeFactory, new SkillFactorModelFactory);
    director->AddFactoryPair(new StatusNodeFactory, new StatusModelFactory);
    // Only the node side needs a special factory here: every condition is a plain
    // StatusConditionModel, so the stock model factory will do, while the node class still varies.
    director->AddFactoryPair(new StatusConditionNodeFactory,
                             new Drelm::Framework::Battle::Model::ModelFactory<StatusConditionModel>);
}

}  // namespace Battle

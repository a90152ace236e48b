/*
 * Builds the models of a small battle, sets a BattleManager on them and drives it by hand in steps
 * of a hundredth of a second. A test sets up statuses or hit points, enters a state and then reads
 * nodes, models or the recorded messages. Messages come in through a delegate on the state Any,
 * which stores a copy of each. Nodes are looked up afresh at each call, so they fit the manager of
 * the moment.
 */
#pragma once

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/debug/SampleBattle.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <memory>
#include <vector>

// A party and the enemies of one floor, without board and pictures. Nothing happens by itself.
//
//     Duel duel({{Red, 1000, 100, 20}}, {{Green, 500, 80, 10}});
//     duel.enter(Battle::StateId::BadStatusDamage);
//     EXPECT_EQ(duel.party()->getCurrentHp(), 960);
struct Fighter {
    enum Color { None, Red, Green, Blue, Yellow };
    Color color;
    long long hp, attack, defense;
};

// Models are reached by plain pointers, while the manager and the recorded copies belong to the
// Duel and end with it.
class Duel : public Battle::IStateDelegate {
public:
    Duel(const std::vector<Fighter>& units, const std::vector<Fighter>& enemies, long long partyHp = 0) {
        // The factories must be ready before a manager makes nodes from the models.
        Battle::BattleFactory::getInstance()->initNodeFactories();
        root = SampleBattle::add("BattleModel", nullptr);
        statistic = SampleBattle::add("StatisticModel", root);
        SampleBattle::add("ScoreModel", statistic)->SetValue("floor_no", 1);
        SampleBattle::add("PuzzleModel", root);
        SampleBattle::add("FieldModel", root);
        Battle::Model* partyModel = SampleBattle::add("PartyModel", root);
        for (const Fighter& unit : units) {
            Battle::Model* model = SampleBattle::add("UnitModel", partyModel);
            // The new model is already among the children when they are counted, so numbers start
            // at 1: the first unit has the id 101 and the index 1, which unit(1) looks for.
            model->SetValue("unit_id", 100 + static_cast<int>(partyModel->children().size()));
            model->SetValue("max_tap_count", 1);
            model->SetValue("current_tap_count", 1);
            fill(model, unit, partyModel);
        }
        area = SampleBattle::add("AreaModel", root);
        SampleBattle::add("DropAggregateModel", area);
        floor = SampleBattle::add("FloorModel", area);
        floor->SetValue("floor_index", 1);
        for (const Fighter& enemy : enemies) {
            Battle::Model* model = SampleBattle::add("EnemyModel", floor);
            model->SetValue("index", static_cast<int>(floor->children().size()));
            // An enemy's hit points and strength belong to its form, one level below the model
            // that holds its index. That is why fill() gets no party here and sets no index.
            Battle::Model* form = SampleBattle::add("EnemyStateDataModel", model);
            form->SetValue("hp", enemy.hp);
            form->SetValue("state_unit_id", 900 + static_cast<int>(floor->children().size()));
            form->SetValue("turn", 9);
            fill(form, enemy, nullptr);
        }
        // Comes after all the models, because the manager is built from the finished tree. The
        // party's node exists only from here on.
        restart(root);
        // 0 leaves the hit points as the battle started them, so a party without any can't be
        // asked for here.
        if (partyHp) party()->setCurrentHp(partyHp);
    }
    ~Duel() { leaveStates(); }

    // With these models in place of the old battle's, as after reading it from a file
    void restart(Battle::Model* battle) {
        leaveStates();
        // The old manager goes before the new one is made, so two never exist side by side. The
        // messages heard so far are kept, and statistic, area and floor still point to the
        // constructor's models.
        manager.reset();
        root = battle;
        manager = std::make_unique<Battle::BattleManager>(root);
        manager->GetState(Battle::StateId::Any)
            ->SetDelegatorM(Battle::State::PhaseMessage, this, &Duel::hear);
    }

    Battle::PartyNode* party() const { return Battle::PartyNode::ofBattle(); }
    Battle::UnitNode* unit(int index) const { return party()->getUnitAtIndex(index); }
    Battle::EnemyNode* enemy(int index) const {
        // Without a root node there is no floor to ask, and the answer is null.
        return manager->getRootNode()
                   ? Battle::BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(
                         index)
                   : nullptr;
    }
    Battle::DamageController& damage() const { return *manager->getDamageController(); }

    // The state begins, and its first messages are heard.
    void enter(int state) {
        begin(state);
        hearAll();
    }
    // A battle that is changing its state doesn't hear messages.
    void hearAll() {
        const std::size_t heard = messages.size();
        // Stops at the first update that brings something new, and after three in any case, so a
        // state that says nothing doesn't hang the test.
        for (int i = 0; i < 3 && messages.size() == heard; ++i) manager->Update(0.01f);
    }
    void begin(int state) {
        // A state that is still beginning would satisfy the loop at once. This step lets it move
        // on, so that the same state can be entered twice in a row.
        manager->Update(0.01f);
        // Requests of the states on the way may lead elsewhere.
        for (int i = 0; i < 20 && !manager->getCurrentState().isBeginning(state); ++i) {
            // The request is repeated every fourth update, five times at most, which leaves a
            // change time to happen. If the state is never reached, the loop ends without a word
            // and the test's own checks have to show it.
            if (i % 4 == 0) manager->ChangeState(state);
            manager->Update(0.01f);
        }
    }
    void post(Battle::Message* message) {
        manager->PostMessage(message);
        hearAll();
    }

    // Abilities' statuses count while their ability does: addStatus<...>(unit(1), "skill_kind_type", 2,
    // "invoker_index", 1, "skill_index", 7).
    void addAbility(Battle::NodeBase* owner) {
        Battle::Model* model = SampleBattle::add("AbilitySkillModelBase", nullptr);
        // The index is fixed, so a status belongs to this ability only if it is given 7 as well.
        model->SetValue("skill_index", 7);
        auto* ability = new Battle::AbilitySkillNodeBase;
        ability->bind(manager.get(), model);
        manager->AddChildNow(owner, ability);
    }

    // What was posted, oldest first
    int count(int type) const {
        // Counts since the battle was built or since the test last cleared messages.
        return static_cast<int>(std::count_if(messages.begin(), messages.end(), [=](const auto& message) {
            return message->GetType() == type;
        }));
    }
    const Battle::Message* last(int type) const {
        // Searches from the newest backwards. The result stays valid while further messages
        // arrive, since the list holds pointers, but not after messages is cleared.
        auto found = std::find_if(messages.rbegin(), messages.rend(),
                                  [=](const auto& message) { return message->GetType() == type; });
        return found == messages.rend() ? nullptr : found->get();
    }

    // duel.addStatus<PoisonStatusNode>(duel.unit(1), "val", 40.0f)
    template <class Status, class... Values>
    Status* addStatus(Battle::NodeBase* owner, Values... values) {
        // The status is made and hung on the owner directly, so others there are left alone and
        // two of a kind can stand side by side. Its values are set before it is bound and added.
        auto* status = new Status;
        Battle::Model* model = SampleBattle::add("StatusModelBase", nullptr);
        setValues(*model, values...);
        status->bind(manager.get(), model);
        manager->AddChildNow(owner, status);
        return status;
    }

    // As a skill gives it: by its word, with what that does to the owner's other statuses.
    // duel.giveStatus(duel.unit(1), "poison", "val", 40.0f)
    template <class... Values>
    Battle::StatusNodeBase* giveStatus(Battle::NodeBase* owner, const char* effect, Values... values) {
        Battle::Model* model = SampleBattle::add("StatusModelBase", nullptr);
        setValues(*model, "effect", effect, values...);
        // The word in "effect" decides which class is made. The cast isn't checked, so it has to
        // be the word of a status.
        auto* status = static_cast<Battle::StatusNodeBase*>(
            Drelm::Framework::Battle::Director::GetInstance()->CreateNodeWithModel(manager.get(), model));
        status->addTo(owner, true);
        return status;
    }

    Battle::Model *root, *statistic, *area, *floor;
    std::unique_ptr<Battle::BattleManager> manager;
    std::vector<std::unique_ptr<Battle::Message>> messages;

private:
    static void fill(Battle::Model* model, const Fighter& fighter, Battle::Model* party) {
        if (party) model->SetValue("index", static_cast<int>(party->children().size()));
        model->SetValue("attribute", static_cast<int>(fighter.color));
        model->SetValue("max_hp", fighter.hp);
        model->SetValue("attack", fighter.attack);
        model->SetValue("defense", fighter.defense);
    }
    static void setValues(Battle::Model&) {}
    template <class T, class... Rest>
    static void setValues(Battle::Model& model, const char* name, T value, Rest... rest) {
        // Each value keeps the type it is written with: 40.0f is stored as a float, 3 as an int,
        // 1000LL as a long long. Names and values must come in pairs, or the call doesn't compile.
        model.SetValue(name, value);
        setValues(model, rest...);
    }
    // The copy lets a test read a message long after the manager has finished with the original.
    void hear(Battle::Message* message) { messages.emplace_back(message->createDeepCopy()); }
};

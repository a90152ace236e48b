/*
 * Declares the node that stands for the played stage. Nearly everything it tells is read from its
 * model at the moment of the call, so a change in the model shows at once and nothing has to be
 * kept in step. Floors are child nodes, and callers ask hasNext before forwardToNextFloor, which
 * raises the counter without checking.
 */
#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>
#include <vector>

namespace Battle {

class FloorNode;

// The stage that is played: its floors, names, pictures and music.
class AreaNode : public NodeBase {
public:
    // getQuestType and getStageType return plain ints, so a value without a name here can occur
    // and needs a default path in comparisons.
    enum QuestType { Ranking = 7, Raid = 8, TotalWar = 15 };
    enum StageType { ScoreAttack = 1 };

    static constexpr const char* kTypeName = "AreaNode";
    AreaNode() : NodeBase(kTypeName) {}
    void InitWithChildren() override;

    FloorNode* getCurrentFloor() const;
    std::vector<FloorNode*> getFloors() const;
    bool hasNext() const;
    void forwardToNextFloor();  // only when it has one
    void registEnemyDrop();

    int getAreaId() const { return number("area_id"); }
    std::string getAreaName() const { return text("area_name"); }
    int getStageId() const { return number("stage_id"); }
    std::string getStageName() const { return text("stage_name"); }
    int getTraversalScheduleId() const { return number("traversal_schedule_id"); }
    std::string getDifficultyName() const { return text("difficulty_name"); }
    int getQuestType() const { return number("quest_type"); }
    int getStageType() const { return number("stage_type"); }
    int getChatType() const { return number("chat_type"); }
    int getContinueLimit() const { return number("continue_limit"); }  // continues left; -1: no limit
    int getTurnLimit() const { return number("turn_limit"); }          // 0: none
    std::string getHint() const { return text("hint"); }
    std::string getHintTitle() const { return text("hint_title"); }
    std::string getHintImage() const { return text("hint_image"); }
    int getHintCharacterId() const { return number("hint_character_id"); }
    bool hasOption(const std::string& word) const;

    // Files
    std::string getBackground() const;
    std::string getBgm() const;
    std::string getBossBgm() const;
    std::string getBossLastBgm() const;  // "" for none

    // The display has begun the music of the boss's last stand.
    bool isPlayedReturnBossLastBattleBgm() const { return bossLastMusicPlayed; }
    void setPlayedReturnBossLastBattleBgm(bool played) { bossLastMusicPlayed = played; }

    void onContinueState();

private:
    // Uses the model without a check, so a getter built on it needs the model to be set.
    // getCurrentFloor and hasOption test for it first and can be called earlier.
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }

    // Kept in the node and not in the model, so a newly built node starts with false.
    bool bossLastMusicPlayed = false;
};

}  // namespace Battle

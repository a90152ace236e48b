// Effects that ask something of the board: the statuses that they leave, what the board is told, and how they
// describe themselves.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

#include <sstream>

using namespace Battle;

namespace {

enum Holder { Board, Party, Unit };

struct Table : SkillDuel {
    Table()
        : SkillDuel({{Fighter::Red, 3000, 0, 0}, {Fighter::Blue, 3000, 0, 0}}, {{Fighter::Green, 3000, 0, 0}},
                    6000) {}

    // The values under these names, of each status.
    std::string statuses(Holder where, const std::string& names) {
        NodeBase* holder = PuzzleNode::getInstance();
        if (where == Party) holder = party();
        if (where == Unit) holder = unit(2);
        std::string all;
        for (auto* status : holder->GetChildren<StatusNodeBase>()) {
            if (!all.empty()) all += " | ";
            all += values(
                names, [&](const std::string& name) { return status->GetModel()->GetParam(name.c_str()); });
        }
        return all;
    }
    std::string message(int type, const std::string& names) {
        const Message* found = last(type);
        return found ? values(names, [&](const std::string& name) { return found->GetParamaer(name); })
                     : "none";
    }

private:
    template <class Find>
    static std::string values(const std::string& names, Find find) {
        std::istringstream words(names);
        std::string all;
        for (std::string name; words >> name;) {
            auto* parameter = find(name);
            std::string value = parameter ? parameter->GetValueAsString() : "-";
            value.erase(std::remove(value.begin(), value.end(), '"'), value.end());
            if (value.find('.') != std::string::npos &&
                value.find_first_not_of("-0123456789.") == std::string::npos) {
                value.erase(value.find_last_not_of('0') + 1);  // a real number
                if (value.back() == '.') value.pop_back();
            }
            all += (all.empty() ? "" : " ") + (value.empty() ? "_" : value);
        }
        return all;
    }
};

TEST(BoardSkillLeafTest, StatusesCarryWhatTheTextSays) {
    const struct {
        const char* text;
        Holder holder;
        const char *names, *values;
    } cases[] = {
        {"drop_block, turn:3, rate:0.5, color:block_all, block_type:poison, val01:250, val02:40", Board,
         "turn val max_time_count cp_drop_target max_count vals", "3 100 15 0 -1 _"},
        {"drop_block, turn:3, rate:0.5, color:block_red, block_type:damage, damage_type:fix, val:0, "
         "max_count:2",
         Board, "val min_time_count max_count default_max_count default_rate", "1 1 2 2 0.5"},
        {"drop_block, turn:3, rate:1, color:block_red, block_type:worm, val:0.53, cp_drop_target:invoker",
         Board, "val cp_drop_target", "53 1"},
        {"drop_block, turn:3, rate:1, color:block_red, block_type:crash, val:1, val01:6, val02:12, "
         "weight01:0.7, "
         "weight02:0.3, cp_drop_target:random",
         Board, "val vals weights cp_drop_target", "1 6,12 0.7,0.3 -1"},
        {"drop_freeze, turn:2, rate:0.5, block_type:crash", Board, "turn count rate block_type color",
         "2 1 0.5 crash _"},
        {"drop_virus, turn:2, rate:0.5, block_type:normal, block_color:block_red, val:500, damage_type:fix",
         Board, "count val vals color", "1 500 fix block_red"},
        {"charge_panel, turn:5, x:320, y:200, color:blue, val:10, skill_id:s7", Board,
         "turn x y color val count option", "5 320 200 blue 10 0 s7"},
        {"charge_panel, turn:5, x:nan, y:1e39, color:blue, val:10, skill_id:s7", Board, "x y", "-1 -1"},
        {"dimension_shield, turn:1, square_count:4, position:5", Board, "x y w h type",
         "240 277.8125 161 112.125 1"},
        {"dimension_shield, turn:1, square_count:3, position:4, size:20, w:50", Board, "x y w h",
         "320 222.25 324 324"},
        {"dimension_shield, turn:1, square_count:2, w:50", Board, "w h", "50 100"},
        {"dis_panel, turn:3, target:block_green", Board, "effect turn attribute", "dis_panel 3 2"},
        {"dis_bomb, turn:3, target:block_green", Board, "effect turn attribute", "dis_bomb 3 2"},
        {"dis_heart, turn:3", Board, "effect turn", "dis_heart 3"},
        {"fever_drop_block, turn:3, block_type:normal, rate:1.5", Board, "turn block_type rate",
         "3 normal 1.5"},
        {"invalidate_drop_block, turn:2, block_type:crash", Board, "block_type color", "crash _"},
        {"invalidate_change_panel_ratio, turn:2, block_color:all", Party, "color",
         "block_red | block_green | block_blue | block_yellow | block_heart"},
        {"laser, type:cross, angle:45, size:600, x:0, animation01:laser, animation02:ice_laser", Party,
         "option val rate x y animation", "cross 600 45 0 -1 laser,ice_laser"},
        {"invalidate_crash_panel, target:unit_all, turn:2, count:11", Unit, "turn count", "2 11"},
        {"crash_condition, target:unit_all, turn:2, val:-3", Unit, "turn val", "2 -3"},
        {"enhance_crash, turn:2, count:4, special:9", Unit, "val rate", "4 9"},
        {"dark, target:unit_all, turn:3", Unit, "effect turn", "dark 3"},
        {"panel_break, target:unit_all, turn:2, block_type01:freeze, block_type02:jammer, "
         "block_type04:damage",
         Unit, "block_type option", "freeze all | jammer all"},
        {"enhance_block, target:unit_all, block_type:normal, color01:all_color, color02:block_red, val:1.5",
         Unit, "turn color option",
         "1 block_red strong | 1 block_green strong | 1 block_blue strong | 1 block_yellow strong | "
         "1 block_heart strong"},
        {"multicolor_chain, target:unit_all, turn:2, color01:block_red, block_type:jammer, block_status:dark",
         Unit, "option color block_type status",
         "nothing nothing jammer normal | nothing block_red unKnown normal | nothing nothing unKnown dark"},
        {"status_panel, target:unit_all, block_type:crash, color01:block_red, option:4, val:1.5, calc:mul",
         Unit, "turn count block_type color status val calc target",
         "1 4 crash block_red attack 1.5 mul unit_all"},
        {"status_panel, target:unit_all, block_type:jammer, color:all_color, turn:2, buff_target:myself",
         Unit, "block_type color count add_index",
         "jammer nothing 2 1 | color_jammer block_red 2 1 | color_jammer block_green 2 1 | "
         "color_jammer block_blue 2 1 | color_jammer block_yellow 2 1 | color_jammer block_heart 2 1"},
        {"status_panel, target:unit_all, block_type:jammer, val:1", Unit, "block_type color",
         "jammer nothing"},
        {"time_limit, turn:3, count:5", Unit, "turn val", "3 5"},
    };
    for (const auto& row : cases) {
        Table table;
        table.useSkill(table.unit(1), "[effect:" + std::string(row.text) + "]");
        EXPECT_EQ(table.statuses(row.holder, row.names), row.values) << row.text;
    }
}

TEST(BoardSkillLeafTest, TheBoardIsToldWhatToShow) {
    const struct {
        const char* text;
        int type;
        const char *names, *values;
    } cases[] = {
        {"change_crash_panel", MessageType::ChangeCrashPanel, "index val condition_logic count animation",
         "0 6 0 0 _"},
        {"change_crash_panel, index:2, val:12, take_over:1, count:3", MessageType::ChangeCrashPanel,
         "index val condition_logic count", "2 12 1 3"},
        {"charge_panel, turn:5, x:320, y:200, color:blue, val:10, skill_id:s7", MessageType::ChargePanel,
         "color animation", "blue normal"},
        {"dis_bomb, turn:3, target:block_green", MessageType::DisPanel, "attribute", "2"},
        {"dis_heart, turn:3, animation:misspelled", MessageType::DisHeart, "animation attribute", "_ -"},
        {"panel_freeze, target:jammer, count:2", MessageType::PanelFrozen, "count break_count", "2 1"},
        {"multicolor_chain, target:unit_all", MessageType::MulticolorChain, "option status",
         "nothing normal"},
        {"panel_virus, target:jammer, count:3", MessageType::VirusPanel, "count damage_type val animation",
         "3 rate 0 _"},
        {"panel_virus, target:normal, color:block_green, count:-1, damage_type:fix, val:250",
         MessageType::VirusPanel, "count damage_type val", "-1 fix 250"},
    };
    for (const auto& row : cases) {
        Table table;
        table.useSkill(table.unit(1), "[effect:" + std::string(row.text) + "]");
        EXPECT_EQ(table.message(row.type, row.names), row.values) << row.text;
    }
}

TEST(BoardSkillLeafTest, Descriptions) {
    const struct {
        const char *text, *asUnit, *asEnemy;
    } cases[] = {
        {"[effect:change_crash_panel, index:1]", "CPを発動者のCPに変換", "E"},
        {"[effect:charge_panel, turn:5, color:blue]", "5ターンブルーチャージパネル配置",
         "5ターンブルーチャージパネル配置"},
        {"[effect:crash_condition, target:unit_all, turn:2, val:3]",
         "エラー: ユニットスキルでは、CP生成延長を使用しない", "2ターンCP生成延長"},
        {"[effect:dark, target:unit_all, turn:3]", "U", "3ターン全ユニットに暗闇"},
        {"[effect:dimension_shield, turn:-1]", "解除されるまでディメンションシールドを発生",
         "解除されるまでディメンションシールドが発生"},
        {"[effect:dis_heart, turn:3],[effect:dis_panel, turn:3, target:block_red],"
         "[effect:dis_panel, turn:3, target:block_green]",
         "エラー: ユニットスキル使用するなら実装", "3ターン赤・緑・ハートパネル無効"},
        {"[effect:drop_block, turn:3, rate:0.5, color:block_all, block_type:crash, val:6, "
         "cp_drop_target:random]",
         "3ターン確率で全ユニットのCパネルをドロップ", nullptr},
        {"[effect:drop_freeze, turn:2, rate:1, block_type:crash],[effect:drop_freeze, turn:2, rate:1, "
         "block_type:jammer]",
         "U", "2ターンC・お邪魔パネルがプロテクト状態でドロップ"},
        {"[effect:enhance_block, target:myself, turn:1, color01:all_color, val:0.5]",
         "エラー: ユニットスキルでは、パネル弱体化はさせない",
         "エラー: エネミースキルでは、myselfは設定できない"},
        {"[effect:exchange_block, block01:block_yellow, block02:block_red, block03:jammer]",
         "黄パネルとお邪魔パネルを交換", "黄パネルとお邪魔パネルを入れ替え"},
        {"[effect:invalidate_crash_panel, target:unit_all, turn:2, count:11]", "U",
         "2ターン全ユニットのSCP以外のCP無効"},
        {"[effect:laser, type:vertical, angle:0, size:130]", "小レーザー(縦)", "E"},
        {"[effect:laser, type:cross, angle:45, size:600]", "特大レーザー(X型)", "E"},
        {"[effect:laser, type:vertical, angle:90, size:399]", "レーザー(斜め)", "E"},
        {"[effect:multicolor_chain, target:unit_all, turn:3, color01:block_red, color02:block_blue, "
         "starting_block:block_red]",
         "3ターン全ユニットに赤色・青色パネルのアクセルチェイン効果付与", nullptr},
        {"[effect:panel_break, target:unit_all, turn:2, block_type01:time_bomb, block_type02:damage]",
         "2ターン全ユニットに時限式ダメージ・ダメージパネルブレイクを付与", "E"},
        {"[effect:panel_freeze, target:block_red, count:1]", "U", "赤色パネルプロテクト"},
        {"[effect:panel_virus, target:crash, count:1]", "U", "Cウイルスパネル"},
        {"[effect:panel_virus, target:magnet, count:1]", "U",
         "警告: targetにマグネットを指定しても意味がありません"},
        {"[effect:releaser]", "プロテクト解除", "盤面のプロテクト解除"},
        {"[effect:status_panel, target:unit_all, turn:2, block_type:normal, color01:block_red, val:-0.5]",
         "全ユニットに2ターン赤属性パネルのステータス弱化",
         "全ユニットに2ターン赤属性パネルのステータス弱化"},
        {"[effect:status_panel, target:myself, block_type:magnet, val:0]",
         "警告: block_typeに[mgnet]を指定しても意味がありません",
         "エラー: エネミースキルでは、myselfは設定できない"},
        {"[effect:time_limit, target:unit_all, turn:2, count:3]", "U",
         "2ターン全ユニットのタップ時間制限3秒"},
    };
    Table table;
    for (const auto& row : cases) {
        auto texts = table.addSkill<UnitSkillNodeBase>(table.unit(1), row.text)->getDescription();
        for (std::string& text : texts) {
            if (text == "エラー: ユニットスキルの利用不可") text = "U";
            if (text == "エラー: エネミースキルの利用不可") text = "E";
        }
        EXPECT_EQ(texts[0], row.asUnit) << row.text;
        if (row.asEnemy) {
            EXPECT_EQ(texts[1], row.asEnemy) << row.text;
        }
    }
}

}  // namespace

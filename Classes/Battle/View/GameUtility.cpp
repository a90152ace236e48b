#include "Classes/Battle/View/GameUtility.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdio>
#include <functional>

using Quorvane::Localized;

namespace {

// By series: the balloon of each of its messages.
constexpr struct {
    const char* balloons;
    const char* key;  // null: "MSG_" and the whole number
} kSeries[] = {
    {"", nullptr},
    {"1122121111", nullptr},
    {"23213321222", nullptr},
    {"32132133122", nullptr},
    {"31211111", nullptr},
    {"22222231111", "MSG_Nirra_%02d"},
    {"3113331311", "MSG_Brennik_%02d"},
};

// '1' to '3'; 0 for a message that there isn't.
char balloonOf(Battle::BattleChatMessages message) {
    if (message == Battle::BattleChatMessages::Thinking) return '1';
    int value = static_cast<int>(message), series = value / 100, place = value % 100;
    if (series < 1 || series >= static_cast<int>(std::size(kSeries)) || place < 1) return 0;
    std::string balloons = kSeries[series].balloons;
    return place <= static_cast<int>(balloons.size()) ? balloons[static_cast<std::size_t>(place) - 1] : '\0';
}

std::string rankingGrade() {
    int place = My::player()->getRankingInGroup();
    if (place < 1) return Localized::textOf("PlayerInfo", "RANKING_FIRST_TIME");
    return Quorvane::String::format(Quorvane::Number::separate(place),
                                    Localized::textOf("PlayerInfo", "RANKING_GRADE"));
}

std::string safeName() {
    std::string name = My::player()->getName();
    Quorvane::StringUtil::replace(name, "<", "＜");
    Quorvane::StringUtil::replace(name, ">", "＞");
    return name;
}

struct Tag {
    const char* name;
    std::function<std::string()> text;
};

const std::vector<Tag>& playerTags() {
    auto number = [](auto value) { return [value] { return std::to_string(value()); }; };
    static const std::vector<Tag> tags = {
        {"[player_name]", safeName},
        {"[player_rank]", number([] { return My::player()->getRank(); })},
        {"[player_bit]", number([] { return My::player()->getBit(); })},
        {"[player_link]", number([] { return My::player()->getLink(); })},
        {"[player_polygon]", number([] { return My::player()->getPolygon(); })},
        {"[player_folder_size]", number([] { return My::player()->getFolderSize(); })},
        {"[player_max_cost]", number([] { return My::player()->getMaxCost(); })},
        {"[player_rank_up_exp]", number([] {
             int needed = My::player()->getRankExperienceMax();
             return needed < 1 ? 0 : needed - My::player()->getRankExperience();
         })},
        {"[player_energy]", number([] { return My::player()->getEnergy(); })},
        {"[player_energy_max]", number([] { return My::player()->getEnergyMax(); })},
        {"[player_login_count]", number([] { return My::player()->getLoginCount(); })},
        {"[player_rating_title]", [] { return My::player()->getRankingTitle(); }},
        {"[player_ranking_grade]", rankingGrade},
    };
    return tags;
}

constexpr const char* kColors[] = {"COLOR_NONE", "COLOR_RED", "COLOR_GREEN", "COLOR_BLUE", "COLOR_YELLOW"};

std::string colorName(int color) {
    bool isKnown = color >= 0 && color < static_cast<int>(std::size(kColors));
    return Localized::textOf("UnitColor", kColors[isKnown ? color : 0]);
}

// In a battle the party's first unit leads.
std::vector<std::pair<const char*, std::string>> leaderTags() {
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    Battle::UnitNode* leader = party ? party->getUnitAtIndex(1) : nullptr;
    if (!leader) return {};
    const Battle::Model* model = leader->GetModel();
    auto text = [model](const char* name) { return model->GetValue<std::string>(name); };
    auto number = [model](const char* name) { return std::to_string(model->GetValue<int>(name)); };
    return {{"[leader_name]", text("name")},
            {"[leader_color]", colorName(model->GetValue<int>("attribute"))},
            {"[leader_tribe]", text("tribe_main_name")},
            {"[leader_sub_tribe]", text("tribe_sub_name")},
            {"[leader_type]", text("type_name")},
            {"[leader_bug]", number("bug")},
            {"[leader_id]", number("unit_id")},
            {"[leader_level]", number("level")},
            {"[leader_rarity]", number("rarity")}};
}

}  // namespace

engine::BezierConfig GameUtility::GetBezierPositions(Vec2 from, Vec2 to, float sideways) {
    float x = from.x < to.x ? from.x - sideways : from.x + sideways;
    return {to, from, {x, (from.y + to.y) / 2}};
}

std::string GameUtility::getChatMessageKey(BattleChatMessages message) {
    if (!balloonOf(message)) return "";
    if (message == BattleChatMessages::Thinking) return "THINKING";
    int value = static_cast<int>(message);
    const char* pattern = kSeries[value / 100].key;
    return pattern ? Quorvane::Number::format(value % 100, pattern) : "MSG_" + std::to_string(value);
}

std::string GameUtility::getBalloonImagePath(BattleChatMessages message) {
    char balloon = balloonOf(message);
    return balloon ? std::string("asset/images/ui/bgi_MessageBalloon_0") + balloon + ".png" : "";
}

engine::Label* GameUtility::scaleBalloonSize(engine::Label* label, BattleChatMessages message) {
    constexpr float kSmallest = 0.5f;
    std::string text = Localized::textOf("ChatMessage", getChatMessageKey(message));
    label->setString(text);
    int longest = 0;
    for (const std::string& line : split(text, '\n')) {
        longest = std::max(longest, Quorvane::StringUtil::length(line.c_str()));
    }
    auto length = static_cast<float>(longest);
    float scale = longest < 5 ? 1.25f + (4 - length) * 0.05f : 1.075f - (length - 5) * 0.075f;
    label->setScale(std::max(kSmallest, scale));
    return label;
}

std::string GameUtility::getStampTimeline(StampTimeline timeline) {
    switch (timeline) {
        case StampTimeline::Normal:
            return "Normal";
        case StampTimeline::Positive:
            return "Positive";
        case StampTimeline::Negative:
            return "Negative";
    }
    return "";
}

std::string GameUtility::parsePlayerInformations(std::string text) {
    if (text.find('[') == std::string::npos) return text;
    for (const Tag& tag : playerTags()) {
        if (text.find(tag.name) == std::string::npos) continue;
        Quorvane::StringUtil::replace(text, tag.name, tag.text().c_str());
    }
    for (const auto& [tag, value] : leaderTags()) Quorvane::StringUtil::replace(text, tag, value.c_str());
    return text;
}

std::vector<std::string> GameUtility::split(const std::string& text, char separator) {
    return Quorvane::String::separate(text, separator);
}

std::vector<std::vector<std::string>> GameUtility::CsvConvertToVector(const std::string& text) {
    std::vector<std::vector<std::string>> rows;
    char lineEnd = text.find('\n') != std::string::npos ? '\n' : '\r';
    if (text.find(lineEnd) == std::string::npos) return rows;
    for (const std::string& line : split(text, lineEnd)) rows.push_back(split(line, ','));
    return rows;
}

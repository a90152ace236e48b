/*
 * Puts values of the player and the leader in place of bracketed words in a text. The player's
 * words are looked up in a table of functions, each called only if its word occurs. The leader's
 * texts are built all at once, and only if a leader word is left in the text. They come from the
 * unit's node in a battle and from the team's unit model elsewhere, and both versions of textsOf
 * must keep to the order of kLeaderTags.
 */
#include "Classes/Battle/Common/Unit/PlayerInformations.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"

#include <array>
#include <functional>
#include <iterator>
#include <optional>
#include <vector>

using Quorvane::Localized;

namespace Battle {
namespace {

std::string rankingGrade() {
    int place = My::player()->getRankingInGroup();
    // Places count from 1; anything lower means there is none yet and has a text of its own.
    if (place < 1) return Localized::textOf("PlayerInfo", "RANKING_FIRST_TIME");
    return Quorvane::String::format(Quorvane::Number::separate(place),
                                    Localized::textOf("PlayerInfo", "RANKING_GRADE"));
}

// Markup in a name would otherwise act on the text that the name is put into.
std::string safeName() {
    return Quorvane::MultiColorLabel::withoutMarkup(My::player()->getName());
}

// The name is the whole word with its brackets, as it stands in a text. The function is called at
// each use, so its value is that of the moment.
struct Tag {
    const char* name;
    std::function<std::string()> text;
};

const std::vector<Tag>& playerTags() {
    // Wraps a getter, not its value: the table is built once and kept, and a stored number would
    // soon be out of date.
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
             // With 500 needed and 120 gained, 380 are left. A need below 1 gives 0 instead of a
             // negative number.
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

// The place in this list is the colour's number, so the list and the numbering of the colours must
// change together.
constexpr const char* kColors[] = {"COLOR_NONE", "COLOR_RED", "COLOR_GREEN", "COLOR_BLUE", "COLOR_YELLOW"};

std::string colorName(int color) {
    // A number outside the list, -1 or 5 for instance, gets the text of 0 instead of reading past
    // the array.
    bool isKnown = color >= 0 && color < static_cast<int>(std::size(kColors));
    return Localized::textOf("UnitColor", kColors[isKnown ? color : 0]);
}

// Each name stands at the same place as its text in LeaderTexts. All begin with "[leader_", which
// fillInPlayerInformations relies on to skip the search for a leader.
constexpr const char* kLeaderTags[] = {"[leader_name]",      "[leader_color]", "[leader_tribe]",
                                       "[leader_sub_tribe]", "[leader_type]",  "[leader_bug]",
                                       "[leader_id]",        "[leader_level]", "[leader_rarity]"};
using LeaderTexts = std::array<std::string, std::size(kLeaderTags)>;

// The compiler accepts a list that is too short and leaves the last texts empty, and it can't see
// two texts in the wrong order. A new word therefore needs its text at the same place in both
// versions.
LeaderTexts textsOf(const UnitNode& leader) {
    const Model* model = leader.GetModel();
    auto text = [model](const char* name) { return model->GetValue<std::string>(name); };
    auto number = [model](const char* name) { return std::to_string(model->GetValue<int>(name)); };
    return {text("name"),
            colorName(model->GetValue<int>("attribute")),
            text("tribe_main_name"),
            text("tribe_sub_name"),
            text("type_name"),
            number("bug"),
            number("unit_id"),
            number("level"),
            number("rarity")};
}

LeaderTexts textsOf(::UnitModel& leader) {
    auto number = [](int value) { return std::to_string(value); };
    return {leader.getName(),          colorName(static_cast<int>(leader.getColor())),
            leader.getTribeName(),     leader.getSubTribeName(),
            leader.getTypeName(),      number(leader.getBug()),
            number(leader.getId()),    number(leader.getLevel()),
            number(leader.getRarity())};
}

// In a battle the party's first unit leads; elsewhere that of the current team does.
std::optional<LeaderTexts> findLeader() {
    // The party alone decides. If it has no unit at place 1 there is no leader, and the current
    // team isn't asked instead.
    if (PartyNode* party = PartyNode::ofBattle()) {
        const UnitNode* leader = party->getUnitAtIndex(1);
        return leader ? std::optional(textsOf(*leader)) : std::nullopt;
    }
    TeamModel* team = My::currentTeam();
    ::UnitModel* leader = team ? team->getLeader() : nullptr;
    return leader ? std::optional(textsOf(*leader)) : std::nullopt;
}

}  // namespace

std::string fillInPlayerInformations(std::string text) {
    // All known words begin with a bracket, so plain texts are done after one search.
    if (text.find('[') == std::string::npos) return text;
    for (const Tag& tag : playerTags()) {
        if (text.find(tag.name) == std::string::npos) continue;
        Quorvane::StringUtil::replace(text, tag.name, tag.text().c_str());
    }
    // Checked before findLeader, since that reads every value of the leader even if one word is
    // needed.
    if (text.find("[leader_") == std::string::npos) return text;
    // Without a leader the words stay in the text as they are.
    if (const std::optional<LeaderTexts> leader = findLeader()) {
        for (std::size_t i = 0; i < leader->size(); ++i) {
            Quorvane::StringUtil::replace(text, kLeaderTags[i], (*leader)[i].c_str());
        }
    }
    return text;
}

}  // namespace Battle

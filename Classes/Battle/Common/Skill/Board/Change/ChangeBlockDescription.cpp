// What texts of panel changes may contain, and the phrases about them.
#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

#include <algorithm>
#include <cstdio>
#include <iterator>

namespace Battle {
namespace {

using namespace SkillDescription;
using Encode = SkillDescriptionEncode;
using Define = SkillParameterDefine;
using Words = std::vector<std::string>;
using std::string;

bool isOneOf(const string& word, const Words& words) {
    return std::find(words.begin(), words.end(), word) != words.end();
}

// Builds the keys of numbered parameters with at least two digits: "position" and 3 give
// "position03". Longer results are cut to the 31 characters that fit the buffer.
string numbered(const char* key, int number) {
    char name[32];
    std::snprintf(name, sizeof name, "%s%02d", key, number);
    return name;
}

// Collects parameters of different classes in the order they are added. The methods return the
// object itself, so calls can be chained, and getParameters takes the finished list out at the
// end.
class Schema {
public:
    template <class Kind>
    Schema& add(Kind parameter) {
        // The parameter is stored under its concrete class, so whole numbers, floats and choices
        // can stand in one list.
        list.push_back(std::make_unique<Kind>(std::move(parameter)));
        return *this;
    }
    Schema& choice(const char* key, bool required, const Words& options) {
        return add(SelectableParameter(key, required, options));
    }
    // key01, key02 ...: none is required
    Schema& choices(const char* key, int count, const Words& options) {
        for (int i = 1; i <= count; ++i) choice(numbered(key, i).c_str(), false, options);
        return *this;
    }
    // Numbers run from 01 up to count, none is required, and each value starts at 0. With
    // "position", 5 and 127 this adds position01 to position05, each from 0 to 127.
    Schema& integers(const char* key, int count, int maximum = IntegerParameter::kHighest) {
        for (int i = 1; i <= count; ++i) add(IntegerParameter(numbered(key, i).c_str(), false, 0, maximum));
        return *this;
    }
    // Unlike the numbered keys, flags are required. The range of 0 to 1 matters to readFlags,
    // which multiplies each value by its bit: a 2 would pass for the flag of the next key.
    Schema& flags(std::initializer_list<const char*> keys) {
        for (const char* key : keys) add(IntegerParameter(key, true, 0, 1));
        return *this;
    }
    Parameters list;
};

Words ignored() {
    return Define::getIgnoreBlockParam(false);
}
Words targets() {
    Words words = {"normal", "block_all"};
    // The temporary list lives until the loop ends, so its words can be moved out. Whatever may be
    // ignored may therefore also be a target.
    for (string& word : ignored()) words.push_back(std::move(word));
    return words;
}
Words colors() {
    Words words = Define::getBlockColorParam(false);
    words.emplace_back("block_random");
    return words;
}

// Shared by "force_change_block" and "change_range_block". Only new_block, target and count are
// required here; what else a certain kind needs is checked later by checkDamageText, because it
// depends on the other values.
void addChange(Schema& schema) {
    const Words kinds = {"normal",  "crash",       "crack_bomb", "time_bomb", "fix_time_bomb",
                         "jammer",  "color_break", "damage",     "durable",   "color_jammer",
                         "hacking", "poison",      "worm"};
    Words messages = {"no_effect_msg_change_block"};
    for (const char* kind : {"red", "blue", "yellow", "green", "heal", "crash", "sp_crash", "crack_bomb",
                             "time_bomb", "jammer", "hacking", "poison", "worm"}) {
        // Besides the general id there is one for each kind listed, such as
        // "no_effect_msg_change_block_red".
        messages.push_back("no_effect_msg_change_block_" + string(kind));
    }
    schema.choice("new_block", true, kinds)
        .choice("target", true, targets())
        .choices("ignore", 8, ignored())
        .choice("color", false, colors())
        .add(IntegerParameter("count", true, 0))
        .integers("countList", 3)
        .add(FloatParameter("val", false, 0))
        .integers("valList", 3)
        .choice("damage_type", false, {"fix", "ratio"})
        .add(IntegerParameter("min_time_count", false, 0))
        .add(IntegerParameter("max_time_count", false, 0))
        .choice("no_effect_msg", false, messages);
}

// Describes up to five places, each with a position and either a radius or a height and width. The
// sizes are optional here because base_type decides which of them is needed; describeRange makes
// that check.
void addRangeKeys(Schema& schema) {
    constexpr int kMost = 127;
    schema.flags({"block_change", "base_type"})
        .add(IntegerParameter("square_count", true, 0))
        .integers("position", 5, kMost);
    // Radii are floats, so they can't go through integers() and are added one by one.
    for (int i = 1; i <= 5; ++i) schema.add(FloatParameter(numbered("value_rad", i).c_str(), false, 0));
    schema.integers("value_h", 5, kMost).integers("value_w", 5, kMost);
}

// The part that paint and magnets have in common. Here the colour is required, while addChange
// leaves it optional.
void addPaintOrMagnet(Schema& schema) {
    schema.choice("target", true, targets())
        .choices("ignore", 4, ignored())
        .choice("color", true, colors())
        .add(IntegerParameter("count", true, 0))
        .flags({"red", "green", "blue", "yellow", "heart"});
}

}  // namespace

// The name of the effect chooses the set of keys. Any effect not named here gets an empty list.
ChangeBlockSkillNode::Parameters ChangeBlockSkillNode::getParameters() const {
    Schema schema;
    if (is("force_change_block")) {
        addChange(schema);
        schema.choice("animation", false, {"change_block"});
    } else if (is("change_range_block")) {
        addChange(schema);
        schema.choice("animation", false, {"change_range_block"});
        addRangeKeys(schema);
    } else if (is("force_change_paint")) {
        addPaintOrMagnet(schema);
        // These two flags follow the five colours in the bits that readChange builds for paint.
        // The val is the size of the paint, for which describePaint has words at 1 and 3.
        schema.flags({"crash", "jammer"})
            .add(IntegerParameter("val", true, 1, 3))
            .choice("animation", false, {"change_block"});
    } else if (is("force_change_magnet")) {
        addPaintOrMagnet(schema);
        // The range of "generate" admits only 0, so with valid parameters its bit in the magnet's
        // value stays unset.
        schema.flags({"reverse"})
            .add(IntegerParameter("generate", true, 0, 0))
            .add(IntegerParameter("turn", true, 1, 15))
            .choice("animation", false, {"change_block"});
    }
    // A member of a local object is not moved on return by itself; without the explicit move the
    // list would have to be copied.
    return std::move(schema.list);
}

// --- Phrases

string ChangeBlockSkillNode::getTargetPanel() const {
    return Encode::encodeBlockType(text("target"));
}

// The suffix is added only if something is ignored, so callers can put the result in front of a
// sentence without testing for an empty list.
string ChangeBlockSkillNode::getIgnorePanels(const string& suffix) const {
    const Words names = getSerialSkillParams("ignore");
    return names.empty() ? "" : Encode::encodeBlockType(names) + suffix;
}

string ChangeBlockSkillNode::getChangedPanel() const {
    string color = text("color"), kind = text("new_block");
    // A count of 0 means all panels, so no number is written; 3 gives "3個".
    string phrase = text("count") == "0" ? "" : text("count") + "個";
    phrase += Encode::encodeBlockValue(real("val"), kind, text("damage_type"));
    // A colour's word as the new kind means a plain panel of that colour and replaces the "color"
    // parameter. The value phrase above has to be made first, as it takes the word before this
    // change.
    if (isOneOf(kind, Define::getBlockColorParam(false))) {
        color = kind;
        kind = "normal";
    }
    return phrase + Encode::encodeBlock(color, kind, real("val")) + (kind == "crash" ? "P" : "パネル");
}

string ChangeBlockSkillNode::getDescription(SkillCategory category) const {
    const bool isForced = is("force_change_block"), isRange = is("change_range_block"),
               isPaint = is("force_change_paint");
    if (!isForced && !isRange && !isPaint && !is("force_change_magnet")) return "";
    // The checks here and in describeRange run before the category is looked at. Errors in the
    // parameters are thus reported even where the text would be refused or left empty.
    if (isForced || isRange) checkDamageText();
    const string range = isRange ? describeRange() : "";
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    if (isRange) return range;
    if (category == SkillCategory::Enemy) return "";
    return isForced ? describeForced() : isPaint ? describePaint() : describeMagnet();
}

// Panels may only hurt by fixed numbers, and must have what they need.
void ChangeBlockSkillNode::checkDamageText() const {
    const string kind = text("new_block");
    // A damage_type makes sense only with "damage", and the test for "damage" below then insists
    // on "fix".
    if (has("damage_type") && kind != "damage") {
        throw string(
            "エラー: ダメージパネルに固定値を指定する場合は、new_blockにdamage以外を設定しないで下さい");
    }
    if (kind == "time_bomb") throw string("エラー:割合ダメージの時限式ダメージパネルが指定されています");
    if (kind == "damage" && text("damage_type") != "fix") {
        throw string("エラー:割合ダメージのダメージパネルが指定されています");
    }
    // A forced change to poison is excused from val and needs the first two entries of valList
    // instead. readKind takes the first as the value and, if there are exactly two, the second as
    // maxTime.
    const bool isPoison = kind == "poison" && is("force_change_block");
    if (!isPoison && !has("val")) throw string("エラー:valを指定してください");
    if (isPoison && (!has("valList01") || !has("valList02"))) {
        throw string("エラー:valList01, valList02を指定してください");
    }
}

// All such changes of a skill make one text, each kind of new panel once.
string ChangeBlockSkillNode::describeForced() const {
    // One phrase of the text. Groups keep the order in which their kinds first appear: changes to
    // crash, poison and crash again give two groups, the first with two targets.
    struct Group {
        string kind, targets, changed;
    };
    std::vector<Group> groups;
    const auto siblings =
        GetParent() ? GetParent()->GetChildren<ChangeBlockSkillNode>() : std::vector<ChangeBlockSkillNode*>();
    auto add = [&](const ChangeBlockSkillNode& change) {
        const string kind = change.text("new_block");
        auto group =
            std::find_if(groups.begin(), groups.end(), [&](const Group& one) { return one.kind == kind; });
        // insert may move the whole vector, so the iterator it returns replaces the old one.
        if (group == groups.end()) group = groups.insert(groups.end(), {kind, "", ""});
        if (!group->targets.empty()) group->targets += Encode::connectSymbol;
        group->targets += change.getTargetPanel();
        // Targets add up, but this is overwritten: for several changes to one kind, the count and
        // colour of the last one are shown.
        group->changed = change.getChangedPanel();
    };
    // Covers a node without a parent, whose list of siblings is empty, as well as an only child.
    // With two or more, the loop below adds the forced changes, this node's own among them.
    if (siblings.size() < 2) add(*this);
    for (const ChangeBlockSkillNode* change : siblings) {
        if (siblings.size() >= 2 && change->is("force_change_block")) add(*change);
    }
    string description;
    for (const Group& group : groups) {
        if (!description.empty()) description += Encode::connectPlus;
        description +=
            getIgnorePanels("パネル以外の") + group.targets + "パネルを" + group.changed + "に変換";
    }
    return description;
}

string ChangeBlockSkillNode::describeRange() const {
    string description = "特定エリアを" + getChangedPanel() + "に変換";
    // The shape decides which first size must be there: a width for 0, a radius for 1.
    const int baseType = whole("base_type");
    if (baseType == 0 && !has("value_w01")) {
        throw string("エラー: value_w01,value_h01を必ず入力してください");
    }
    if (baseType == 1 && !has("value_rad01")) throw string("エラー: value_rad01を必ず入力してください");
    // From the second place on, a position and a size must come together. position02 with
    // value_w02 passes, while position03 alone or value_rad03 alone throws. Heights are not looked
    // at.
    for (int i = 2; i <= 5; ++i) {
        const bool hasSize = has(numbered("value_w", i).c_str()) || has(numbered("value_rad", i).c_str());
        if (has(numbered("position", i).c_str()) != hasSize) {
            throw string("エラー: valueの数は必ずpositionの数と対応させてください");
        }
    }
    return description;
}

string ChangeBlockSkillNode::describePaint() const {
    const string target = text("target");
    string description = getIgnorePanels("パネル以外を");
    // With any panel as the target there is no kind to name, so the text says that the choice is
    // random.
    if (target == "block_all") {
        description += "ランダムで";
    } else {
        // A colour's word is shown as a plain panel of that colour, any other word as a kind
        // without colour.
        const bool isColor = isOneOf(target, Define::getBlockColorParam(false));
        description +=
            Encode::encodeBlock(isColor ? target : "", isColor ? "normal" : target, 0) + "パネルを";
    }
    description += text("count") + "個" + Encode::encodeBlock(text("color"), "normal", 0);
    // The middle size, 2, has no word of its own.
    if (whole("val") == 1) description += "小";
    if (whole("val") == 3) description += "大";
    description += "ペイントパネル";
    // Only a single colour is named.
    static constexpr const char* kMarks[] = {"(赤)", "(緑)", "(青)", "(黄)", "(ハート)", "(CP)", "(お邪魔)"};
    // The keys must stand in the same order as kMarks, since bit i belongs to mark i. Blue alone
    // gives 4, which equals 1 << 2 and adds "(青)"; red and blue give 5, which matches no single
    // bit and adds nothing.
    const int flags = readFlags({"red", "green", "blue", "yellow", "heart", "crash", "jammer"});
    for (std::size_t i = 0; i < std::size(kMarks); ++i) {
        if (flags == 1 << i) description += kMarks[i];
    }
    return description + "に変換";
}

string ChangeBlockSkillNode::describeMagnet() const {
    // Pairs each block word with its flag, for example "block_red" with 1, in the same order of
    // colours that readChange uses for the bits.
    Encode::ColorCycle cycle;
    for (const char* color : {"red", "green", "blue", "yellow", "heart"}) {
        cycle.emplace_back("block_" + string(color), whole(color));
    }
    const string count = text("count");
    return "マグネットパネル(" +
           Encode::encodeForceChangeMagnetBlock(text("color"), cycle, whole("reverse"), whole("turn")) + ")" +
           (count == "0" ? "" : "に" + count + "個");
}

}  // namespace Battle

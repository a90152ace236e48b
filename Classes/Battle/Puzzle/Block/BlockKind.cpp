/*
 * Turns a kind of panel into its texts and into its rules. Both lookups are plain switches that
 * build their answer by value, so they share no state and can be called at any time. A type
 * without a row of its own gets empty names and the rules of None instead of an error. Matching a
 * wanted kind against a panel's kind is a separate, one-way test that uses neither table.
 */
#include "Classes/Battle/Puzzle/Block/BlockKind.h"

using T = BlockType;

// clang-format off
BlockNames BlockNames::of(BlockType type) {
    // No default case, so the compiler can warn when an enumerator has no row. A value outside the
    // enum drops through to the return below.
    switch (type) {
        case T::None:             return {"",              "",                   ""};
        case T::Resonance:        return {"",              "RESONANCE",          ""};
        // Don't derive one column from another or from the enumerator: the word here is "crash",
        // while "ico_DropBomb.png" belongs to CrackBomb.
        case T::Bomb:             return {"crash",         "BOMB",               "ico_DropCrashPanel.png"};
        case T::CrackBomb:        return {"crack_bomb",    "CRACK_BOMB",         "ico_DropBomb.png"};
        case T::Jammer:           return {"jammer",        "JAMMER",             "ico_DropJammer.png"};
        case T::TimeBomb:         return {"time_bomb",     "TIME_BOMB",          "ico_DropTimeBomb.png"};
        // Shares its icon with TimeBomb, as ColorJammer does with Jammer, so an icon doesn't
        // identify a kind.
        case T::FixTimeBomb:      return {"fix_time_bomb", "FIX_TIME_BOMB",      "ico_DropTimeBomb.png"};
        case T::RemainBurst:      return {"",              "REMAIN_BURST",       ""};
        case T::Fever:            return {"",              "",                   ""};
        case T::ColorBreak:       return {"color_break",   "COLOR_BREAK",        "ico_DropColorBreak.png"};
        case T::RemainColorBreak: return {"",              "REMAIN_COLOR_BREAK", ""};
        case T::Damage:           return {"damage",        "DAMAGE",             "ico_DropDamage.png"};
        case T::Magnet:           return {"magnet",        "MAGNET",             "ico_DropMagnet.png"};
        case T::Laser:            return {"",              "",                   ""};
        case T::Paint:            return {"paint",         "PAINT",              ""};
        case T::RemainPaint:      return {"",              "",                   ""};
        case T::Durable:          return {"durable",       "DURABLE",            ""};
        case T::Virus:            return {"",              "",                   ""};
        case T::ColorJammer:      return {"color_jammer",  "COLOR_JAMMER",       "ico_DropJammer.png"};
        case T::Poison:           return {"poison",        "POISON",             "ico_DropPoison.png"};
        case T::Hacking:          return {"hacking",       "HACKING",            "ico_DropHacking.png"};
        case T::Worm:             return {"worm",          "WORM",               "ico_DropWorm.png"};
        case T::Normal:           return {"normal",        "",                   ""};
    }
    // Empty strings, not null, so a caller can build a string from any field without a check.
    return {"", "", ""};
}

// Rows are filled by position in the order of the struct's fields, so a field that is moved or
// inserted there shifts the meaning of each row here.
BlockRules BlockRules::of(BlockType type) {
    constexpr bool yes = true, no = false;
    switch (type) {
        //                                touch    chain count     seen by finger, auto-play, skills
        case T::None:             return {Ignored, no,  Counts,   no,  Nothing,   no,  no,  yes, 0, 0, 0, 0};
        // Read in full: the finger sees only its chain, it doesn't join one, it counts in the
        // attack, it is neither obstacle nor changeable but paintable, and it has place 5 for
        // darkOut, 3 for seal and none for enhancement and mark.
        case T::Resonance:        return {Shown,   no,  Counts,   no,  Nothing,   no,  no,  yes, 5, 3, 0, 0};
        case T::Bomb:             return {Free,    yes, Counts,   no,  Nothing,   no,  no,  no,  4, 0, 0, 2};
        case T::CrackBomb:        return {Free,    yes, Counts,   no,  Nothing,   no,  yes, yes, 3, 2, 2, 3};
        case T::Jammer:           return {Barred,  no,  IfBroken, no,  Nothing,   yes, no,  yes, 0, 0, 0, 4};
        case T::TimeBomb:         return {Barred,  yes, IfBroken, yes, Nothing,   yes, no,  yes, 0, 0, 0, 6};
        // Differs from TimeBomb in its mark alone, 7 instead of 6.
        case T::FixTimeBomb:      return {Barred,  yes, IfBroken, yes, Nothing,   yes, no,  yes, 0, 0, 0, 7};
        case T::RemainBurst:      return {Ignored, no,  Never,    no,  Nothing,   no,  no,  no,  0, 0, 0, 0};
        case T::Fever:            return {Ignored, no,  Counts,   no,  Nothing,   no,  no,  yes, 0, 0, 0, 0};
        case T::ColorBreak:       return {Free,    yes, Counts,   no,  Nothing,   no,  no,  no,  2, 0, 0, 0};
        case T::RemainColorBreak: return {Ignored, no,  Counts,   no,  Nothing,   no,  no,  no,  0, 0, 0, 0};
        case T::Damage:           return {Free,    yes, IfBroken, yes, Breaking,  yes, no,  yes, 0, 0, 0, 8};
        // Joins a chain and yet never counts in the attack: the two columns are independent.
        case T::Magnet:           return {Barred,  yes, Never,    yes, Nothing,   no,  no,  no,  0, 0, 0, 0};
        case T::Laser:            return {Ignored, no,  Never,    no,  Nothing,   no,  no,  yes, 0, 0, 0, 0};
        case T::Paint:            return {Barred,  yes, IfBroken, no,  Nothing,   no,  no,  no,  6, 0, 0, 0};
        case T::RemainPaint:      return {Ignored, no,  Never,    no,  Nothing,   no,  no,  no,  0, 0, 0, 0};
        case T::Durable:          return {Free,    yes, Counts,   no,  Nothing,   yes, no,  no,  0, 0, 0, 0};
        case T::Virus:            return {Ignored, no,  Counts,   no,  Nothing,   no,  no,  yes, 0, 0, 0, 0};
        case T::ColorJammer:      return {Barred,  no,  IfBroken, no,  Nothing,   yes, no,  yes, 0, 0, 0, 5};
        case T::Poison:           return {Free,    yes, IfBroken, no,  Tolerance, yes, no,  yes, 0, 0, 0, 0};
        // Differs from Poison only in being passed over by the forecast.
        case T::Hacking:          return {Free,    yes, IfBroken, yes, Tolerance, yes, no,  yes, 0, 0, 0, 0};
        case T::Worm:             return {Barred,  no,  IfBroken, yes, Nothing,   yes, no,  yes, 0, 0, 0, 0};
        // Along with CrackBomb the only changeable kind. In each of the last four columns the
        // places run from 1 without gap or repeat, so a new kind takes the next free number: 7 for
        // darkOut, 4 for seal, 3 for enhancement, 9 for mark.
        case T::Normal:           return {Free,    yes, Counts,   no,  Nothing,   no,  yes, yes, 1, 1, 1, 1};
    }
    // Ends after one step, because None has its own row above.
    return of(T::None);
}
// clang-format on

bool isMeantBy(BlockType type, BlockType wanted) {
    // One-way: a text that wants TimeBomb also means FixTimeBomb, but one that wants FixTimeBomb
    // doesn't mean TimeBomb.
    return type == wanted || (wanted == T::TimeBomb && type == T::FixTimeBomb) ||
           (wanted == T::Jammer && type == T::ColorJammer);
}

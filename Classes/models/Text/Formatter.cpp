/*
 * Builds display texts from codes, times, sizes and rewards, mostly with words and patterns from
 * the localized texts. The getGiftTitleFrom overloads meet in the one for a single reward: gifts,
 * products, login bonuses and missions prefer a title of their own and otherwise pass their reward
 * to it. An empty result means that there is nothing to name, and getGiftTitlesFrom leaves such a
 * reward out.
 */
#include "Classes/models/Text/Formatter.h"

#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <cstdlib>

using Quorvane::Number;
using Quorvane::StringUtil;
using Quorvane::TimeSpan;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("Formatter", key);
}

std::string inThrees(const std::string& code) {
    return StringUtil::convertToDelimString(code, ' ', 3);
}

std::string withoutBlanks(const std::string& code) {
    return StringUtil::convertToRawString(code, ' ');
}

// Titles of the first half end with a blank, those of the second one may begin with it.
std::string withoutEdges(const std::string& title) {
    // " Hero " becomes "Hero": the first letter is at 1 and the last at 4, so the length is 4 - 1
    // + 1. A text of blanks alone has no first letter and gives an empty one.
    const std::size_t first = title.find_first_not_of(' ');
    return first == std::string::npos ? "" : title.substr(first, title.find_last_not_of(' ') - first + 1);
}

template <class Model>
std::string nameOf(Model* model) {
    return model ? model->getName() : "";
}

}  // namespace

std::string Formatter::formatPlayerID(const std::string& id) {
    return inThrees(id);
}
std::string Formatter::formatFriendCode(const std::string& code) {
    return inThrees(code);
}
std::string Formatter::unformatFriendCode(const std::string& code) {
    return withoutBlanks(code);
}
std::string Formatter::formatInvitationCode(const std::string& code) {
    return inThrees(code);
}
std::string Formatter::unformatInvitationCode(const std::string& code) {
    return withoutBlanks(code);
}

std::string Formatter::toRemain(const Quorvane::DateTime& date, bool withLabel) {
    // The order must match that of the units in TimeSpan, whose value serves as the index.
    static constexpr const char* units[] = {"TIME_REMAIN_SECONDS", "TIME_REMAIN_MINUTES", "TIME_REMAIN_HOURS",
                                            "TIME_REMAIN_DAYS", "TIME_REMAIN_MONTHS"};
    TimeSpan span = date.getTimeSpan();
    return (withLabel ? text("TIME_REMAIN") + " " : "") + Number::toString(span.value) + " " +
           text(units[static_cast<int>(span.unit)]);
}

std::string Formatter::toDay(const Quorvane::DateTime& date, const char* section, const std::string& form) {
    static constexpr const char* days[] = {"SUNDAY",   "MONDAY", "TUESDAY", "WEDNESDAY",
                                           "THURSDAY", "FRIDAY", "SATURDAY"};
    // %w gives the day of the week as a digit, 0 for Sunday, which is the index into days.
    const int day = std::atoi(date.toDisplayString("%w").c_str());
    return date.toDisplayString(Quorvane::Localized::textOf(section, (form + days[day]).c_str()));
}

std::string Formatter::toPeriodEnd(const Quorvane::DateTime& date) {
    return toDay(date, "GachaView", "GACHA_PERIOD_");
}

std::string Formatter::toDownloadSize(double bytes, SizeUnit smallest) {
    static constexpr const char* patterns[] = {"%.2f KB", "%.2f MB", "%.2f GB"};
    int unit = 0;
    double size = bytes / 1000;
    // The first condition climbs to the smallest unit allowed, the second goes on while the number
    // is 1000 or more. With MB as the smallest, 300,000 bytes are 300 KB and become 0.30 MB;
    // 2,500,000,000 bytes end as 2.50 GB, the last unit there is.
    while (unit < static_cast<int>(smallest) || (unit < static_cast<int>(SizeUnit::GB) && size >= 1000)) {
        size /= 1000;
        ++unit;
    }
    return Number::format(static_cast<float>(size), patterns[unit]);
}

std::string Formatter::getGiftTitleFrom(const GiftItemModel* reward) {
    if (!reward || reward->getType() == GiftType::None) return "";
    // Titles return early because they are shown without an amount.
    if (reward->getType() == GiftType::Title) {
        const CustomTitleModel* title = reward->getTitle();
        return title ? Quorvane::String::format(withoutEdges(title->getTitle()), text("TITLE")) : "";
    }
    const char* key = RewardKind::of(reward->getType()).name;
    // A kind with a key has one localized name. Without a key, the name comes from the unit, item
    // or weapon of the reward, and those that are null add nothing.
    const std::string name =
        key ? text(key) : nameOf(reward->getUnit()) + nameOf(reward->getItem()) + nameOf(reward->getWeapon());
    return name + Number::format(reward->getQuantity(), text("QUANTITY"));
}

std::string Formatter::getGiftTitleFrom(GiftModel* gift) {
    return gift->getTitle().empty() ? getGiftTitleFrom(gift->getItem()) : gift->getTitle();
}

std::string Formatter::getGiftTitleFrom(ItemStoreProductModel* product) {
    // With neither a name nor items the empty name is returned, since front() needs at least one
    // element.
    if (!product->getName().empty() || product->getItems().empty()) return product->getName();
    return getGiftTitleFrom(product->getItems().front());
}

std::string Formatter::getGiftTitleFrom(LoginBonusModel* bonus, bool withEtc) {
    if (!bonus->getTitle().empty() || !bonus->getItem()) return bonus->getTitle();
    return getGiftTitleFrom(bonus->getItem()) + (withEtc ? " etc." : "");
}

std::string Formatter::getGiftTitlesFrom(const engine::Vector<GiftItemModel*>& rewards, int most) {
    std::string result;
    int count = 0;
    for (const GiftItemModel* reward : rewards) {
        const std::string title = getGiftTitleFrom(reward);
        if (title.empty()) continue;  // the master data don't know what it was
        // The dots appear only when a further title exists: with the limit 8, eight rewards are
        // listed in full and the ninth ends the text.
        if (++count > most) return result + " ...";
        result += (result.empty() ? "" : ", ") + title;
    }
    return result;
}

std::string Formatter::getGiftTitleFrom(MissionModel* mission, bool withEtc) {
    const auto& rewards = mission->getAchievements();
    if (!mission->getTitle().empty() || rewards.empty()) return mission->getTitle();
    std::string result = getGiftTitleFrom(rewards.front());
    // The short form names the first reward and marks that there are more. The long form below
    // gives each reward a line of its own.
    if (withEtc) return result + (rewards.size() > 1 ? " etc." : "");
    for (std::size_t i = 1; i < rewards.size(); ++i) result += "\n" + getGiftTitleFrom(rewards[i]);
    return result;
}

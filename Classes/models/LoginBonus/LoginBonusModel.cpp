#include "Classes/models/LoginBonus/LoginBonusModel.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

void reportMissing(GiftType kind, int id, int level) {
    std::string text = "[" + std::to_string(id) + "]";
    if (kind == GiftType::Unit) {
        if (level > 0) text += "  Lv[" + std::to_string(level) + "]";
        Quorvane::CrashlyticsWrapper::setCustomKey("ユニットデータ不正", ("ユニットID" + text).c_str());
    } else if (kind == GiftType::Item) {
        Quorvane::CrashlyticsWrapper::setCustomKey("アイテムデータ不正", ("アイテムID" + text).c_str());
    }
}

// Day, type, value and count
LoginBonusModel* readBonus(RowReader& row) {
    LoginBonusModel* bonus = LoginBonusModel::create();
    bonus->setDay(row.number());
    const std::string& type = row.text();
    const int value = row.number();
    bonus->setItem(type, value, row.number(), 0, 0, 0, 0, 0, 0, 1, 1, 0, 0);
    return bonus;
}

void readTexts(LoginBonusModel* bonus, RowReader& row) {
    bonus->setTitle(row.text());
    bonus->setDetail(row.text());
    bonus->setMessage(row.text());
}

}  // namespace

LoginBonusModel::LoginBonusModel() = default;
LoginBonusModel::~LoginBonusModel() = default;

void LoginBonusModel::setItem(GiftItemModel* reward) {
    item = reward;
}

LoginBonusModel* LoginBonusModel::create() {
    auto* model = new LoginBonusModel;
    model->autorelease();
    return model;
}

void LoginBonusModel::setItem(const std::string& type, int value, int count, int level, int hpPlus,
                              int attackPlus, int defensePlus, int healPlus, int plusLimit, int skillLevel,
                              int bug, int potentialPoint, int potentialBug) {
    const GiftType kind = GiftItemModel::toType(type);
    item = GiftItemModel::create();
    // Here the limit is the whole one.
    const bool isKnown = item->fill(kind,
                                    {value, count, level, hpPlus, attackPlus, defensePlus, healPlus,
                                     plusLimit, skillLevel, bug, potentialPoint, potentialBug},
                                    0);
    if (!isKnown) reportMissing(kind, value, level);
}

Vector<LoginBonusModel*> LoginBonusModel::getBonuses() {
    Vector<LoginBonusModel*> bonuses;
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.day, a.bonus_type, a.bonus_value, a.bonus_count, coalesce(b.title, ''), "
        "coalesce(b.detail, ''), coalesce(b.message, '') FROM mst.daily_login_bonuses a "
        "LEFT OUTER JOIN mst.daily_login_bonuses_i18n b "
        "ON a.day = b.day AND a.bonus_type = b.bonus_type AND b.language = ? ORDER BY a.day",
        {Quorvane::Localized::currentLanguage()});
    for (const auto& values : rows) {
        RowReader row(values);
        LoginBonusModel* bonus = readBonus(row);
        readTexts(bonus, row);
        bonuses.pushBack(bonus);
    }
    return bonuses;
}

Vector<LoginBonusModel*> LoginBonusModel::getLimitedBonuses() {
    Vector<LoginBonusModel*> bonuses;
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.day, a.bonus_type, a.bonus_value, a.bonus_count, a.small_goal, a.finish, "
        "coalesce(b.title, ''), coalesce(b.detail, ''), coalesce(b.message, ''), "
        "coalesce(b.image_filename, '') FROM mst.daily_login_limited_bonuses a "
        "LEFT OUTER JOIN mst.daily_login_limited_bonuses_i18n b "
        "ON a.daily_login_limited_bonus_id = b.daily_login_limited_bonus_id AND b.language = ?1 "
        "LEFT OUTER JOIN mst.daily_login_limited_bonus_schedules c "
        "ON a.daily_login_limited_bonus_schedule_id = c.daily_login_limited_bonus_schedule_id "
        "WHERE (c.start_date IS NULL OR c.start_date <= ?2) AND (c.end_date IS NULL OR c.end_date >= ?2) "
        "ORDER BY a.day, a.finish, a.daily_login_limited_bonus_id",
        {Quorvane::Localized::currentLanguage(), DateTime::now(true).toString()});
    for (const auto& values : rows) {
        RowReader row(values);
        LoginBonusModel* bonus = readBonus(row);
        bonus->setSmallGoal(row.number() == 1);
        bonus->setExtra(row.number() == 1);
        readTexts(bonus, row);
        bonus->setImageFilename(row.text());
        bonuses.pushBack(bonus);
    }
    return bonuses;
}

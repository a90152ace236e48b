/*
 * Finds the button pictures of the event that runs now, in the current language, and copies them
 * into a new model. One row holds the names for all buttons, and a NULL column arrives as "",
 * which stands for no change.
 */
#include "Classes/models/Home/EventUiModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Make.h"

using Quorvane::SQLiteManager;

EventUiModel* EventUiModel::create() {
    return engine::pooled(RefPtr<EventUiModel>::adopt(new EventUiModel));
}

// If several settings run at once, the lowest id wins: of 4 and 7 it is 4. A setting without a row
// for the language is passed over by the JOIN.
EventUiModel* EventUiModel::createForLimitedUi() {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(mypage_mission_button_filename, ''), coalesce(mypage_quest_button_filename, ''), "
        "coalesce(mypage_multi_button_filename, ''), coalesce(footer_quest_button_on_filename, ''), "
        "coalesce(footer_quest_button_off_filename, ''), coalesce(footer_gacha_button_on_filename, ''), "
        "coalesce(footer_gacha_button_off_filename, ''), coalesce(footer_store_button_on_filename, ''), "
        "coalesce(footer_store_button_off_filename, '') FROM mst.mypage_ui_settings a "
        "JOIN mst.mypage_ui_settings_i18n b ON a.mypage_ui_setting_id = b.mypage_ui_setting_id "
        "WHERE a.start_date <= ?1 AND a.end_date >= ?1 AND b.language = ?2 ORDER BY a.mypage_ui_setting_id "
        "LIMIT 1",
        {Quorvane::DateTime::now(true).toString(), Quorvane::Localized::currentLanguage()});
    if (rows.empty()) return nullptr;
    EventUiModel* model = create();
    RowReader row(rows.front());
    // This order must be that of the SELECT, where mission comes before quest, unlike in the
    // header. A swap would compile and put pictures on the wrong buttons.
    for (std::string* file :
         {&model->mypageMission, &model->mypageQuest, &model->mypageMulti, &model->questOn, &model->questOff,
          &model->gachaOn, &model->gachaOff, &model->storeOn, &model->storeOff}) {
        *file = row.text();
    }
    return model;
}

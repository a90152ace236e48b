/*
 * Sends the wanted settings by cost and takes over the ones in the answer, so the flags change
 * only on success.
 */
#include "Classes/Keeper/Setting/AutoFavoriteSettingKeeper.h"

void AutoFavoriteSettingKeeper::setAutoFavorite(const std::vector<std::pair<int, bool>>& settings) {
    ValueVector wanted;
    for (const auto& [cost, on] : settings)
        wanted.push_back(ValueMap{{"cost", cost}, {"is_auto_favorite", on}});
    auto done = [this](const Fields& answer) {
        for (const Fields& setting : answer.list()) {
            const int cost = setting.number("cost");
            // Costs other than 60 and 65 can be sent, but their answers aren't kept. A cost
            // missing from the answer keeps its flag.
            if (cost == 60) auto60 = setting.flag("is_auto_favorite");
            if (cost == 65) auto65 = setting.flag("is_auto_favorite");
        }
        if (delegate) delegate->successSetAutoFavorite();
    };
    ask("unit/set_auto_favorite_settings", {{"auto_favorite_settings", wanted}}, done, [this](int code) {
        if (delegate) delegate->failSetAutoFavorite(code);
    });
}

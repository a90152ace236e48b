#include "Classes/models/Enemy/EnemyModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

EnemyModel* EnemyModel::create() {
    auto* model = new EnemyModel;
    model->autorelease();
    return model;
}

EnemyModel* EnemyModel::create(int characterId) {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(n.name, '') FROM mst.characters c "
        "JOIN mst.enemies e ON e.character_id = c.character_id "
        "JOIN mst.enemy_levels l ON l.character_id = c.character_id "
        "LEFT JOIN mst.characters_i18n n ON n.character_id = c.character_id AND n.language = ? "
        "WHERE c.valid_flg >= ? AND (c.category IS NULL OR c.category <> ?) AND c.character_id = ? "
        "ORDER BY l.level LIMIT 1",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), 3, "unit_only", characterId});
    if (rows.empty()) return nullptr;
    auto* form = EnemyStateModel::create();
    form->setId(characterId);
    form->setName(RowReader(rows.front()).text());
    EnemyModel* enemy = create();
    enemy->forms.pushBack(form);
    return enemy;
}

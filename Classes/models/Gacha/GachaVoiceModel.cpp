/*
 * Finds the voices for a unit in a draw and returns them as autoreleased models, in whatever order
 * the database gives.
 */
#include "Classes/models/Gacha/GachaVoiceModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

GachaVoiceModel* GachaVoiceModel::create() {
    auto* model = new GachaVoiceModel;
    model->autorelease();
    return model;
}

engine::Vector<GachaVoiceModel*> GachaVoiceModel::getAvailableGachaVoices(int gachaId, int unitId) {
    engine::Vector<GachaVoiceModel*> voices;
    // The unit is bound first, as the query asks for the character before the gacha, the reverse
    // of the parameters.
    for (const auto& cells : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT gacha_voice_id, filename FROM mst.gacha_voices "
             "WHERE character_id = ? AND (gacha_id = ? OR gacha_id IS NULL)",
             {unitId, gachaId})) {
        RowReader row(cells);
        GachaVoiceModel* voice = create();
        voice->gachaVoiceId = row.number();
        // The id asked for is stored even when the row has none, so a voice shared by every draw
        // looks like one of this draw.
        voice->gachaId = gachaId;
        voice->unitId = unitId;
        voice->filename = row.text();
        voices.pushBack(voice);
    }
    return voices;
}

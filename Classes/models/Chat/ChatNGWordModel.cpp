#include "Classes/models/Chat/ChatNGWordModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

bool ChatNGWordModel::isNG(const std::string& text) {
    return !Quorvane::SQLiteManager::getInstance()
                ->getValuesForKeys("SELECT value FROM mst.chat_ng_words WHERE ? LIKE '%' || value || '%'",
                                   {text})
                .empty();
}

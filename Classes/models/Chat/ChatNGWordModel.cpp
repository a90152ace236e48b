#include "Classes/models/Chat/ChatNGWordModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

ChatNGWordModel* ChatNGWordModel::create() {
    auto* word = new ChatNGWordModel;
    word->autorelease();
    return word;
}

bool ChatNGWordModel::isNG(const std::string& text) {
    return !SQLiteManager::getInstance()
                ->getValuesForKeys("SELECT value FROM mst.chat_ng_words WHERE ? LIKE '%' || value || '%'",
                                   {text})
                .empty();
}

std::vector<std::vector<std::string>> ChatNGWordModel::getValues() {
    return SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT value FROM mst.chat_ng_words ORDER BY chat_ng_word_id");
}

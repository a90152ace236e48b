#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <string>
#include <vector>

namespace Battle {

class MessageLogNode;

// What the battle has told the player. The entries are nodes below the stage, so they are stored with the
// battle; outside a battle there are none.
class MessageLogManager {
public:
    static MessageLogManager* getInstance();  // made when there is none
    static void destroy();                    // the entries stay

    void addMessageLog(const std::string& text);
    void addSerifLog(const std::string& line, const std::string& speaker);

    std::vector<MessageLogNode*> getMessageList() const;
    int getMessageCount() const { return static_cast<int>(getMessageList().size()); }
    static std::vector<MessageLogNode*> sortMessageLogOrderByIndex(std::vector<MessageLogNode*> entries);
    std::vector<MessageLogNode*> getSortedMessageList() const;

private:
    MessageLogManager() = default;
    void add(const std::string& text, int type, const std::string& speaker);
};

}  // namespace Battle

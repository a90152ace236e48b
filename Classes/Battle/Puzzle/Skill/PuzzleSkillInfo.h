#pragma once

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include <memory>
#include <vector>

namespace Drelm::Framework::Battle {
class Message;
}

// A board skill that waits for its turn, or runs: copies of the messages that asked for it, all of one type.
class PuzzleLayer::PuzzleSkillInfo {
public:
    using Message = Drelm::Framework::Battle::Message;

    explicit PuzzleSkillInfo(const Message& message);
    virtual ~PuzzleSkillInfo();

    // False, and nothing is kept, for a message of another type.
    bool addMessage(const Message& message);
    // Handlers that take message by message end the skill when none is left.
    void removeMessage(const Message* message);

    Message* getFirstMessage() const;  // null when all were removed
    int getMessageType() const;        // also then
    const std::vector<std::unique_ptr<Message>>& getMessages() const { return messages; }

private:
    int type;
    std::vector<std::unique_ptr<Message>> messages;
};

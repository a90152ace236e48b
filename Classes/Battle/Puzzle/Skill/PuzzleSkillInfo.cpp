/*
 * Keeps a request's messages as copies of its own, all of the type that the first one set, and
 * lets them be removed one by one.
 */
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"

#include "libs/framework/Battle/Message.h"

#include <algorithm>

PuzzleLayer::PuzzleSkillInfo::PuzzleSkillInfo(const Message& message) : type(message.GetType()) {
    addMessage(message);
}

PuzzleLayer::PuzzleSkillInfo::~PuzzleSkillInfo() = default;

bool PuzzleLayer::PuzzleSkillInfo::addMessage(const Message& message) {
    if (message.GetType() != type) return false;
    // Copied in depth, because the request may run long after the sender's message.
    messages.emplace_back(message.createDeepCopy());
    return true;
}

void PuzzleLayer::PuzzleSkillInfo::removeMessage(const Message* message) {
    // Compares addresses, so only a pointer from getMessages matches.
    auto found = std::find_if(messages.begin(), messages.end(),
                              [message](const auto& own) { return own.get() == message; });
    if (found != messages.end()) messages.erase(found);
}

Drelm::Framework::Battle::Message* PuzzleLayer::PuzzleSkillInfo::getFirstMessage() const {
    return messages.empty() ? nullptr : messages.front().get();
}

int PuzzleLayer::PuzzleSkillInfo::getMessageType() const {
    return type;
}

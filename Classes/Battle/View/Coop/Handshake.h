#pragma once

#include <set>
#include <string>

namespace Battle {

// Asks everybody for a sign, again and again until the last question has been answered by all.
class Handshake {
public:
    void begin() { isOpen = true; }
    void end() { isOpen = false; }
    bool isWaiting() const { return isOpen; }

    // Each frame while it waits. The number of the question that is to be asked now, 0 for none. The next
    // comes after so many frames, and `more` for each question before.
    int update(int frames, int more) {
        if (countdown-- > 0) return 0;
        countdown = frames + more * number - 1;
        answers.clear();
        return ++number;
    }
    void hear(const std::string& peerId, int answered) {
        if (answered == number) answers.insert(peerId);
    }
    const std::set<std::string>& getAnswers() const { return answers; }

private:
    bool isOpen = false;
    int countdown = 0, number = 0;
    std::set<std::string> answers;
};

}  // namespace Battle

#pragma once

#include "Classes/debug/CommonFinger.h"
#include "Classes/debug/Finger.h"
#include "Classes/debug/LessonFinger.h"
#include "Classes/debug/RandomFinger.h"

#include <functional>
#include <string>
#include <vector>

// Goes through the program as a player's finger would, line by line of a file; `--help` tells what they say.
// Ends the program with the last line, or at the first that can't be carried out. The file "-" is a live
// tour: lines are heard from standard input one by one, each is answered, and one that can't be carried out
// ends nothing.
class TourRun {
public:
    enum ExitCode { Done = 0, Unusable = 2, Stuck = 5 };

    explicit TourRun(std::string file, std::function<double()> realClock = realSeconds)
        : file(std::move(file)), isLive(this->file == "-"), realClock(std::move(realClock)) {}

    bool load();  // says on standard error which line it doesn't understand
    bool takesPictures() const { return hasPictures; }
    void beforeFrame();
    int getExitCode() const { return exitCode; }

    // For the line "romp": how it opens links, and lets the server's answers get lost.
    void setWays(std::function<void(const std::string&)> link, std::function<void()> disturb) {
        openLink = std::move(link);
        disturbAnswers = std::move(disturb);
    }

    static const char* helpText();

private:
    struct Step {
        int line;
        std::string text;                // as it stands in the file
        std::function<bool()> carryOut;  // once a frame until it answers true
        double seconds;                  // of game time, that it has at least
    };
    static double realSeconds();
    bool readLine(const std::string& wholeLine);
    bool hearLine();
    std::function<bool()> understand(const std::string& word, const std::string& rest);
    std::function<bool()> tapping(const std::string& what);
    static std::function<bool()> dragging(const std::string& places);
    std::function<bool()> scrolling();
    std::function<bool()> pressing(const std::string& place);
    std::function<bool()> moving(const std::string& place);
    std::function<bool()> romping(const std::string& seconds);
    bool pressBack();
    bool playBattle();
    void tapAt(Vec2 point);
    bool closeResult();
    bool tapFirstOf(const std::vector<std::string>& names);
    void giveUp(const Step& step);
    void end(ExitCode code);

    const std::string file;
    const bool isLive;
    const std::function<double()> realClock;
    std::vector<Step> steps;
    int lines = 0;
    std::size_t next = 0;
    double begun = -1;  // the frame clock at the current line's begin
    double reallyBegun = 0;
    Finger finger;
    LessonFinger lessonFinger;
    CommonFinger commonFinger;
    std::function<void(const std::string&)> openLink;
    std::function<void()> disturbAnswers;
    Vec2 pressedAt;
    std::string problem;  // of the current line
    bool hasPictures = false, isOver = false, isBackDown = false;
    bool isUnderWay = false;  // a battle, or what it has brought
    int tapFrame = 0;
    int exitCode = Stuck;
};

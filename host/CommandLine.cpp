/*
 * Turns the words of a command line into the fields of CommandLine. parse looks each word up in
 * three tables: switches set a flag, texts store the next word as it is, and others pass it to a
 * function that checks and converts it. Numbers go through scan, which accepts a text only as a
 * whole. Which options need or exclude one another is checked after the last word, so their order
 * doesn't matter. The first problem is printed on standard error and makes parse return false;
 * fields set until then keep their values.
 */
#include "host/CommandLine.h"

#include "server/Dates.h"

#include <cstdio>
#include <functional>
#include <map>

namespace {

// The whole text must fit the format: sscanf alone would accept "10x".
template <class... Parts>
bool scan(const std::string& text, const char* format, Parts*... parts) {
    // %n stores how many characters were read and isn't counted in sscanf's result. "10x" with
    // "%lu" gives one part but end = 2 for a length of 3, so it is refused. If the reading stops
    // early, end stays -1 and matches no length.
    int end = -1;
    std::string whole = std::string(format) + "%n";
    return std::sscanf(text.c_str(), whole.c_str(), parts..., &end) == static_cast<int>(sizeof...(Parts)) &&
           end == static_cast<int>(text.size());
}

// The minus sign is looked for first because %lu accepts "-1" and wraps it to a huge number. Zero
// is refused, as it stands for no limit where frames are counted.
bool readFrame(const std::string& text, unsigned long& frame) {
    return text.find('-') == std::string::npos && scan(text, "%lu", &frame) && frame > 0;
}

}  // namespace

// This text and the tables in parse are kept separately, so a new option has to be entered in
// both.
const char* CommandLine::helpText() {
    return "tessarune [options] [LINK]\n"
           "  LINK               com.morrowick.tessarune://..., as other applications open the game\n"
           "  --menu             sample battles and scenes made to be looked at, in place of the title\n"
           "  --scene NAME       open one of the scenes made to be looked at\n"
           "  --list             name these scenes\n"
           "  --layout FILE      show a layout file\n"
           "  --timeline NAME    ... and play this timeline of it\n"
           "  --effect ID        show the battle's effects whose ids begin so, moment by moment\n"
           "  --debug            battles with the developers' tools: tap the colour chart "
           "during your turn\n"
           "  --headless         no window and no drawing\n"
           "  --frames N         end after N frames of 1/60 s\n"
           "  --tap X,Y@FRAME    tap in that frame, in design points from the lower left; may be repeated\n"
           "  --drag X,Y,DX,DY@FRAME  the same, moving by DX,DY in ten frames\n"
           "  --shot FILE.png    save the last frame, drawn without a window; after one second unless "
           "--frames is given\n"
           "  --battle FILE.json play the battle that this file describes (assets/battles/ holds some)\n"
           "  --battle 1-3       ... or that of a stage of the master data\n"
           "  --team 1:9,3:9,5:4,13:30  ... there with these characters and levels, the fourth as a helper\n"
           "  --auto             ... by auto-play, and tell how it went\n"
           "  --tap-at-rest X,Y  ... by itself: when the board lies still, tap the panel nearest to this "
           "point of it\n"
           "  --states FILE      ... and write a line for each state: frame, id, name, party HP, index:HP of "
           "enemies\n"
           "  --result FILE.json ... and the battle's models at its end\n"
           "  --seed N           ... with other chances than the file's; in a tour, always with the same "
           "ones\n"
           "  --seat 2/3         ... as the second of three programs; each needs --join, and one --serve\n"
           "  --max-frames N     ... and give up after N frames: exit status 3\n"
           "  --check-skills     ... not at all: name what its skills' texts lack; exit status 4 if "
           "anything\n"
           "  --tour FILE        carry out the lines of FILE as a player's finger would, then end; exit "
           "status 5 "
           "at a line that can't be\n"
           "  --tour -           ... line by line from standard input, with an answer to each\n"
           "  --size WxH         size of the frame in pixels\n"
           "  --data DIR         folder for settings, databases and downloads\n"
           "  --player N         sign in as that person of the built-in world; 99 has everything, 96 to 98 "
           "are her friends\n"
           "  --account NAME     who signs in where an account is taken to another device; else the "
           "computer's "
           "user\n"
           "  --country CC       where the player's telephone comes from, as \"kr\"; else nobody knows\n"
           "  --clock DATE       the built-in world's time goes on from there, as 2026-12-31 or \"2026-12-31 "
           "18:00:00\", in Japan\n"
           "  --join             another player in the world of the program that runs already, with a folder "
           "of his own\n"
           "  --pay ANSWER       what buying with money comes to: yes, no, fail, late (paid by the next "
           "start)\n"
           "                     or die (the program ends right after the payment); none is real\n"
           "  --server ADDRESS   the game server, in place of the one inside this program\n"
           "  --serve            no game, only the world and the rooms, for programs with --join; tells "
           "their "
           "address and ends with SIGTERM\n"
           "  --trouble D,R,C    ... with connections that are D ms late, refuse one of R messages and are "
           "dead after C seconds; 0: not so\n"
           "  --help             this text\n";
}

// Reads what stands before the @ as the place and what follows as the frame: "320,480@60" is a tap
// at 320,480 in frame 60. A drag has two more numbers for its way.
bool CommandLine::readTap(const std::string& text, bool isDrag) {
    const std::size_t at = text.find('@');
    if (at == std::string::npos) return false;
    const std::string place = text.substr(0, at);
    // Zeroed, so that a tap without a drag has a way of 0,0.
    Tap tap{};
    const bool isPlace = isDrag
                             ? scan(place, "%f,%f,%f,%f", &tap.point.x, &tap.point.y, &tap.way.x, &tap.way.y)
                             : scan(place, "%f,%f", &tap.point.x, &tap.point.y);
    if (!isPlace || !readFrame(text.substr(at + 1), tap.frame)) return false;
    // Added only once everything has been understood. Each --tap or --drag adds one more, while
    // other options given twice keep the last value.
    taps.push_back(tap);
    return true;
}

bool CommandLine::parse(const std::vector<std::string>& arguments) {
    // One a line, so that additions don't collide.
    // clang-format off
    const std::map<std::string, bool*> switches{
        {"--auto", &autoPlay},
        {"--check-skills", &checkSkills},
        {"--debug", &debug},
        {"--headless", &headless},
        {"--help", &help},
        {"--join", &join},
        {"--list", &list},
        {"--menu", &menu},
        {"--serve", &serve}};
    // The loop below refuses an empty value for these, so an empty field always means that the
    // option wasn't given, which the checks at the end rely on.
    const std::map<std::string, std::string*> texts{
        {"--account", &account},
        {"--battle", &battle},
        {"--country", &country},
        {"--data", &dataDirectory},
        {"--effect", &effect},
        {"--layout", &layoutFile},
        {"--result", &resultFile},
        {"--scene", &scene},
        {"--server", &server},
        {"--shot", &shotFile},
        {"--states", &statesFile},
        {"--team", &team},
        {"--timeline", &timeline},
        {"--tour", &tourFile}};
    // clang-format on
    const std::map<std::string, std::function<bool(const std::string&)>> others{
        {"--frames", [this](const std::string& value) { return readFrame(value, frames); }},
        {"--tap", [this](const std::string& value) { return readTap(value, false); }},
        {"--drag", [this](const std::string& value) { return readTap(value, true); }},
        {"--max-frames", [this](const std::string& value) { return readFrame(value, maxFrames); }},
        {"--player",
         [this](const std::string& value) {
             // At most nine characters, so the largest number is 999,999,999 and fits an int.
             return value.size() < 10 && scan(value, "%d", &player) && player > 0;
         }},
        {"--clock",
         [this](const std::string& value) {
             // The inner call adds midnight, so that a date alone will do: "2026-12-31" is also
             // tried as "2026-12-31 00:00:00". Results of 0 or less are refused, which leaves 0
             // free to mean no clock in the check below.
             clock = world::timeOf(value, world::timeOf(value + " 00:00:00"));
             return clock > 0;
         }},
        {"--seat",
         [this](const std::string& value) {
             // Three characters, one digit on each side of the slash. "2/3" is the second of
             // three; "0/3" and "4/3" are refused, as are more than four seats.
             return value.size() == 3 && scan(value, "%1d/%1d", &seat.number, &seat.count) &&
                    seat.number > 0 && seat.number <= seat.count && seat.count <= 4;
         }},
        {"--seed",
         [this](const std::string& value) {
             // The number is read just to check the text; the seed itself is kept as it was typed.
             unsigned long number = 0;
             seed = value;
             return value.find('-') == std::string::npos && scan(value, "%lu", &number);
         }},
        {"--trouble",
         [this](const std::string& value) {
             // Without a minus sign none of the three can be negative. "50,10,0" means 50 ms late,
             // one message of ten refused and no cut.
             return value.find('-') == std::string::npos &&
                    scan(value, "%d,%d,%d", &trouble.delay, &trouble.refuseEvery, &trouble.cutAfter);
         }},
        {"--pay",
         [this](const std::string& value) {
             pay = value;
             return value == "yes" || value == "no" || value == "fail" || value == "late" || value == "die";
         }},
        {"--tap-at-rest",
         [this](const std::string& value) {
             // Read into a local point first, so tapAtRest is set only when both numbers are
             // there.
             engine::Vec2 point;
             if (!scan(value, "%f,%f", &point.x, &point.y)) return false;
             tapAtRest = point;
             return true;
         }},
        {"--size", [this](const std::string& value) {
             // Five characters a side keep the numbers from overflowing. %u accepts a minus sign
             // but wraps the number far above 8192, so the upper limit refuses that too.
             // "640x1136" passes.
             unsigned width = 0, height = 0;
             if (!scan(value, "%5ux%5u", &width, &height) || !width || !height || width > 8192 ||
                 height > 8192) {
                 return false;
             }
             frameSize = engine::Size(static_cast<float>(width), static_cast<float>(height));
             return true;
         }}};

    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (auto found = switches.find(name); found != switches.end()) {
            *found->second = true;
            continue;
        }
        // A link needs no option name. An address that follows an option such as --server doesn't
        // come here, because the value was skipped together with its option.
        if (name.find("://") != std::string::npos) {
            link = name;
            continue;
        }
        auto text = texts.find(name);
        auto other = others.find(name);
        if (text == texts.end() && other == others.end()) {
            std::fprintf(stderr, "Unknown option %s; see --help\n", name.c_str());
            return false;
        }
        if (i + 1 == arguments.size()) {
            std::fprintf(stderr, "%s needs a value; see --help\n", name.c_str());
            return false;
        }
        // The next word is taken as the value whatever it looks like, so one that begins with a
        // minus sign, such as -20,40 for --tap-at-rest, gets through.
        const std::string& value = arguments[++i];
        bool understood = text != texts.end() ? !value.empty() : other->second(value);
        if (!understood) {
            std::fprintf(stderr, "%s can't be \"%s\"; see --help\n", name.c_str(), value.c_str());
            return false;
        }
        // The functions in others have already stored their values; only texts are still to be
        // written.
        if (text != texts.end()) *text->second = value;
    }
    // Done after the loop, so --menu wins over --scene wherever it stands.
    if (menu) scene = "menu";
    // A count of 0 means that no seat was given, since the option itself refuses 0.
    if (seat.count > 0 && (battle.empty() || !join)) {
        std::fprintf(stderr, "--seat needs --battle and --join\n");
        return false;
    }
    // These act on a battle and would do nothing without one. The seed alone has a second use:
    // "--seed 5 --tour FILE" passes without a battle, "--seed 5" by itself doesn't.
    if (battle.empty() && (tapAtRest || maxFrames || checkSkills || !statesFile.empty() ||
                           !resultFile.empty() || (!seed.empty() && tourFile.empty()))) {
        std::fprintf(stderr,
                     "--tap-at-rest, --states, --result, --max-frames and --check-skills need --battle, "
                     "--seed that or --tour\n");
        return false;
    }
    if (join && !server.empty()) {
        std::fprintf(stderr, "--join finds the server by itself\n");
        return false;
    }
    // The clock belongs to the built-in world, and with either of these options the world is that
    // of another program.
    if (clock != 0 && (join || !server.empty())) {
        std::fprintf(stderr, "--clock moves the world of this program: not with --join or --server\n");
        return false;
    }
    if (!timeline.empty() && layoutFile.empty()) {
        std::fprintf(stderr, "--timeline needs --layout\n");
        return false;
    }
    return true;
}

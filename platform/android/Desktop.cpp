/*
 * Starts programs of the player's desktop and asks it for the pictures folder. start() gives the
 * child the player's own environment instead of the game's, and notify() is built on it. Without a
 * desktop they do nothing and report that by false or an empty string.
 */
#include "platform/android/Desktop.h"

#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Application.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <thread>

namespace engine::desktop {

namespace {

// The game's own time zone would follow it into a browser that begins now.
std::vector<std::string> playersEnvironment() {
    constexpr char kZone[] = "TZ=";
    std::vector<std::string> variables;
    for (char** variable = environ; *variable; ++variable) {
        if (std::strncmp(*variable, kZone, std::strlen(kZone)) != 0) variables.emplace_back(*variable);
    }
    // TZ goes back in only if the player had set it. Otherwise the child does without it and uses
    // the system's zone.
    if (const auto& zone = AndroidHost::getInstance().playersZone()) variables.push_back(kZone + *zone);
    return variables;
}

// The pointers lead into the given texts, which must outlive the list and stay unchanged. The null
// at the end is how the spawn call finds where the list stops.
std::vector<char*> pointers(std::vector<std::string>& texts) {
    std::vector<char*> list;
    for (std::string& text : texts) list.push_back(text.data());
    list.push_back(nullptr);
    return list;
}

// Messages may hold markup, and the names in them are the server's.
std::string withoutMarkup(const std::string& text) {
    std::string plain;
    for (const char letter : text) {
        if (letter == '&')
            plain += "&amp;";
        else if (letter == '<')
            plain += "&lt;";
        else
            plain += letter;
    }
    return plain;
}

}  // namespace

bool isThere() {
    // A display variable is what graphical programs need to find the screen; one of the two kinds
    // is enough.
    return !runOptions().headless && (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"));
}

bool start(std::vector<std::string> command) {
    if (!isThere()) return false;
    std::vector<std::string> variables = playersEnvironment();
    // The command must hold at least the program's name, as its first entry is what gets looked up
    // in PATH.
    const std::vector<char*> arguments = pointers(command), environment = pointers(variables);
    pid_t child = 0;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environment.data()) != 0)
        return false;
    // An ended child stays a zombie until someone waits for it. The thread does that, so the
    // caller goes on at once.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

void notify(const std::string& text) {
    const std::string& game = runOptions().title;
    // The "--" ends the options, so a title or text that begins with a dash is not taken for one.
    if (!start({"notify-send", "--app-name=" + game, "--", game, withoutMarkup(text)}))
        log(LogPriority::info, "Desktop", "no notify-send for: %s", text.c_str());
}

std::string picturesFolder() {
    if (!isThere()) return "";
    char line[4096] = "";
    if (FILE* answer = popen("xdg-user-dir PICTURES 2>/dev/null", "r")) {
        // Nothing is read when the tool is not installed; the line must then count as empty.
        if (!std::fgets(line, sizeof line, answer)) line[0] = '\0';
        pclose(answer);
    }
    // Without a newline the index is that of the terminator, and the write changes nothing.
    line[std::strcspn(line, "\n")] = '\0';
    const char* home = std::getenv("HOME");
    // The tool's answer comes first, then the home folder, and "" when HOME is not set either.
    return line[0] || !home ? line : home;
}

}  // namespace engine::desktop

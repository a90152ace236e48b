#pragma once

#include <functional>
#include <map>
#include <string>

namespace engine {

// The commands of a remote debug console. It never opens a socket: tools that add commands work without one.
class Console {
public:
    struct Command {
        std::string name;
        std::string help;
        std::function<void(int socket, const std::string& arguments)> callback;
    };

    virtual ~Console() = default;

    // Replaces an earlier command of that name.
    void addCommand(const Command& command) { commands[command.name] = command; }

protected:
    std::string writablePath;
    std::map<std::string, Command> commands;
};

}  // namespace engine

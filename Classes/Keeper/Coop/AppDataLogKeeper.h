#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/Names.h"

#include <functional>

namespace Quorvane {
class TransferDataModel;
}

// Tells the server that a co-op battle has lost a member.
class AppDataLogKeeper : public Quorvane::KeeperBase {
public:
    enum LogType { MultiDisconnected };
    using Callback = std::function<void(int code)>;

    static AppDataLogKeeper* create();

    // `map` holds the parameters of the battle's completion. The callback gets the answer's code, 0 when all
    // went well; of two logs under way, only the newer one's is called, by the first answer.
    void sendLog(LogType type, const ValueMap& map, const Callback& callback);

    void successReceive(Quorvane::TransferDataModel* answer);
    void failureReceive(int code);

    // Set by the battle when a member disconnects.
    static bool isMultiDisconnected;

private:
    Callback callback;
};

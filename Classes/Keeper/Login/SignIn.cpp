#include "Classes/Keeper/Login/SignIn.h"

#include "Classes/Keeper/Login/LoginAnswer.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/base/Make.h"

#include <cstdio>

using Quorvane::MyBase;
using Quorvane::SQLiteManager;

namespace {

constexpr int kNoFile = 20002;

class SignInKeeper : public Quorvane::KeeperBase {
public:
    void start(int playerId, std::function<void(int)> whenDone) {
        done = std::move(whenDone);
        TitleKeeper::create()->initApplication();
        if (playerId != 0) become(playerId);
        sendWithoutPlayer(
            "auth/ver", {}, [this](const Fields& answer) { compareVersion(answer); }, done);
    }

private:
    static void become(int playerId) {
        MyBase::account()->setAccountId(playerId);
        MyBase::account()->save();
        My::player()->setId(playerId);
        My::player()->save();
    }

    void compareVersion(const Fields& answer) {
        const int version = answer.number("master_data_version");
        if (version == MyBase::application()->getMasterDataVersion() && !Tables::isBroken()) return logIn();
        const std::string url = Quorvane::NetworkManager::contentAddress() + "master_data/" +
                                std::to_string(version) + "/talvek_mst_" +
                                Quorvane::Localized::currentLanguage() + ".db";
        const std::string path = SQLiteManager::getMasterDataPath();
        Quorvane::computeThen(
            "SignInKeeper::compareVersion",
            [url, path] { return Quorvane::NetworkManager::downloadFile(url, path + ".new", true); },
            [this, self = engine::RefPtr<SignInKeeper>(this), path, version](bool isWhole) {
                isWhole ? replaceMasters(path, version) : done(kNoFile);
            });
    }

    void replaceMasters(const std::string& path, int version) {
        auto* db = SQLiteManager::getInstance();
        db->close();
        SQLiteManager::dropJournal(path);
        std::rename((path + ".new").c_str(), path.c_str());
        if (!db->reopen()) return done(kNoFile);
        MyBase::application()->setMasterDataVersion(version);
        MyBase::application()->saveMasterDataVersion();
        MyBase::application()->loadMasters();
        logIn();
    }

    void logIn() {
        if (My::player()->getId() == 0) {
            auto created = [this](const Fields& answer) {
                if (answer.number("player_id") < 1) return done(-3);
                become(answer.number("player_id"));
                logIn();
            };
            return sendWithoutPlayer("player/create_player", {{"ad_id", ""}}, created, done);
        }
        auto answered = [this](const Fields& answer) {
            LoginAnswer(answer, *My::player()).show();
            done(0);
        };
        send("auth/login", {}, answered, done);
    }

    std::function<void(int)> done;
};

}  // namespace

void signIn(int playerId, std::function<void(int code)> done) {
    engine::make<SignInKeeper>()->start(playerId, std::move(done));
}

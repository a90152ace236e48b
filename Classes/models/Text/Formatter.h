#pragma once

#include <string>

class GiftItemModel;
class GiftModel;
class ItemStoreProductModel;
class LoginBonusModel;
class MissionModel;

namespace Quorvane {
class DateTime;
}

// Short texts about game data, in the player's language.
class Formatter {
public:
    // Ids and codes in groups of three, "123 456 789", and back.
    static std::string formatPlayerID(const std::string& id);  // nobody calls it yet
    static std::string formatFriendCode(const std::string& code);
    static std::string unformatFriendCode(const std::string& code);
    static std::string formatInvitationCode(const std::string& code);
    static std::string unformatInvitationCode(const std::string& code);  // nobody calls it yet

    // The time until then in its largest unit, "Time left: 3 d" or without the label "3 d".
    static std::string toRemain(const Quorvane::DateTime& date, bool withLabel);

    // In the player's own time. Each day of the week has a form of its own in the texts of that section, from
    // `form` + "SUNDAY" on.
    static std::string toDay(const Quorvane::DateTime& date, const char* section, const std::string& form);
    // "Until Jan 03 (Sun) 15:00"
    static std::string toPeriodEnd(const Quorvane::DateTime& date);

    // "1.54 MB", by thousands. `smallest`: from which unit on.
    enum class SizeUnit { KB, MB, GB };
    static std::string toDownloadSize(double bytes, SizeUnit smallest = SizeUnit::MB);

    // What is received: the title it was given, else the names of its rewards, each with its amount. With
    // `withEtc` only the first reward is named, and " etc." stands for what else there is.
    static std::string getGiftTitleFrom(const GiftItemModel* reward);
    // In one line; of very many the first ones.
    static std::string getGiftTitlesFrom(const engine::Vector<GiftItemModel*>& rewards, int most = 8);
    static std::string getGiftTitleFrom(GiftModel* gift);
    static std::string getGiftTitleFrom(ItemStoreProductModel* product);
    static std::string getGiftTitleFrom(LoginBonusModel* bonus, bool withEtc);
    static std::string getGiftTitleFrom(MissionModel* mission, bool withEtc);
};

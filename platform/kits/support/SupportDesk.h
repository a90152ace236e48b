#pragma once

#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace engine {

// The support desk's help pages. There are none to show here: what was asked for is logged and kept, and each
// page reports its end like every web page, because the game waits for it.
class SupportDesk {
public:
    static void setUserIdentifier(const std::string& identifier);  // any thread
    static void showFAQs(const ValueMap& configuration);
    static void showSingleFAQ(const std::string& id);

    static std::string userIdentifier();
    static ValueMap lastConfiguration();
    static std::vector<std::string> shownPages();  // "FAQs" or the page's id; oldest first, the last 50
    static void reset();                           // for tests
};

}  // namespace engine

#pragma once

#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace engine {

// The support desk's help pages: they open like every web page, from where the host says. Each one reports
// its end, because the game waits for it.
class SupportDesk {
public:
    // The folder of the pages, with "/" at the end: "FAQs.html", and "92.html" for that id. "": there are
    // none.
    static void setAddress(const std::string& folder);

    static void setUserIdentifier(const std::string& identifier);  // any thread
    static void showFAQs(const ValueMap& configuration);
    static void showSingleFAQ(const std::string& id);

    static std::string userIdentifier();
    static ValueMap lastConfiguration();
    static std::vector<std::string> shownPages();  // "FAQs" or the page's id; oldest first, the last 50
    static void reset();                           // for tests
};

}  // namespace engine

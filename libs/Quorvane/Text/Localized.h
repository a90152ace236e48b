#pragma once

#include <string>
#include <unordered_map>
#include <vector>

namespace Quorvane {

// The language and the texts the player reads, in sections named after the screens that show them. They come
// from property lists: packaged ones for each language, then downloaded ones. Any thread may read texts; they
// load at the first question.
class Localized {
public:
    // The text, or the key when there is none: a missing text shows its key.
    static std::string textOf(const std::string& section, const std::string& key);
    static std::string textOf(const std::string& section, int key);
    static std::string textOf(int code);  // of a server's answer: section "messages"

    // Loads the current language again, after downloads. A section is replaced whole, only that the packaged
    // text stands in for one that the download lacks; a section that no file brings stays.
    static void initTexts();

    static std::string currentLanguage();
    // Settles the language from the settings, "en" at first.
    static void initCurrentLanguage();
    // Stores the choice, sends "NOTIFY_LANGUAGE_CHANGED" and loads the texts. What is no code is ignored.
    static void setCurrentLanguage(const std::string& code);
    // Codes become parts of paths and download names: letters, digits, "-" and "_".
    static bool isLanguageCode(const std::string& code);

    // The languages to choose from, by code, with the name to show. Main thread only.
    using Languages = std::unordered_map<std::string, std::string>;
    static void initLanguages();
    static const Languages& languages();
    static std::vector<std::string> languageCodes();           // nobody calls it yet
    static std::string languageText(const std::string& code);  // "" for an unknown one; nobody calls it yet

    // The packaged file for the current language, else a downloaded one of that name, else "".
    static std::string pathFor(const std::string& name);

    // Forgets language and texts.
    static void resetForTest();
};

}  // namespace Quorvane

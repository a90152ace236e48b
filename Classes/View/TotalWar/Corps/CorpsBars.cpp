/*
 * Puts the shared header, footer and caption bar into the state that a corps screen needs,
 * skipping whichever has no instance at the moment.
 */
#include "Classes/View/TotalWar/Corps/CorpsBars.h"

#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"

void showCorpsBars(const std::string& caption, bool hasHeader, Node* beside) {
    constexpr float kCaptionWidth = 150;
    if (Header* header = Header::getInstance()) header->setVisible(hasHeader);
    if (Footer* footer = Footer::getInstance()) {
        footer->setBackButtonVisible(true);
        footer->setVisible(false);
    }
    // Fetched last because without a caption bar the function ends here, with header and footer
    // already set.
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar) return;
    bar->setVisible(true, true, !hasHeader);
    bar->setBackButtonVisible(true);
    bar->setMultiButtonVisible(false);
    bar->setCaption(caption, false, kCaptionWidth);
    bar->setCustomView(beside);
}

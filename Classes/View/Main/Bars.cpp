/*
 * Puts the header, the footer and the caption bar into one of three arrangements: the usual one, a
 * raised caption alone, or none at all. Each bar is looked up and checked by itself, so one that
 * is absent doesn't keep the others from being set.
 */
#include "Classes/View/Main/Bars.h"

#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"

void Bars::show() const {
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) {
        footer->setActiveButton(tab);
        footer->setVisible(true);
        footer->setTips(tips.c_str());
        footer->setTipsButtonVisible(false);
        footer->setBackButtonVisible(canGoBack);
    }
    if (CaptionBar* bar = CaptionBar::getInstance()) {
        bar->setVisible(!caption.empty());
        // Comes before setCaption, which picks its label by whether the back button takes touches.
        bar->setBackButtonVisible(canGoBack);
        bar->setMultiButtonVisible(false);
        bar->setCustomView(nullptr);
        // The 150 is a filler: without a marquee the bar ignores the width.
        bar->setCaption(caption, marqueeWidth > 0, marqueeWidth > 0 ? marqueeWidth : 150);
    }
}

void Bars::showRaised(const std::string& caption) {
    if (Header* header = Header::getInstance()) header->setVisible(false);
    if (Footer* footer = Footer::getInstance()) {
        footer->setBackButtonVisible(true);
        footer->setVisible(false);
    }
    if (CaptionBar* bar = CaptionBar::getInstance()) {
        bar->setVisible(true, true, true);
        bar->setCaption(caption, false, 150);
        // After setCaption this order works too, as there is no marquee: setBackButtonVisible
        // swaps the two caption labels itself.
        bar->setBackButtonVisible(true);
        bar->setMultiButtonVisible(false);
        bar->setCustomView(nullptr);
    }
}

void Bars::hide() {
    if (auto* bar = Header::getInstance()) bar->setVisible(false, false);
    if (auto* bar = Footer::getInstance()) bar->setVisible(false, false);
    // The second argument turns the slide off, so the bar is gone at once.
    if (auto* bar = CaptionBar::getInstance()) bar->setVisible(false, false, false);
}

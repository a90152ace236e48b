#include "Classes/View/Coop/RoomTabs.h"

#include "Classes/View/Main/Footer.h"

void setRoomTabsOpen(bool on) {
    Footer* footer = Footer::getInstance();
    if (!footer) return;
    footer->setActiveButton(on ? Footer::Quest : Footer::None);
    for (int tab = Footer::Home; tab < Footer::None; ++tab)
        footer->setButtonEnabled(static_cast<Footer::FooterButtons>(tab), on);
}

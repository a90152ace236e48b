#pragma once

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/List/BasicMenuList.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>
#include <memory>
#include <string>

// A screen that is one list of large buttons, with its texts in a section of its own. Derived screens add
// their rows in `addRows`.
class MenuListView : public Quorvane::ViewBase {
public:
    bool init() override;
    void onEnter() override;

protected:
    // `tips` is the key of the footer's line.
    MenuListView(const char* section, const char* tips) : section(section), tips(tips) {}

    virtual void addRows() = 0;
    virtual float getBottomSpace() const { return 0; }  // below the last row
    virtual Bars getBars() const { return {Footer::Home, tips, text("CAPTION")}; }
    // Title and description are the texts PREFIX_TITLE and PREFIX_DESCRIPTION. Without an icon the text takes
    // its room.
    BasicMenuList::BasicMenuListItem* add(const std::string& prefix, const char* icon,
                                          std::function<void()> tapped);
    std::string text(const std::string& key) const;
    // For a button that leads to a screen, made when it is tapped.
    template <class Make>
    static std::function<void()> opening(Make make) {
        return [make] { open(make()); };
    }

    BasicMenuList::Items items;
    BasicMenuList* list = nullptr;
    Node* place = nullptr;  // the list's, in the screen
    std::shared_ptr<void> loading;

private:
    static void open(Node* screen);

    const char *section, *tips;
};

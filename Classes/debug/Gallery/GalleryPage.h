#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <string>
#include <vector>

// A kind of widget to be tried by hand, on a page of the scene "gallery". Each registers itself:
//
//     GalleryPage tabs("Tabs", [](const GalleryPage::Say& say) { return makeTabs(say); });
//
// Its node has the screen's coordinates, 640 x 1136; the gallery's own things stand above 1040 and below 60.
class GalleryPage {
public:
    using Say = std::function<void(const std::string&)>;  // shows what the widget reported last

    GalleryPage(std::string name, std::function<Node*(const Say&)> make);
    GalleryPage(const GalleryPage&) = delete;
    GalleryPage& operator=(const GalleryPage&) = delete;

    const std::string name;
    const std::function<Node*(const Say&)> make;

    static std::vector<const GalleryPage*> all();  // by name
};

// What many pages need.
namespace gallery {

Node* makeText(const std::string& text, float size, Vec2 place);
// A button that calls back.
Node* makeButton(const std::string& text, Vec2 place, std::function<void()> callback);
// A plate with a text, for rows and pages; `colour` picks one of a few.
Node* makePlate(const std::string& text, const Size& size, std::size_t colour);

}  // namespace gallery

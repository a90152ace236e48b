/*
 * Drains the SDL event queue once a frame and passes what it finds to the input functions, the
 * application and the director. Mouse positions go through `toDesign` first, so that touches
 * arrive in design points counted from the lower left. The left button plays the part of a single
 * finger, and `pressed` ties its moves and its release to a press that began on the design area.
 */
#include "platform/engine/runtime/WindowEvents.h"

#include "platform/engine/drawing/Surface.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"

#include <SDL.h>

#include <optional>

namespace engine {

namespace {

constexpr int kMouseFinger = 0;

std::optional<EditKey> editKeyFor(const SDL_Keysym& key) {
    bool command = key.mod & (KMOD_CTRL | KMOD_GUI);
    switch (key.sym) {
        case SDLK_LEFT:
            return EditKey::left;
        case SDLK_RIGHT:
            return EditKey::right;
        case SDLK_HOME:
            return EditKey::home;
        case SDLK_END:
            return EditKey::end;
        case SDLK_BACKSPACE:
            return EditKey::backspace;
        case SDLK_DELETE:
            return EditKey::erase;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return EditKey::enter;
        case SDLK_v:
            // A plain "v" is no edit key: as a letter it arrives through SDL_TEXTINPUT.
            return command ? std::optional(EditKey::paste) : std::nullopt;
        case SDLK_INSERT:
            return key.mod & KMOD_SHIFT ? std::optional(EditKey::paste) : std::nullopt;
        default:
            return std::nullopt;
    }
}

std::string readClipboard() {
    char* text = SDL_GetClipboardText();
    // SDL hands over a buffer that the caller must free, so the text is copied first; null becomes
    // an empty string.
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

}  // namespace

WindowEvents::WindowEvents(SDL_Window* window, Application& application)
    : window(window), application(application) {
    if (!window) return;
    input::setClipboard(readClipboard);
    // SDL may start with text input switched on; `serve` turns it on when a receiver appears.
    SDL_StopTextInput();
}

void WindowEvents::serve(double sleepSeconds) {
    if (!window) return;
    // Only while something is edited: input methods take keys for themselves.
    bool editing = input::getTextReceiver();
    // SDL is called only when the two states differ, not once a frame.
    if (editing != (SDL_IsTextInputActive() == SDL_TRUE)) {
        editing ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    SDL_Event event;
    // The wait also takes the first event out of the queue, so it is served here and the loop
    // below fetches the rest. 0.25 s becomes 250 ms; less than 1 ms is cut to 0 and doesn't wait.
    if (sleepSeconds > 0 && SDL_WaitEventTimeout(&event, static_cast<int>(sleepSeconds * 1000)))
        serveOne(event);
    while (SDL_PollEvent(&event)) serveOne(event);
}

void WindowEvents::serveOne(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            Director::getInstance()->end();
            break;
        case SDL_WINDOWEVENT:
            serveWindow(event.window.event);
            break;
        case SDL_MOUSEBUTTONDOWN: {
            // A second press without a release between them would begin the same finger twice.
            if (event.button.button != SDL_BUTTON_LEFT || pressed) break;
            Vec2 point = toDesign(event.button.x, event.button.y);
            // The borders beside the design area are not part of the screen.
            if (!Rect(Vec2(), Director::getInstance()->getWinSize()).containsPoint(point)) break;
            // From here on moves and the release are passed on wherever they happen, so a drag
            // that leaves the design area still ends its touch.
            pressed = true;
            input::touchBegan(kMouseFinger, point);
            break;
        }
        case SDL_MOUSEMOTION:
            if (pressed) input::touchMoved(kMouseFinger, toDesign(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT || !pressed) break;
            pressed = false;
            input::touchEnded(kMouseFinger, toDesign(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL: {
            float notches = event.wheel.preciseY;
            // With a flipped direction SDL reports the opposite sign; turning it back gives one
            // meaning on all systems.
            if (event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED) notches = -notches;
            input::wheel(toDesign(event.wheel.mouseX, event.wheel.mouseY), notches,
                         SDL_GetModState() & KMOD_CTRL);
            break;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            serveKey(event);
            break;
        case SDL_TEXTINPUT:
            input::typeText(event.text.text);
            break;
        default:
            break;
    }
}

void WindowEvents::serveWindow(int change) {
    switch (change) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            application.enterBackground();
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            application.enterForeground();
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            application.onResignActive();
            break;
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            // The size is asked of the surface because the event carries window units, while the
            // view counts pixels.
            if (View* view = Director::getInstance()->getView())
                view->setFrameSize(runSurface()->getPixelSize());
            break;
        case SDL_WINDOWEVENT_EXPOSED:
            // The uncovered part needs its picture again, and a paused game gets a frame for it
            // here.
            if (Director::getInstance()->isPaused()) Director::getInstance()->drawFrame();
            break;
        default:
            break;
    }
}

void WindowEvents::serveKey(const SDL_Event& event) {
    const SDL_Keysym& key = event.key.keysym;
    bool down = event.type == SDL_KEYDOWN;
    if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK) {
        // Holding the key counts as one press. The edit keys below do take repeats, so a held
        // arrow or backspace goes on working.
        if (!event.key.repeat) input::backKey(down);
    } else if (down) {
        if (auto editKey = editKeyFor(key)) input::editKey(*editKey);
    }
}

// The mouse is reported in window units, which are larger than pixels on a fine display.
Vec2 WindowEvents::toDesign(int x, int y) const {
    View* view = Director::getInstance()->getView();
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    // Without a view or with an empty window there is nothing to convert by, and the divisions
    // below would fail; the origin stands in.
    if (!view || width <= 0 || height <= 0) return Vec2();
    Size frame = view->getFrameSize();
    // SDL counts y downwards, the engine upwards. In a window of 800 x 600 with a frame of 1600 x
    // 1200, the point (100, 50) becomes pixel (200, 1100); with a design of 800 x 600 the result
    // is (100, 550).
    Vec2 pixel(static_cast<float>(x) * frame.width / static_cast<float>(width),
               frame.height - static_cast<float>(y) * frame.height / static_cast<float>(height));
    return (pixel - view->getViewport().origin) / view->getScale();
}

}  // namespace engine

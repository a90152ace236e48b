/*
 * Gives the screens that show a draw their shared tools: fetching movies and pictures, playing one
 * movie at a time, waiting, sounds and a skip button. init() comes first, since it takes the
 * notices and the keeper. preload() then fills the table of paths in which makeMovie() and
 * playMovie() look up a file, so a movie that was not named to preload() counts as missing.
 * Playing a missing movie still reports an end, which keeps a derived screen's sequence moving.
 */
#include "Classes/View/Gacha/GachaShow.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using engine::LWFNode;
using Quorvane::ResourceDownloadedEvent;

void GachaShow::createLWF(const std::string& path, const LWFNode::TextureHandler& pictures,
                          const std::function<void(LWFNode*)>& callback) {
    // Null for an empty path, or a movie that is already at hand, is handed over inside this call,
    // so the caller must be ready for its callback before the function returns.
    if (path.empty() || Quorvane::ResourceManager::getInstance()->isValidLwf(path))
        return callback(path.empty() ? nullptr : LWFNode::create(path, pictures));
    engine::EventDispatcher* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    // The listener holds the function that removes it.
    auto listener = std::make_shared<RefPtr<engine::CustomEventListener>>();
    *listener =
        engine::CustomEventListener::create(ResourceDownloadedEvent::name, [=](engine::CustomEvent* event) {
            const auto* downloaded = dynamic_cast<ResourceDownloadedEvent*>(event);
            if (!downloaded || downloaded->path != path || !*listener) return;
            // Moving the reference out empties the holder, which marks the request as served for a
            // later event and breaks the cycle between holder and listener. The local reference
            // keeps the listener, whose function is running, until the end.
            const RefPtr<engine::CustomEventListener> served = std::move(*listener);
            dispatcher->removeListener(served);
            callback(LWFNode::create(path, pictures));
        });
    dispatcher->addListener(*listener, 1);
}

GachaShow::Notices GachaShow::takeNotices() {
    // The pointer is null and only the deleter counts: shared_ptr runs it for the last copy all
    // the same. Testing a copy for null says nothing about whether it still holds the popups back.
    return {static_cast<void*>(nullptr), [](void*) { NotificationPopup::resumePopup(); }};
}

bool GachaShow::init(GachaKeeper* drawn) {
    // Taken before anything can fail, so a screen whose init() returns false still gives up its
    // hold on the popups when it is destroyed.
    notices = takeNotices();
    keeper = drawn;
    return ViewBase::init() && !keeper->getDrawResults().empty();
}

void GachaShow::nodeActivated(bool) {
    Bars::hide();
}

void GachaShow::preload(const std::vector<std::string>& movies, const std::vector<std::string>& pictures,
                        const Callback& done) {
    // One more for this call: nothing is complete before everything has been asked for.
    auto missing = std::make_shared<std::size_t>(movies.size() + pictures.size() + 1);
    // With two movies and one picture the count starts at 4. If all three are served inside the
    // loops it stands at 1, and the call at the end brings it to 0.
    auto arrived = [missing, done = engine::whileAlive(this, done)]() mutable {
        if (--*missing == 0) done();
    };
    for (const std::string& file : movies) {
        std::string& path = paths[file] = ImageStore::getLwfWithImage(file);
        // The movie made here only tells that the file has arrived; makeMovie() builds another one
        // from the stored path.
        createLWF(path, nullptr, [arrived](LWFNode*) mutable { arrived(); });
    }
    for (const std::string& file : pictures)
        ImageStore::getHumptyImageWithCallback(file, [arrived](const std::string&) mutable { arrived(); });
    arrived();
}

std::string GachaShow::pathOf(const std::string& file) const {
    const auto path = paths.find(file);
    return path == paths.end() ? "" : path->second;
}

LWFNode* GachaShow::makeMovie(const std::string& file, const LWFNode::TextureHandler& pictures) {
    const std::string path = pathOf(file);
    LWFNode* made = path.empty() ? nullptr : LWFNode::create(path, pictures);
    if (!made) return nullptr;
    for (const std::string& event : made->getEventNames()) {
        const std::string sound = soundOf(event);
        if (sound.empty()) continue;
        made->addEventHandler(event,
                              [sound] { Quorvane::AudioManager::getInstance()->playEffect(sound.c_str()); });
    }
    return made;
}

LWFNode* GachaShow::playMovie(const std::string& file, const std::string& until, const Callback& done,
                              const LWFNode::TextureHandler& pictures) {
    constexpr float kMissing = 1;
    LWFNode* next = makeMovie(file, pictures);
    if (next) {
        const Size window = getContentSize();
        next->fitForHeight(window.width, window.height);
        // The copies share one flag, so when both the awaited event and END come, only the first
        // of them calls done.
        auto over = [done, isOver = std::make_shared<bool>(false)] {
            if (!std::exchange(*isOver, true)) done();
        };
        next->addEventHandler(until, over);
        next->addEventHandler("END", over);
        addChild(next);
    } else {
        callAfter(kMissing, done);
    }
    // This runs without a next movie too: the old one then leaves and movie becomes null.
    removeMovie();
    return movie = next;
}

void GachaShow::removeMovie() {
    if (movie) movie->removeFromParent();
    movie = nullptr;
}

void GachaShow::callAfter(float seconds, const Callback& done) {
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds), engine::CallFunc::create(done)));
}

std::string GachaShow::soundOf(const std::string& event) const {
    // "play_sound_05" gives "egg_evo1"; an event that isn't listed gives "", and makeMovie() then
    // adds no handler for it.
    static const std::map<std::string, std::string> kSounds = {
        {"play_sound_03", "egg_join"}, {"play_sound_05", "egg_evo1"}, {"play_sound_06", "egg_evo2"},
        {"play_sound_07", "sse_044"},  {"play_sound_08", "sse_045"},  {"play_sound_09", "sse_046"},
        {"play_sound_10", "sse_046"}};
    const auto sound = kSounds.find(event);
    return sound == kSounds.end() ? "" : sound->second;
}

ResponsiveUISpriteButton* GachaShow::addSkipButton(float height, const Callback& act) {
    constexpr float kFromEdge = 90;
    constexpr int kAboveAll = 100;
    auto* button = ResponsiveUISpriteButton::Create("07_gacha/btn_Gacha_Skip.png");
    if (!button) return nullptr;
    button->setName("skip");
    button->setPosition(Vec2(getContentSize().width - kFromEdge, height));
    button->AddTouchEndDelegate(engine::whileAlive(this, act));
    addChild(button, kAboveAll);
    return button;
}

void GachaShow::setUsable(ResponsiveUISpriteButton* button, bool on) {
    // addSkipButton() returns null when the button can't be made, so its result may be passed on
    // unchecked.
    if (!button) return;
    button->setVisible(on);
    button->setTouchEnabled(on);
}

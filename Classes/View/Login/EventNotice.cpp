/*
 * Shows the first event notice that is due and records it, so that the following call finds
 * another one. showNextEventNotice returns false when none is due; otherwise it loads the picture,
 * and showDialog puts text, picture and perhaps a check box into a dialog. When the player closes
 * that, `again` runs, from which the caller can ask for the next notice. isDue reads the marks
 * that remember and hideUntilTomorrow write: a set of ids in the player model, and a flag and a
 * time in TemporaryStoreModel.
 */
#include "Classes/View/Login/EventNotice.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cctype>

using Quorvane::BrowserWrapper;
using Quorvane::DateTime;

namespace {

constexpr char kShown[] = "BANNER_DISPLAYED_EVENT_INFORMATION_",
               kNextTime[] = "BANNER_NEXT_SHOW_TIME_EVENT_INFORMATION_";
// The display types with a rule of their own; a notice of any other type is shown once and then
// flagged for good.
constexpr char kEveryDay[] = "every_day", kEveryLogin[] = "every_time";

std::string keyOf(const char* kind, const EventInformationModel& notice) {
    // Gives each notice its own entry: kShown with id 12 becomes
    // "BANNER_DISPLAYED_EVENT_INFORMATION_12".
    return kind + std::to_string(notice.getId());
}

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("MyPageView", key);
}

bool isDue(const EventInformationModel& notice) {
    const DateTime now = DateTime::now(true);
    // Every mark can hold a notice back, whatever its type. Start and end themselves still count
    // as inside. The default time lies far in the past, so a notice without a stored time passes.
    return My::player()->getShowedEventInformationIds().count(notice.getId()) == 0 &&
           notice.getStart() <= now && notice.getEnd() >= now &&
           !TemporaryStoreModel::getBoolForKey(keyOf(kShown, notice), false) &&
           DateTime::fromString(
               TemporaryStoreModel::getStringForKey(keyOf(kNextTime, notice), "1970-01-01 09:00:00")) <= now;
}

// A game day begins at two in the morning.
void hideUntilTomorrow(const EventInformationModel& notice) {
    constexpr int kDayBegins = 2 * 3600;
    // Taking two hours off first gives the game day. At 01:30 on the 5th that is still the 4th, so
    // the notice returns at 02:00 on the 5th; at 03:00 on the 5th it returns at 02:00 on the 6th.
    const std::string morning =
        DateTime::now(true).addSeconds(-kDayBegins).addDays(1).toString("%Y-%m-%d 02:00:00");
    TemporaryStoreModel::setStringForKey(keyOf(kNextTime, notice), morning);
}

void remember(const EventInformationModel& notice) {
    if (notice.getDisplayType() == kEveryDay)
        hideUntilTomorrow(notice);
    else if (notice.getDisplayType() == kEveryLogin)
        My::player()->getShowedEventInformationIds().insert(notice.getId());
    else
        TemporaryStoreModel::setBoolForKey(keyOf(kShown, notice), true);
}

// The game's own links come back to it.
void openPage(const std::string& url) {
    const std::string scheme = std::string(Quorvane::BuildSettings::packageName) + "://";
    // A link shorter than the scheme yields just what it has and doesn't match. Only the link is
    // put into lower case, so the package name must be in lower case already.
    std::string start = url.substr(0, scheme.size());
    std::transform(start.begin(), start.end(), start.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    start == scheme ? BrowserWrapper::showDefaultBrowser(url) : BrowserWrapper::showWebView(url);
}

// The text above the picture, and below it the box of who has seen enough for today.
Node* makeContent(const EventInformationModel& notice, Node* picture, CheckBox* box) {
    constexpr float kMargin = 50;
    auto* label = Quorvane::LabelFactory::create(notice.getMessage(), 24);
    label->setTextColor(engine::Color4B(65, 66, 88, 255));
    const Size text = label->getContentSize(), image = picture->getContentSize();
    // Without a message the text takes no room, not even its margin.
    const Size lines =
        notice.getMessage().empty() ? Size() : Size(text.width + kMargin, text.height + kMargin);
    const float below = box ? box->getContentSize().height : 0;
    auto* content = Node::create();
    // Heights are stacked from the bottom: box, picture, text. With a box of 30, a picture of 300
    // and lines of 90 the content is 420 high, the picture's middle lies at 180 and the label's at
    // 375.
    content->setContentSize(Size(std::max(image.width, lines.width), image.height + lines.height + below));
    const float middle = content->getContentSize().width / 2;
    picture->setPosition(middle, below + image.height / 2);
    label->setPosition(middle, below + image.height + lines.height / 2);
    content->addChild(label);
    content->addChild(picture);
    if (!box) return content;
    box->setPosition(box->getContentSize().width / 2, below * 0.4f);
    content->addChild(box);
    return content;
}

void showDialog(const RefPtr<EventInformationModel>& notice, Node* picture,
                const std::function<void()>& again) {
    const bool hasPage = !notice->getUrl().empty();
    auto pressed = [notice, again, hasPage](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        // Opening the page returns without calling `again`.
        if (hasPage && button == DialogLayer::Button1) return openPage(notice->getUrl());
        // With a page the first button is the detail one and the second closes; without a page the
        // only button closes.
        const auto close = hasPage ? DialogLayer::Button2 : DialogLayer::Button1;
        if (button == close) again();
    };
    DialogLayer* dialog = hasPage ? DialogLayer::showTwoButtonDialog("", textOf("DIALOG_DETAIL"),
                                                                     textOf("DIALOG_CLOSE"), pressed)
                                  : DialogLayer::showOneButtonDialog("", textOf("DIALOG_OK"), pressed);
    // Without a dialog nobody could press a button, so the chain goes on from here.
    if (!dialog) return again();
    CheckBox* box = nullptr;
    // Only this type gets the box: remember has already put the daily ones off until tomorrow and
    // the others for good.
    if (notice->getDisplayType() == kEveryLogin) {
        box = CheckBox::create(textOf("NO_MORE_SHOW_INFOMATION"), Size(280, 30), 24);
        box->setBackground(false);
        box->setCallback([notice, dialog, again](CheckBox*) {
            // Adds a stored time to the mark that remember has set in the player model.
            hideUntilTomorrow(*notice);
            dialog->close();
            again();
        });
    }
    dialog->setContent(makeContent(*notice, picture, box));
}

}  // namespace

bool showNextEventNotice(const std::function<void()>& again) {
    const auto& notices = EventInformationModel::getInformations();
    const auto due = std::find_if(notices.begin(), notices.end(),
                                  [](const EventInformationModel* notice) { return isDue(*notice); });
    if (due == notices.end()) return false;
    // Holds the notice while the picture loads, even if the list lets go of it meanwhile.
    const RefPtr<EventInformationModel> notice = *due;
    // Marked before the picture is there, so that a call during the loading doesn't pick the same
    // notice again.
    remember(*notice);
    RefPtr<Quorvane::QuorSprite> picture = Quorvane::QuorSprite::create();
    auto loaded = [notice, picture, again] {
        // Leaves the making of the dialog to the scheduler instead of doing it inside the
        // picture's callback. The copies captured here keep notice and picture alive until then.
        engine::Director::getInstance()->getScheduler()->post([=] { showDialog(notice, picture, again); });
    };
    picture->setTexture(ImageStore::getDialogImage(notice->getFilename()), loaded, false);
    return true;
}

/*
 * Runs the title screen: it builds the picture, starts the keeper and stands between these and the
 * login flow. init() prepares sounds, files and layout; onEnter() then subscribes to the downloads
 * and starts the keeper, whose answer decides which flow is made. From then on taps, answers and
 * the ends of timelines are handed to that flow, and it calls back for the next timeline or the
 * next flow. viewState follows the timelines, from ready through transiting and loading to
 * finished. The layouts differ, so most parts are looked up as optional.
 */
#include "Classes/View/Title/TitleView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Title/NewPlayerFlow.h"
#include "Classes/View/Title/ReturningPlayerFlow.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleBanners.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/AssetScheduleModel.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <cstdlib>
#include <ctime>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;
using engine::DelayTime;
using engine::FadeIn;
using engine::FadeOut;
using engine::Sequence;
using Quorvane::AudioManager;
using Quorvane::Directory;
using Quorvane::DownloadedFiles;
using Quorvane::File;
using Quorvane::Localized;
using Quorvane::Path;
using Quorvane::Internal::DeviceWrapper;

namespace {

constexpr char kUsualTitle[] = "View/TitleCarousel.ccbi";
constexpr float kFadeSeconds = 0.2f;

void loadSoundBanks() {
    AudioManager* audio = AudioManager::getInstance();
    const std::string folder = DownloadedFiles::pathOf("BGM/");
    // The two families of banks go through different loaders, so a new bank has to join the right
    // list.
    for (const char* bank : {"cloud.ckb", "cloud_2.ckb"}) audio->loadCloudBank(folder + bank, true);
    for (const char* bank : {"cloud_gbl.ckb", "cloud_gbl_2.ckb", "cloud_gbl_3.ckb"}) {
        audio->loadCloudBankGbl(folder + bank, true);
    }
}

// Pictures that came with the application take their places among the downloaded ones, unless those are
// there.
void unpackBundle() {
    // The folder is marked as not to be backed up only when it is created here.
    if (!Directory::exists(engine::Files::cachesPath())) {
        Directory::create(engine::Files::cachesPath());
        Directory::setDoNotBackupAttr(engine::Files::cachesPath());
    }
    for (const std::string& folder : Directory::getFilesIn("Bundle")) {
        for (const std::string& file : Directory::getFilesIn(folder)) {
            // The file keeps the name of its folder, so that Bundle/a/b.png becomes a/b.png among
            // the downloads.
            const std::string target = DownloadedFiles::pathOf(Path::getFilenameWithParentDirectory(file, 1));
            // A downloaded file may be newer than the one that came along, so it is never
            // overwritten. This also leaves little to do at later starts.
            if (File::isExist(target)) continue;
            // The folder has to be there before the copy.
            Directory::create(Path::getDirectoryPath(target));
            File::copy(engine::Files::fullPath(file), target);
        }
    }
}

// The list must not be empty, since the remainder by zero is undefined. A random 7 with three
// names gives 7 % 3 = 1, the second name.
template <class List>
void playOneOf(const List& names) {
    const auto index = static_cast<std::size_t>(std::rand()) % names.size();
    AudioManager::getInstance()->playEffect(names[index].c_str());
}

void fadeIn(Node* node) {
    constexpr float kDelay = 1.2f;
    // Invisible at once, so that nothing flashes up during the delay; fully visible after 1.4
    // seconds.
    node->setOpacity(0);
    node->runAction(Sequence::create(DelayTime::create(kDelay), FadeIn::create(kFadeSeconds)));
}

}  // namespace

TitleView::TitleView() = default;

TitleView::~TitleView() {
    // The keeper may live longer than the view, for instance while a request is under way, and
    // must not report to it any more. It is null when init() stopped before creating it.
    if (titleKeeper) titleKeeper->setDelegate(nullptr);
}

bool TitleView::init() {
    if (!Layer::init()) return false;
    loadSoundBanks();
    unpackBundle();
    titleKeeper = TitleKeeper::create()->setDelegate(this);
    // Null only if the usual title can't be read either, and then there is no title at all.
    titleLayer = readLayout();
    if (!titleLayer) return false;
    // The end of a timeline is what moves viewState on, through timelineEnded().
    titleLayer->setTimelineEndCallback([this](const std::string& name) { timelineEnded(name); });
    titleLayer->AddDelegate(this);
    addChild(titleLayer);
    prepareLayout();
    addBanners();
    // Set last: exitApplication() offers the way out only in this state.
    viewState = ViewStates::TitleReady;
    AudioManager::loadBanks();
    // Without a seed, playOneOf() would pick the same calls in every run.
    std::srand(static_cast<unsigned>(std::time(nullptr)));
    return true;
}

// ---- The picture ----

std::string TitleView::getCurrentTitle() {
    AssetScheduleModel* asset = AssetScheduleModel::getCurrentAsset(AssetScheduleModel::Type::Title);
    if (!asset) return kUsualTitle;
    const std::string file = asset->getFilename(), downloaded = DownloadedFiles::pathOf(file);
    // A title that came with the application is preferred to a downloaded one of the same name. If
    // a scheduled title is in neither place, the usual one is shown.
    if (engine::Files::exists(file)) return file;
    return File::isExist(downloaded) ? downloaded : kUsualTitle;
}

// A downloaded title that once ended the game, or that can't be read, isn't worth another crash.
UILayer* TitleView::readLayout() {
    CCBManager* manager = CCBManager::getInstance();
    const std::string file = getCurrentTitle();
    if (file != kUsualTitle && !manager->didFailLoad(file)) {
        // The attempt is noted before reading and cleared after it. If reading ends the game, the
        // note remains, and the next start finds it in didFailLoad() and takes the usual title.
        manager->tryLoad(file);
        UILayer* layout = manager->readFile<UILayer>(file);
        // Also reached when the layout came back null; reading has then failed without a crash,
        // and the usual title follows below.
        manager->successLoad(file);
        if (layout) return layout;
    }
    return manager->readFile<UILayer>(kUsualTitle);
}

void TitleView::prepareLayout() {
    auto find = [this](const std::string& name) { return titleLayer->getOptionalComponent(name); };
    auto text = [this](const char* name, const std::string& string) {
        if (titleLayer->getOptionalComponent(name)) titleLayer->setText(name, string);
    };
    // Only titles without the carousel's anchor have a gauge of their own. Its twenty cells, five
    // percent each, are collected in order, since updateProgress() lights them by index; missing
    // ones are left out.
    if (!find("anchor_scene2")) {
        setProgressMessage("");
        for (int i = 1; i <= 20; ++i) {
            if (UILayer* cell = titleLayer->GetChildLayer("Cl_" + std::to_string(i)))
                gaugeCells.push_back(cell);
        }
        updateProgress(0);
    }
    // The first list and the second name the parts at the two edges of the screen that must
    // respect the device's margins.
    keepOffEdges(titleLayer, {"menu", "restore", "lang"},
                 {"info", "support", "friend_code", "version", "copyright", "pimsel"});
    // Touches on these arrive in OnTouchEnded(), which tells them apart by name.
    for (const char* name : {"menu", "restore", "lang", "info", "support"})
        titleLayer->AddInputDelegate(name, this);
    if (Node* collaboration = find("pimsel")) {
        titleLayer->AddInputDelegate("pimsel", this);
        if (!collaboration->isVisible()) titleLayer->setShown("pimsel", false);
    }
    // Shows the code already known on the device; successInitApplication() writes it again once
    // the keeper has answered.
    showFriendCode("id:");
    text("version", "VER." + Quorvane::ApplicationModel::version()->description());
    // The position of the old button is needed for the new one, so both conditions must hold. The
    // old button itself is hidden just below.
    if (!find("menu") && find("takeover")) addMenuButton();
    // For other builds, or offered elsewhere.
    for (const char* name :
         {"takeover", "account_deletion", "reset", "clock", "download_less", "test_play", "change_id", "hide",
          "info_debug", "player_id", "mode", "multi_ver", "build_ver", "global_user_import"}) {
        if (find(name)) titleLayer->setShown(name, false);
    }
    if (find("tapStartItem")) titleLayer->GetChildLayer("tapStartItem")->playTimeline("Appear");
    if (find("characters")) {
        UILayer* characters = titleLayer->GetChildLayer("characters");
        for (const char* name : {"chara01", "chara03", "chara05"}) {
            if (UILayer* character = characters->GetChildLayer(name)) character->playTimeline("Repeat");
        }
    }
    const Size window = engine::Director::getInstance()->getWinSize();
    constexpr float kWidth = 720, kHeight = 1136;
    if (Node* background = find("background")) {
        // The picture only ever grows. A window of 720 by 1280 gives 1280 / 1136, about 1.13; a
        // window no larger than the layout leaves the scale alone.
        if (window.width > kWidth) background->setScale(window.width / kWidth);
        if (window.height > kHeight) background->setScale(window.height / kHeight);
    }
}

// Older titles have only the button of its first entry.
void TitleView::addMenuButton() {
    constexpr Size kSize(180, 90);
    auto* button = ResponsiveUINodeButton::Create();
    button->setContentSize(kSize);
    button->setAnchorPoint(Vec2(0.5f, 0.5f));
    // Measured from the old button: 20 to the left, and lower by the device's top margin.
    button->setPosition(titleLayer->GetUIComponent("takeover")->getPosition() -
                        Vec2(20, DeviceWrapper::getMarginTop()));
    // Two different names: this one is for getChildByName() in playTimeline(), the next for the
    // input component, by which OnTouchEnded() recognises the button.
    button->setName("menu");
    button->SetName("menu");
    button->AddDelegate(this);
    auto* plate = engine::NineSlice::create("00_common/BasicFrame/bgi_List_WindowFrame_Blue.png");
    plate->setPreferredSize(kSize);
    plate->setName("sprite");
    auto* label = Quorvane::LabelFactory::create(Localized::textOf("TitleView", "CAPTION_MENU"), 24);
    label->setColor(engine::Color3B(76, 77, 98));
    label->setName("label");
    // Plate and label are faded one by one, and playTimeline() fades them out in the same way.
    for (Node* part : {static_cast<Node*>(plate), static_cast<Node*>(label)}) {
        part->setPosition(kSize.width / 2, kSize.height / 2);
        button->addChild(part);
        fadeIn(part);
    }
    titleLayer->addChild(button);
    // Registered like a part of the layout, so that getOptionalComponent("menu") finds it when the
    // buttons are disabled.
    titleLayer->AddUIComponent("menu", button);
}

void TitleView::addBanners() {
    const auto contents = EventInformationModel::getExternalContents();
    // Without contents there is no strip, and banners stays unset.
    Banners* strip = contents.empty() ? nullptr : Banners::create(contents);
    if (!strip) return;
    strip->setPosition(0, engine::Director::getInstance()->getWinSize().height * 0.11f);
    // Drawn above the title layer, which was added with the default order.
    addChild(strip, 10);
    fadeIn(strip);
    banners = strip;
}

UILayer* TitleView::replaceTitleLayer(const std::string& file) {
    // The new layout is read before the old one is removed, so a failure leaves the screen as it
    // was.
    UILayer* layout = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return nullptr;
    titleLayer->removeFromParent();
    titleLayer = layout;
    // The carousel and the gauge cells belonged to the removed layer, so the pointers must not
    // outlast it.
    carouselView = nullptr;
    gaugeCells.clear();
    addChild(layout);
    return layout;
}

// ---- Coming and going ----

void TitleView::onEnter() {
    Layer::onEnter();
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    Bars::hide();
    auto exit = [this](engine::CustomEvent*) { exitApplication(); };
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_APPLICATION_SHOULD_EXIT", exit), this);
    auto* downloads = Quorvane::ResourceManager::getInstance();
    // Listening begins before the keeper is started below, so that no report of a download it sets
    // off is missed. onExit() takes the listener away again.
    downloads->addListener(this);
    // Background downloads stop while the title does its own in the foreground.
    downloads->stopBackground();
    NotificationPopup::suspendPopup();
    // Comes last, because the answer may make a flow or open a dialog and expects everything above
    // to be in place.
    titleKeeper->initApplication();
}

void TitleView::onExit() {
    Quorvane::ResourceManager::getInstance()->removeListener(this);
    // The counterpart of the suspension in onEnter(); without it popups would stay held back after
    // the title.
    NotificationPopup::resumePopup();
    Layer::onExit();
}

void TitleView::nodeActivated(bool) {
    Bars::hide();
}

void TitleView::exitApplication() {
    // Once the change to the next picture has begun, the request is ignored.
    if (viewState != ViewStates::TitleReady) return;
    DialogLayer::showOKCancelDialog(Localized::textOf("TitleView", "CONFIRM_APPLICATION_EXIT"),
                                    [](auto*, auto button) {
                                        if (button == DialogLayer::OK) engine::Director::getInstance()->end();
                                    });
}

// ---- The flow ----

void TitleView::moveToNext() {
    // The flow may have itself replaced while it handles the tap; the extra reference keeps it
    // alive until the call returns.
    if (loginFlow) return RefPtr<ILoginFlow>(loginFlow)->tapped();
    constexpr float kRetrySeconds = 0.1f;
    // Before the keeper has answered there is no flow. The tap isn't lost: it is tried again once
    // after 0.1 seconds, and so on until a flow exists.
    engine::Director::getInstance()->getScheduler()->schedule(
        this, "TitleView::moveToNext", [this](float) { moveToNext(); }, 0, 0, kRetrySeconds);
}

void TitleView::switchTo(RefPtr<ILoginFlow> flow) {
    loginFlow = std::move(flow);
    // Code 0 stands for success, so the new flow takes its first step at once and needs no further
    // event.
    responded(0);
}

void TitleView::responded(int code) {
    // An answer that arrives while there is no flow is dropped.
    if (loginFlow) RefPtr<ILoginFlow>(loginFlow)->responded(code);
}

void TitleView::playTimeline(Timelines timeline) {
    switch (timeline) {
        case Timelines::Scene1to2: {
            // Switched off at the start of the change, so that no menu or dialog opens while the
            // picture is moving.
            for (const char* name : {"info", "support", "menu", "restore", "pimsel", "lang"}) {
                if (auto* button =
                        titleLayer->getOptionalComponent<Drelm::Framework::UI::Component::UIInputComponent>(
                            name))
                    button->SetEnabled(false);
            }
            // The button from addMenuButton() is unknown to the layout's timeline and has to be
            // faded here.
            if (Node* added = titleLayer->getChildByName("menu")) {
                for (Node* part : added->getChildren()) {
                    // The delayed fade-in may still be waiting; left running, it would bring the
                    // part back after it had faded.
                    part->stopAllActions();
                    part->runAction(FadeOut::create(kFadeSeconds));
                }
            }
            for (int tag = 101; tag <= 105; ++tag) {  // so layouts mark what belongs to the menu
                Node* node = titleLayer->getChildByTag(tag);
                if (!node) continue;
                node->setVisible(false);
                if (auto* button = dynamic_cast<UINodeButton*>(node)) button->setTouchEnabled(false);
            }
            if (Node* strip = banners) {
                // The strip removes itself after its fade, and the member is cleared at once so
                // that nobody uses it meanwhile.
                strip->runAction(
                    Sequence::create(FadeOut::create(kFadeSeconds), engine::RemoveSelf::create()));
                banners = nullptr;
            }
            titleLayer->playTimeline("Scene_1to2");
            viewState = ViewStates::Transiting;
            break;
        }
        case Timelines::Scene2to3:
            // The gauge is filled before it leaves the screen.
            ProceedWithProgressComplete(100);
            // A player without a name gets the variant that has no place for one.
            titleLayer->playTimeline(My::player()->getName().empty() ? "Scene_2to3" : "Scene_2to3_PName");
            viewState = ViewStates::Transiting;
            break;
        case Timelines::Scene4:
            // The state stays as it is; this timeline belongs to a title that has already
            // finished.
            titleLayer->playTimeline("Scene_4");
            break;
    }
}

// Only these names move the state and are reported to the flow. Others, such as Scene_2to3 itself,
// pass unnoticed: the state is finished when Scene_3 or its variant with a name has ended.
void TitleView::timelineEnded(const std::string& name) {
    if (name == "Scene_1to2") {
        viewState = ViewStates::Loading;
    } else if (name == "Scene_3" || name == "Scene_3_PName") {
        viewState = ViewStates::Finished;
    } else {
        return;
    }
    if (loginFlow) RefPtr<ILoginFlow>(loginFlow)->viewStateUpdated(viewState);
}

// ---- The controller's reports ----

void TitleView::successInitApplication() {
    // From now on a tap has somewhere to go, including one that moveToNext() is still retrying.
    loginFlow = engine::make<LoginFlow>(this);
    showFriendCode("id ");
}

// Whoever has never signed in has none.
void TitleView::showFriendCode(const std::string& caption) {
    const std::string code = My::player()->getFriendCode();
    // Without a code the whole text is blank, so that no caption stands alone.
    if (titleLayer->getOptionalComponent("friend_code"))
        titleLayer->setText("friend_code", code.empty() ? "" : caption + code);
}

void TitleView::failInitApplication(int code) {
    constexpr int kNoPlayer = 9901, kUnusableData = -9000, kCantStore = -9999;
    // A dialog that comes while the scene fades in would go with the old one.
    Quorvane::HierarchicalScene::whenStill(this, [this, code] {
        // Not a failure for the player: a device without a player starts the flow for newcomers.
        if (code == kNoPlayer) {
            loginFlow = engine::make<TutorialLoginFlow>(this);
            return RefPtr<ILoginFlow>(loginFlow)->start();
        }
        // When the device can't store the data, the message is followed by a new attempt from the
        // beginning.
        if (code == kCantStore)
            return sayDeviceIsFull(engine::whileAlive(this, [this] { beginAgainHere(); }));
        // After unusable data the game ends when the dialog is closed; after other codes the title
        // stays.
        showFailure(code, [code] {
            if (code == kUnusableData) engine::Director::getInstance()->end();
        });
    });
}

void TitleView::failUpdateResources(int code) {
    constexpr int kTooOld = 9903;
    // Other failures are the flow's business. An outdated application can't go on, so it leads to
    // the store and then starts the title again.
    if (code != kTooOld) return responded(code);
    DialogLayer::showOKDialog(Localized::textOf("TitleView", "PLEASE_UPDATE_VERSION"), [](auto*, auto) {
        Quorvane::BrowserWrapper::showDefaultBrowser(Quorvane::BuildSettings::storeAddress);
        restartTitle(1);
    });
}

void TitleView::successLogin() {
    // Done before the flow is told, since its next step may already show the carousel's contents.
    showPolyCellsForNewcomers();
    responded(0);
}

// ---- The title's call ----

void TitleView::OnEventCallback(Node*, const std::string& name) {
    // Layouts announce more than one kind of event; only this one asks for a voice.
    if (name != "title_call") return;
    const Quorvane::DateTime now = Quorvane::DateTime::now(true);
    const std::string title = getCurrentTitle();
    std::vector<std::string> calls;
    for (const UIScheduleModel* entry :
         UIScheduleModel::getList(UIScheduleModel::Scene::Title, "title_call")) {
        // An entry counts when its parameter occurs in the path of the present title, as "TitleA"
        // does in View/TitleA.ccbi, and when now lies within its dates, both ends included.
        const bool isMeant = title.find(entry->param) != std::string::npos;
        if (isMeant && entry->startDate <= now && entry->endDate >= now) calls.push_back(entry->filepath);
    }
    // The general calls are used only when none is meant for this title.
    if (calls.empty()) {
        for (const AssetScheduleModel* asset :
             AssetScheduleModel::getAvailableAssets(AssetScheduleModel::Type::TitleCall)) {
            calls.push_back(asset->getFilename());
        }
    }
    // playOneOf() can't take an empty list; with no call at all the title stays silent.
    if (!calls.empty()) playOneOf(calls);
}

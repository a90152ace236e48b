#include "Classes/View/Title/TitleView.h"

#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/SignIn.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

TitleView::~TitleView() {
    keeper->setDelegate(nullptr);
}

bool TitleView::init() {
    keeper = TitleKeeper::create()->setDelegate(this);
    if (!Layer::init()) return false;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/TitleCarousel.ccbi");
    if (!layout) return false;
    layout->setText("version", "VER. " + Quorvane::ApplicationModel::version()->description());
    addChild(layout);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void TitleView::onEnter() {
    Layer::onEnter();
    Bars::hide();
    auto exit = [this](engine::CustomEvent*) { exitApplication(); };
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_APPLICATION_SHOULD_EXIT", exit), this);
    keeper->initApplication();
}

void TitleView::moveToNext() {
    if (leaves || loading) return;
    loading = LoadingLayer::hold(this);
    signIn(0, engine::whileAlive(this, [this](int code) {
               loading = nullptr;
               if (code != 0) return showFailure(code);
               Node* next = nullptr;
               if (BattleMediator::hasStashedData())
                   next = ConfirmResumeBattleView::create();
               else
                   next = MyPageView::create(MyPageKeeper::create());
               leaves = DefaultTransition::replaceTo(next, true, true, false);
           }));
}

void TitleView::exitApplication() {
    if (leaves) return;
    DialogLayer::showOKCancelDialog(Quorvane::Localized::textOf("TitleView", "CONFIRM_APPLICATION_EXIT"),
                                    [](auto*, auto button) {
                                        if (button == DialogLayer::OK) engine::Director::getInstance()->end();
                                    });
}

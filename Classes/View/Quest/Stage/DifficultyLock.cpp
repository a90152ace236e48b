#include "Classes/View/Quest/Stage/DifficultyLock.h"

#include "Classes/View/Widget/OutlinedCaption.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using State = UnlockContentsModel::State;

void showLockCaption(UILayer* row, const std::string& caption) {
    constexpr float kSize = 24;
    row->setText("unlock_countdown4", caption);
    outlineCaption(row->GetUIComponentAtAll<engine::Label>("unlock_countdown4"), kSize, {136, 127, 3, 255});
}

std::shared_ptr<void> openLock(Node* screen, UILayer* row, UnlockContentsModel::Function feature,
                               std::function<void()> done) {
    const std::shared_ptr<void> touches = TouchInterceptor::hold(screen);
    Drelm::Framework::UI::playTimelineThen(
        row, "Open Lock", [feature, done = std::move(done), touches]() mutable {
            UnlockContentsModel* content = UnlockContentsModel::createFrom(feature);
            if (!content || content->getState() != State::Pending) return;
            content->setState(State::Unlocked);
            content->save();
            Quorvane::ModelBase::dispatchCustomEvent("NOTIFY_QUEST_DIFFICULTY_UNLOCKED");
            if (done) done();
        });
    row->GetChildLayer("unlock_animation")->playTimeline("Default Timeline");
    return touches;
}

#pragma once

#include "Classes/Keeper/Setting/MigrationKoreanKeeper.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <memory>

namespace engine {
class EditBox;
}

// Enters the account for its move to another operator. The password is shown once more, to be noted down, and
// kept nowhere.
class MigrationKoreanView : public engine::Layer,
                            public MigrationKoreanKeeper::Delegate,
                            public Drelm::Framework::UI::IUIInputDelegate {
public:
    static MigrationKoreanView* create(MigrationKoreanKeeper* keeper) {
        return engine::make<MigrationKoreanView>(keeper);
    }
    bool init(MigrationKoreanKeeper* given);
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void successMigration() override;
    void failMigration(int code) override;

    RefPtr<MigrationKoreanKeeper> keeper;
    engine::EditBox* password = nullptr;
    std::shared_ptr<void> loading;
};

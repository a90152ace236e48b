#include "Classes/Keeper/Gacha/GachaKeeper.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/Keeper/Gacha/FormationBonusModel.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"

GachaKeeper::GachaKeeper() = default;
GachaKeeper::~GachaKeeper() = default;

bool GachaKeeper::init(GachaModel* gacha) {
    model = gacha;
    return true;
}

GachaKeeper::Failed GachaKeeper::failed(Failure failure) {
    return [this, failure](int code) {
        if (Delegate* screen = delegate) (screen->*failure)(code);
    };
}

void GachaKeeper::inquire() {
    auto done = [this](const Fields& answer) {
        parseGachaList(answer.part("gacha_list"));
        if (delegate) delegate->successInquire();
    };
    ask("gacha/list", {}, done, failed(&Delegate::failInquire));
}

void GachaKeeper::refreshAssociatedModels() {
    if (GachaModel* listed = My::gachaOf(model->getId())) model = listed;
    if (!selectedElement) return;
    if (Element* same = model->getSameElement(*selectedElement)) selectedElement = same;
}

#include "Classes/View/Coop/CoopBonus.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

// The first ten of a day bring more than the next ninety.
void showBonusBalloon(UILayer* layout) {
    constexpr int kFirst = 10, kAll = 100;
    const int count = BattleInformationModel::m_iMultiPlayCount;
    const bool isFirst = count < kFirst;
    layout->setShown("balloon", count < kAll);
    layout->setShown("polygon_5", isFirst);
    layout->setShown("polygon_1", !isFirst);
    layout->setText("label_times",
                    Quorvane::Number::format(
                        (isFirst ? kFirst : kAll) - count,
                        Quorvane::Localized::textOf("CoopConnectionModeView", "BONUS_REMAIN_COUNT")));
}

#include "Classes/models/AutoPlay/AutoPlayModel.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"

void AutoPlayModel::resetAutomaticallyLoop() {
    m_automaticallyLoop = false;
    m_autoLoopTotalCount = m_autoLoopCount = -1;
    Quorvane::Internal::DeviceWrapper::setSleepEnabled(true);
}

#pragma once

#include "platform/engine/base/Ref.h"

namespace Quorvane {

// Base of every data model.
class ModelBase : public engine::Ref {};

}  // namespace Quorvane

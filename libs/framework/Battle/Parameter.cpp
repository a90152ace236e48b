/*
 * Words the log line for a failed parameter lookup: a parameter that was found must have had the
 * wrong type, while null means that the name is missing.
 */
#include "libs/framework/Battle/Parameter.h"

#include "platform/engine/base/Log.h"

namespace Drelm::Framework::Battle {

void reportWrongParameter(const char* owner, const char* name, const IParameter* found) {
    if (found) {
        engine::logAssertion("%s: \"%s\" is of another type than asked for (%s)", owner, name,
                             found->typeName());
    } else {
        engine::logAssertion("%s has no parameter \"%s\"", owner, name);
    }
}

}  // namespace Drelm::Framework::Battle

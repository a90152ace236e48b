#include "Classes/Keeper/Battle/PerformanceKeeper.h"

#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/base/Make.h"

#include <string>

using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using Quorvane::Path;

namespace {

constexpr const char* kEffects = "asset/images/effect";

}  // namespace

PerformanceKeeper* PerformanceKeeper::create() {
    return engine::make<PerformanceKeeper>();
}

void PerformanceKeeper::sendLogPerformance(engine::ValueVector logs) {
    const auto failed = [this, logs](int) {
        if (retriesLeft-- > 0) sendLogPerformance(logs);
    };
    if (!logs.empty()) ask("player/spec_log", {{"logs", std::move(logs)}}, nullptr, failed);
}

void PerformanceKeeper::registerNumberOfParticlesForPlists() {
    auto& numbers = CCParticleSystemQuadForCCB::numberOfParticlesForPlists();
    for (const std::string& file : Quorvane::Directory::getFilesIn(kEffects, "plist")) {
        std::string name = Path::getFilename(file);
        if (name.find("pfx_attack_") != std::string::npos) numbers[Path::combine(kEffects, name)] = -1;
    }
}

void PerformanceKeeper::registerNumberOfParticlesForPlistsForLowSpec() {
    auto& numbers = CCParticleSystemQuadForCCB::numberOfParticlesForPlists();
    for (const char* effect : {"0111", "0211", "0311", "0411", "1103", "1203", "1303", "1403"}) {
        numbers.erase(Path::combine(kEffects, std::string("pfx_attack_") + effect + ".plist"));
    }
}

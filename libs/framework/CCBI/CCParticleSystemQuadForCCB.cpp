/*
 * An emitter that layouts configure by the path of a property list. assignCustomProperty notes the
 * path and restarts the emitter; restartWithFile takes the list from a cache shared by all
 * emitters or reads it, and starts emission only if the node is visible. With reduced effects on,
 * budgetFor changes the particle count that the base is initialised with.
 */
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"

#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"

using engine::Files;

namespace Drelm::Framework::CCBI {

namespace {

// Property lists that were read, by full path.
std::map<std::string, ValueMap>& valueMapCache() {
    static auto* cache = new std::map<std::string, ValueMap>;
    return *cache;
}

}  // namespace

CCParticleSystemQuadForCCB* CCParticleSystemQuadForCCB::create() {
    auto* emitter = engine::make<CCParticleSystemQuadForCCB>();
    if (emitter) emitter->stopSystem();
    return emitter;
}

std::map<std::string, int>& CCParticleSystemQuadForCCB::numberOfParticlesForPlists() {
    static auto* numbers = new std::map<std::string, int>;
    return *numbers;
}

void CCParticleSystemQuadForCCB::releaseValueMapCache() {
    valueMapCache().clear();
}

void CCParticleSystemQuadForCCB::restartWithFile(const std::string& file) {
    const std::string found = Files::exists(file) ? file : Quorvane::DownloadedFiles::pathOf(file);
    const std::string fullPath = Files::fullPath(found);
    auto cached = valueMapCache().find(fullPath);
    if (cached == valueMapCache().end()) {
        ValueMap read = Files::readValueMap(fullPath);
        // A missing file may still be downloaded.
        if (!read.empty()) cached = valueMapCache().emplace(fullPath, std::move(read)).first;
    }

    unscheduleUpdate();
    // The node's place is kept over the restart, whatever the new list sets.
    const Vec2 position = getPosition();
    ValueMap none;
    // The second argument is the folder of the list: "fx/star.plist" gives "fx/". Without a slash,
    // rfind gives npos, and npos + 1 wraps to 0, so the folder is empty.
    initWithDictionary(cached == valueMapCache().end() ? none : cached->second,
                       found.substr(0, found.rfind('/') + 1));
    stopSystem();
    setSourcePosition({});
    // The class's own setPosition would move the emission point instead of the node.
    Node::setPosition(position);
    if (isStoredVisible()) resetSystem();
}

bool CCParticleSystemQuadForCCB::assignCustomProperty(Ref*, const char* name, const Value& value) {
    const std::string property = name;
    if (property == "plistPath") {
        path = value.asString();
        // Path and hasBudget have to be set before the restart, because budgetFor reads both.
        hasBudget = numberOfParticlesForPlists().count(path) != 0;
        restartWithFile(path);
        return true;
    }
    if (property == "groupedParticle") {
        setPositionType(value.asBool() ? PositionType::grouped : PositionType::free);
        return true;
    }
    return false;
}

void CCParticleSystemQuadForCCB::setVisible(bool on) {
    if (!on) {
        stopSystem();
    } else if (!isActive() && getParticleCount() == 0) {
        resetSystem();
    }
}

void CCParticleSystemQuadForCCB::update(float seconds) {
    // The count has to be taken before the base lets particles die.
    particlesBeforeUpdate = getParticleCount();
    ParticleSystem::update(seconds);
}

void CCParticleSystemQuadForCCB::updateParticleQuads() {
    // The quads are built once more in the frame in which the last particle dies (1 before, 0
    // after), so that it vanishes. With 0 and 0 there is nothing to do.
    if (particlesBeforeUpdate != 0 || getParticleCount() != 0) ParticleSystem::updateParticleQuads();
}

bool CCParticleSystemQuadForCCB::initWithTotalParticles(int count) {
    return ParticleSystem::initWithTotalParticles(budgetFor(count));
}

int CCParticleSystemQuadForCCB::budgetFor(int count) const {
    // For a file that asks for 200: 200 without reduced effects, 50 if the table says 50, and 200
    // again if it says -1.
    if (!cutEffectEnabled) return count;
    // A path that wasn't in the table when it was assigned gets 0, unless particles are alive.
    if (!hasBudget) return getParticleCount() <= 0 ? 0 : count;
    const auto& numbers = numberOfParticlesForPlists();
    auto budget = numbers.find(path);
    return budget == numbers.end() || budget->second < 0 ? count : budget->second;
}

}  // namespace Drelm::Framework::CCBI

#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/layout/LayoutHooks.h"

#include <map>
#include <string>

namespace Drelm::Framework::CCBI {

// The emitter of layout files. Moving it moves the point where particles appear; hiding it stops the
// emission, and what flies flies on.
class CCParticleSystemQuadForCCB : public engine::ParticleSystem, public engine::LayoutMemberAssigner {
public:
    static CCParticleSystemQuadForCCB* create();  // stopped

    // Begins anew with another property list. A downloaded one serves where none is packaged.
    void restartWithFile(const std::string& file);
    std::string getPath() const { return path; }

    // Reduced effects, for emitters loaded from then on: those in the table get so many particles (below 0:
    // as many as their file says), the others none.
    static void setCutEffectEnabled(bool on) { cutEffectEnabled = on; }
    static bool isCutEffectEnabled() { return cutEffectEnabled; }
    static std::map<std::string, int>& numberOfParticlesForPlists();  // by the path in the layout

    // Forgets the property lists that were read.
    static void releaseValueMapCache();

    bool assignMember(Ref* target, const char* name, Node* node) override { return false; }
    bool assignCustomProperty(Ref* target, const char* name, const Value& value) override;
    using Node::setPosition;
    void setPosition(Vec2 position) override { setSourcePosition(position); }
    void setVisible(bool on) override;
    void update(float seconds) override;
    bool initWithTotalParticles(int count) override;

protected:
    void updateParticleQuads() override;

private:
    int budgetFor(int count) const;

    static inline bool cutEffectEnabled = false;

    std::string path;
    bool hasBudget = false;
    int particlesBeforeUpdate = 0;
};

}  // namespace Drelm::Framework::CCBI

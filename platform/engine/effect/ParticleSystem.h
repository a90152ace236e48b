#pragma once

#include "platform/engine/base/Value.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/node/Node.h"

#include <vector>

namespace engine {

// Emits particles as a property list says. Life and counts run without a display.
class ParticleSystem : public Node {
public:
    enum class PositionType { free, grouped };
    static constexpr float endless = -1;

    static ParticleSystem* create();
    static ParticleSystem* create(const std::string& plist);  // a missing file gives an emitter without particles
    static ParticleSystem* createWithTotalParticles(int count);

    ParticleSystem();
    ~ParticleSystem() override;
    bool init() override;
    virtual bool initWithFile(const std::string& plist);
    virtual bool initWithDictionary(ValueMap& dictionary, const std::string& folder);
    // Called while a list is applied. It schedules the update, as entering the scene does.
    virtual bool initWithTotalParticles(int count);

    void stopSystem();   // no new particles, live ones run out
    void resetSystem();  // kills all and emits from the start
    bool isActive() const { return active; }
    bool isFull() const { return particles.size() == static_cast<std::size_t>(totalParticles); }
    int getParticleCount() const { return static_cast<int>(particles.size()); }
    int getTotalParticles() const { return totalParticles; }
    float getEmissionRate() const { return emissionRate; }
    int getEmitterMode() const { return emitterMode; }  // 0: gravity, 1: radius
    float getSpeed() const { return speed; }
    void setDuration(float seconds) { duration = seconds; }
    float getDuration() const { return duration; }
    void setAutoRemoveOnFinish(bool on) { autoRemove = on; }
    bool isAutoRemoveOnFinish() const { return autoRemove; }
    void setSourcePosition(Vec2 value) { sourcePosition = value; }
    Vec2 getSourcePosition() const { return sourcePosition; }
    void setPositionType(PositionType value) { positionType = value; }
    PositionType getPositionType() const { return positionType; }
    void setTexture(Texture* value) { texture = value; }
    Texture* getTexture() const { return texture; }
    void setBlendAdditive(bool on) { blend = on ? BlendFunc::additive : BlendFunc::premultiplied; }
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }

    void onEnter() override;
    void update(float seconds) override;
    void draw() override;

protected:
    struct Particle {
        Vec2 position, startPosition, direction;
        Color4F color, colorChange;
        float size = 0, sizeChange = 0, rotation = 0, rotationChange = 0, timeToLive = 0;
        float radialAcceleration = 0, tangentialAcceleration = 0;
        float angle = 0, degreesPerSecond = 0, radius = 0, radiusChange = 0;
    };

    // The vertex-writing step, once a particle and frame.
    virtual void updateQuadWithParticle(const Particle& particle, Vec2 position, Quad& quad);
    void freeBuffers();

    std::vector<Particle> particles;
    std::vector<Quad> quads;
    int totalParticles = 0, emitterMode = 0;
    float emissionRate = 0, speed = 0, duration = endless, elapsed = 0, emitCounter = 0;
    bool active = true, autoRemove = false;
    Vec2 sourcePosition;
    PositionType positionType = PositionType::free;
    RefPtr<Texture> texture;
    BlendFunc blend;
};

}  // namespace engine

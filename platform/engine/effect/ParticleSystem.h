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
    static ParticleSystem* create(
        const std::string& plist);  // a missing file gives an emitter without particles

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
    float getSpeed() const { return emitter.speed.value; }
    void setDuration(float seconds) { duration = seconds; }
    float getDuration() const { return duration; }
    void setAutoRemoveOnFinish(bool on) { autoRemove = on; }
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
        Vec2 position;    // from the node's origin
        Vec2 birthplace;  // where that origin was in the world
        Color4F color, colorChange;
        float size = 0, sizeChange = 0, rotation = 0, rotationChange = 0, timeToLive = 0;
        Vec2 velocity;  // gravity mode
        float radialAcceleration = 0, tangentialAcceleration = 0;
        float angle = 0, angleChange = 0, radius = 0, radiusChange = 0;  // radius mode, in radians
    };
    // A value of the file and how far it may vary to both sides.
    struct Range {
        float value = 0, variance = 0;
    };
    struct Emitter {
        Range life{1, 0}, angle, startSize, endSize, startSpin, endSpin;
        Range speed, radialAcceleration, tangentialAcceleration;
        Range startRadius, endRadius, degreesPerSecond;
        Vec2 gravity, positionVariance;
        Color4F startColor{1, 1, 1, 1}, startColorVariance, endColor{1, 1, 1, 1}, endColorVariance;
    };

    // Writes the vertices of all live particles, once a frame.
    virtual void updateParticleQuads();

    Emitter emitter;
    std::vector<Particle> particles;
    std::vector<Quad> quads;
    int totalParticles = 0, emitterMode = 0;
    float emissionRate = 0, duration = endless, elapsed = 0, emitCounter = 0;
    bool active = true, autoRemove = false;
    Vec2 sourcePosition;
    PositionType positionType = PositionType::free;
    RefPtr<Texture> texture;
    BlendFunc blend;

private:
    void emit();
    void advance(Particle& particle, float seconds) const;
};

}  // namespace engine

/*
 * Simulates particles in memory and turns each live one into a textured quad. Loading a property
 * list fills the emitter with values and variances, then empties the pool and schedules updates.
 * An update emits new particles first, then ages and moves old and new alike, squeezes out the
 * dead and rebuilds the quads, which draw() submits. Particles and quads are matched by index, so
 * a change to the order of one calls for rebuilding the other before drawing.
 */
#include "platform/engine/effect/ParticleSystem.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/TextureCache.h"

#include <random>

namespace engine {

namespace {

constexpr int kDefaultParticles = 150;

// The C library's generator and the battle's streams belong to the game.
float vary(float variance) {
    // One generator for all systems, started from the default seed, so its sequence is the same in
    // each run. A variance of 0 returns without drawing a number and leaves the sequence where it
    // was.
    static std::minstd_rand generator;
    return variance == 0 ? 0 : variance * std::uniform_real_distribution<float>(-1, 1)(generator);
}

float clampedUnit(float value) {
    return std::min(1.0f, std::max(0.0f, value));
}

// The keys of emitter files. A range is a number, or [number, variance].
namespace key {
const std::string maximum = "max", duration = "duration", rate = "rate", mode = "mode", texture = "texture",
                  blend = "blend", position = "position", positionVariance = "positionVariance",
                  gravity = "gravity", life = "life", angle = "angle", startSize = "startSize",
                  endSize = "endSize", startSpin = "startSpin", endSpin = "endSpin", speed = "speed",
                  radial = "radialAcceleration", tangential = "tangentialAcceleration",
                  startRadius = "startRadius", endRadius = "endRadius", degreesPerSecond = "degreesPerSecond",
                  startColor = "startColor", startColorVariance = "startColorVariance", endColor = "endColor",
                  endColorVariance = "endColorVariance";
}  // namespace key

float number(const ValueVector& list, std::size_t index, float fallback = 0) {
    return index < list.size() ? list[index].asFloat() : fallback;
}

Vec2 point(const ValueMap& map, const std::string& name) {
    const ValueVector& list = lookup(map, name).asVector();
    return {number(list, 0), number(list, 1)};
}

// Red, green, blue and alpha from 0 to 255.
Color4F channels(const ValueMap& map, const std::string& name, const Color4F& fallback) {
    const ValueVector& list = lookup(map, name).asVector();
    // An empty list takes the whole fallback. A list of three takes just the alpha from it, scaled
    // to 255 and back, while other absent entries count as 0.
    if (list.empty()) return fallback;
    float alpha = 255 * fallback.a;
    return {number(list, 0) / 255, number(list, 1) / 255, number(list, 2) / 255,
            number(list, 3, alpha) / 255};
}

Color4F varied(const Color4F& color, const Color4F& variance) {
    return {clampedUnit(color.r + vary(variance.r)), clampedUnit(color.g + vary(variance.g)),
            clampedUnit(color.b + vary(variance.b)), clampedUnit(color.a + vary(variance.a))};
}

std::uint8_t channel(float value) {
    return static_cast<std::uint8_t>(clampedUnit(value) * 255 + 0.5f);
}

ParticleSystem* make() {
    auto* system = new ParticleSystem;
    system->autorelease();
    return system;
}

}  // namespace

ParticleSystem::ParticleSystem() {
    setAnchorPoint({0.5f, 0.5f});
}

ParticleSystem::~ParticleSystem() = default;

ParticleSystem* ParticleSystem::create() {
    ParticleSystem* system = make();
    system->init();
    return system;
}

ParticleSystem* ParticleSystem::create(const std::string& plist) {
    ParticleSystem* system = make();
    system->initWithFile(plist);
    return system;
}

bool ParticleSystem::init() {
    return initWithTotalParticles(kDefaultParticles);
}

bool ParticleSystem::initWithFile(const std::string& plist) {
    ValueMap dictionary = Files::readValueMap(plist);
    if (dictionary.empty()) {
        // With a total of 0 isFull() holds from the start, so update() emits nothing.
        initWithTotalParticles(0);
        return false;
    }
    std::size_t slash = plist.rfind('/');
    return initWithDictionary(dictionary, slash == std::string::npos ? "" : plist.substr(0, slash + 1));
}

bool ParticleSystem::initWithDictionary(ValueMap& dictionary, const std::string& folder) {
    const ValueMap& map = dictionary;
    // Ranges absent from the list are left alone below, so the emitter has to start from its
    // defaults; otherwise a second list would inherit values of the first.
    emitter = Emitter();
    const std::pair<const std::string&, Range&> ranges[] = {
        {key::life, emitter.life},
        {key::angle, emitter.angle},
        {key::startSize, emitter.startSize},
        {key::endSize, emitter.endSize},
        {key::startSpin, emitter.startSpin},
        {key::endSpin, emitter.endSpin},
        {key::speed, emitter.speed},
        {key::radial, emitter.radialAcceleration},
        {key::tangential, emitter.tangentialAcceleration},
        {key::startRadius, emitter.startRadius},
        {key::endRadius, emitter.endRadius},
        {key::degreesPerSecond, emitter.degreesPerSecond},
    };
    // A pair [2, 0.5] yields values from 1.5 to 2.5, a plain 2 yields exactly 2, and a missing key
    // keeps the default, which is 1 second for life and 0 for the others.
    for (const auto& [name, range] : ranges) {
        const Value& value = lookup(map, name);
        if (value.getType() == Value::Type::vector) {
            range = {number(value.asVector(), 0), number(value.asVector(), 1)};
        } else if (!value.isNull()) {
            range = {value.asFloat(), 0};
        }
    }
    // This copies the range, not a picked size: with a variance emit() draws both sizes
    // separately, so a particle may still grow or shrink.
    if (lookup(map, key::endSize).isNull()) emitter.endSize = emitter.startSize;
    emitter.gravity = point(map, key::gravity);
    emitter.positionVariance = point(map, key::positionVariance);
    emitter.startColor = channels(map, key::startColor, {1, 1, 1, 1});
    emitter.startColorVariance = channels(map, key::startColorVariance, {});
    emitter.endColor = channels(map, key::endColor, emitter.startColor);
    emitter.endColorVariance = channels(map, key::endColorVariance, {});

    emitterMode = lookup(map, key::mode).asInt();
    const Value& length = lookup(map, key::duration);
    duration = length.isNull() ? endless : length.asFloat();
    const Value& blending = lookup(map, key::blend);
    const ValueVector& factors = blending.asVector();
    if (factors.size() == 2) {
        blend = {static_cast<unsigned>(factors[0].asInt()), static_cast<unsigned>(factors[1].asInt())};
    } else {
        setBlendAdditive(blending.asString() == "additive");
    }
    std::string picture = lookup(map, key::texture).asString();
    // Beside the file, or where all pictures are looked for: a downloaded file comes alone.
    if (Files::exists(folder + picture)) picture = folder + picture;
    if (!picture.empty()) texture = TextureCache::getInstance()->addImage(picture);

    setPosition(point(map, key::position));
    int maximum = lookup(map, key::maximum).asInt();
    const Value& rate = lookup(map, key::rate);
    // Without a rate the pool is filled once per mean life: 100 particles of 2 seconds give 50 a
    // second. The lower bound of 0.001 keeps a life of 0 from dividing by zero.
    emissionRate =
        !rate.isNull() ? rate.asFloat() : static_cast<float>(maximum) / std::max(0.001f, emitter.life.value);
    return initWithTotalParticles(maximum);
}

bool ParticleSystem::initWithTotalParticles(int count) {
    totalParticles = std::max(0, count);
    particles.clear();
    particles.reserve(static_cast<std::size_t>(totalParticles));
    active = true;
    elapsed = emitCounter = 0;
    scheduleUpdate();
    return true;
}

void ParticleSystem::stopSystem() {
    // Live particles go on, as update() ages them whether the system is active or not. With
    // autoRemove the death of the last one takes the node out of its parent.
    active = false;
    elapsed = duration;
    emitCounter = 0;
}

void ParticleSystem::resetSystem() {
    active = true;
    elapsed = emitCounter = 0;
    particles.clear();
}

void ParticleSystem::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void ParticleSystem::emit() {
    auto pick = [](const Range& range) { return range.value + vary(range.variance); };
    Particle particle;
    particle.timeToLive = pick(emitter.life);
    // The rates below divide by the life, so a particle picked without any is skipped. It still
    // uses up its interval in update(), which keeps the loop there finite.
    if (particle.timeToLive <= 0) return;
    float life = particle.timeToLive;

    particle.position =
        sourcePosition + Vec2(vary(emitter.positionVariance.x), vary(emitter.positionVariance.y));
    if (positionType == PositionType::free) particle.birthplace = convertToWorldSpace({});

    particle.color = varied(emitter.startColor, emitter.startColorVariance);
    Color4F end = varied(emitter.endColor, emitter.endColorVariance);
    particle.colorChange = {(end.r - particle.color.r) / life, (end.g - particle.color.g) / life,
                            (end.b - particle.color.b) / life, (end.a - particle.color.a) / life};
    particle.size = std::max(0.0f, pick(emitter.startSize));
    // Like the colour, the size changes by a rate per second: from 10 to 30 over a life of 2
    // seconds is 10 a second. advance() then needs the frame's time, not the particle's age.
    particle.sizeChange = (std::max(0.0f, pick(emitter.endSize)) - particle.size) / life;
    particle.rotation = pick(emitter.startSpin);
    particle.rotationChange = (pick(emitter.endSpin) - particle.rotation) / life;

    float angle = degreesToRadians(pick(emitter.angle));
    if (emitterMode == 0) {
        particle.velocity = Vec2(std::cos(angle), std::sin(angle)) * pick(emitter.speed);
        particle.radialAcceleration = pick(emitter.radialAcceleration);
        particle.tangentialAcceleration = pick(emitter.tangentialAcceleration);
    } else {
        // The position is not derived from angle and radius here: update() advances new particles
        // in the same frame, and advance() works it out before the quads are written.
        particle.angle = angle;
        particle.angleChange = degreesToRadians(pick(emitter.degreesPerSecond));
        particle.radius = pick(emitter.startRadius);
        particle.radiusChange = (pick(emitter.endRadius) - particle.radius) / life;
    }
    particles.push_back(particle);
}

void ParticleSystem::advance(Particle& particle, float seconds) const {
    if (emitterMode == 0) {
        particle.velocity += emitter.gravity * seconds;
        if (particle.radialAcceleration != 0 || particle.tangentialAcceleration != 0) {
            // Radial points away from the source, tangential is that turned a quarter
            // counterclockwise: (1, 0) gives (0, 1). A negative acceleration pulls inwards or
            // turns the other way.
            Vec2 radial = (particle.position - sourcePosition).normalized(), tangential(-radial.y, radial.x);
            particle.velocity +=
                (radial * particle.radialAcceleration + tangential * particle.tangentialAcceleration) *
                seconds;
        }
        particle.position += particle.velocity * seconds;
    } else {
        particle.angle += particle.angleChange * seconds;
        particle.radius += particle.radiusChange * seconds;
        // The offset is subtracted, so angle 0 with radius 10 lies at x -10 from the source,
        // opposite to where the same angle points in gravity mode.
        particle.position =
            sourcePosition - Vec2(std::cos(particle.angle), std::sin(particle.angle)) * particle.radius;
    }
    particle.color.r += particle.colorChange.r * seconds;
    particle.color.g += particle.colorChange.g * seconds;
    particle.color.b += particle.colorChange.b * seconds;
    particle.color.a += particle.colorChange.a * seconds;
    particle.size = std::max(0.0f, particle.size + particle.sizeChange * seconds);
    particle.rotation += particle.rotationChange * seconds;
}

void ParticleSystem::update(float seconds) {
    if (active && emissionRate > 0) {
        float interval = 1 / emissionRate;
        // Time left over is carried on: at a rate of 20 the interval is 0.05, so a frame of 0.12
        // seconds emits two and keeps 0.02. A full pool clears the counter, or the time spent full
        // would come out as a burst.
        emitCounter = isFull() ? 0 : emitCounter + seconds;
        while (!isFull() && emitCounter > interval) {
            emit();
            emitCounter -= interval;
        }
        elapsed += seconds;
        if (duration != endless && elapsed > duration) stopSystem();
    }

    // The living keep their order, or overlapping ones would change places.
    std::size_t living = 0;
    // living is the next place to write: if the second of five dies, the third to fifth move down
    // by one and resize() cuts off the last place.
    for (Particle& particle : particles) {
        particle.timeToLive -= seconds;
        if (particle.timeToLive <= 0) continue;
        advance(particle, seconds);
        if (&particle != &particles[living]) particles[living] = particle;
        ++living;
    }
    particles.resize(living);
    if (Renderer::get().isDrawing() || !quads.empty() || !particles.empty()) updateParticleQuads();
    // Comes last: leaving the parent may release the final reference to this system, after which
    // no member may be touched.
    if (autoRemove && !active && particles.empty()) removeFromParentAndCleanup(true);
}

void ParticleSystem::updateParticleQuads() {
    quads.resize(particles.size());
    for (std::size_t i = 0; i < particles.size(); ++i) {
        const Particle& particle = particles[i];
        Color4B color(channel(particle.color.r), channel(particle.color.g), channel(particle.color.b),
                      channel(particle.color.a));
        Vec2 right(particle.size / 2, 0);
        if (particle.rotation != 0) {
            // Negated because a positive rotation turns clockwise with y upwards: size 10 at 90
            // degrees gives right (0, -5) and up (5, 0).
            float angle = -degreesToRadians(particle.rotation);
            right = Vec2(std::cos(angle), std::sin(angle)) * right.x;
        }
        Vec2 up(-right.y, right.x);
        quads[i] = {{particle.position - right - up, {0, 1}, color},
                    {particle.position + right - up, {1, 1}, color},
                    {particle.position - right + up, {0, 0}, color},
                    {particle.position + right + up, {1, 0}, color}};
    }
}

void ParticleSystem::draw() {
    Renderer& renderer = Renderer::get();
    if (!renderer.isDrawing() || quads.empty()) return;
    // Birthplaces are found by the quad's index. After resetSystem() the old quads remain until
    // the next update, so the counts can differ, and the quads are then drawn unshifted.
    if (positionType == PositionType::grouped || quads.size() != particles.size()) {
        renderer.drawQuads(quads.data(), quads.size(), texture, blend, this);
        return;
    }
    // The node may have moved since: emitted particles stay where they were in the world.
    std::vector<Quad> placed = quads;
    // The shifts go into the copy, since another draw before the next update() would add them to
    // quads a second time.
    Mat4 toNode = getWorldToNodeTransform();
    for (std::size_t i = 0; i < placed.size(); ++i) {
        // A node moved from world x 100 to 130, without turn or scale, maps the birthplace 100 to
        // -30, which puts the particle back where it was.
        Vec2 shift = toNode.transform(particles[i].birthplace);
        for (Vertex* vertex : {&placed[i].bl, &placed[i].br, &placed[i].tl, &placed[i].tr})
            vertex->position += shift;
    }
    renderer.drawQuads(placed.data(), placed.size(), texture, blend, this);
}

}  // namespace engine

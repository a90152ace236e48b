/*
 * Runs other actions one after another, side by side or in rounds. `step` hands real seconds to
 * the members and takes back what they did not need; `update` turns the progress of the whole into
 * a progress for each member. Either way a member is started once, driven until it is over and
 * then stopped, and flags record which ones run so that `stop` reaches just those. RepeatForever
 * works by `step` alone, as an endless length has no progress.
 */
#include "platform/engine/action/Containers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

// Older calls close their list with a null; it ends nothing.
Vector<Action*> withoutNulls(const Vector<Action*>& actions) {
    Vector<Action*> result;
    result.reserve(actions.size());
    for (Action* action : actions) {
        // The loops below use their members without a check, so nulls must go here.
        if (action) result.pushBack(action);
    }
    return result;
}

// Members hold the state of their own run, so a copied container needs copies of them too.
Vector<Action*> clones(const Vector<Action*>& actions) {
    Vector<Action*> result;
    for (Action* action : actions) result.pushBack(action->clone());
    return result;
}

}  // namespace

// ---- Sequence ----

Sequence* Sequence::create(const Vector<Action*>& actions) {
    auto* sequence = new Sequence;
    sequence->members = withoutNulls(actions);
    float length = 0;
    for (std::size_t i = 0; i < sequence->members.size(); ++i) {
        float part = sequence->members[i]->getDuration();
        // Lengths of 0, 2 and 0 give index 1. It stays 0 if no member has a length.
        if (part > 0) sequence->lastTimed = i;
        length += part;
    }
    sequence->initWithDuration(length);
    sequence->autorelease();
    return sequence;
}

Action* Sequence::clone() const {
    return create(clones(members));
}

void Sequence::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    current = 0;
    memberRuns = false;
    memberStart = spareTime = 0;
}

void Sequence::stop() {
    // The flag also guards the index: once all members are over, `current` equals the size of the
    // list.
    if (memberRuns) members[current]->stop();
    memberRuns = false;
    TimedAction::stop();
}

void Sequence::finishMember() {
    members[current]->stop();
    memberRuns = false;
    // The place of the next member on the time line of the whole: 3 after members of 1 s and 2 s.
    // It has to be added before `current` moves on.
    memberStart += members[current]->getDuration();
    ++current;
}

void Sequence::step(float seconds) {
    elapsed += seconds;
    while (current < members.size()) {
        Action* member = members[current];
        // If the member cannot begin now, the step ends and the same member is tried again in the
        // next one.
        if (!memberRuns && !(memberRuns = begin(member))) return;
        member->step(seconds);
        if (!member->isDone()) return;
        // A step of 0.3 s whose member needed 0.1 s leaves 0.2 s for the next member.
        seconds = member->getSpareTime();
        finishMember();
    }
    // Reached when all members are over. An empty sequence gets here at once and gives the whole
    // step back.
    spareTime = seconds;
}

// Some eases leave the range from 0 to 1 for a while. The last member with a length then follows them; what
// lies behind it waits for the real end, and no member is ever taken back.
void Sequence::update(float progress) {
    float time = progress * duration;
    while (current < members.size()) {
        Action* member = members[current];
        float length = member->getDuration();
        // With members of 1 s and 3 s, a progress of 0.5 is time 2: the first is passed, the
        // second gets (2 - 1) / 3. From the last timed member on, nothing but an exact 1 counts as
        // passed, as a bent time may overshoot and come back.
        bool passed = progress == 1 || (current < lastTimed && time >= memberStart + length);
        // An instant member waits for its moment. This also keeps a length of 0 out of the
        // division below.
        if (length == 0 && !passed) return;
        if (!memberRuns && !(memberRuns = begin(member))) return;
        if (!passed) {
            float share = (time - memberStart) / length;
            // A curve may pull the opening member below 0; later ones are held at 0, since the
            // time before their start belongs to others.
            member->update(memberStart > 0 ? std::max(0.0f, share) : share);
            return;
        }
        // A member gets its final 1 even if one call jumps over all of it, so its end state is
        // reached.
        member->update(1);
        finishMember();
    }
}

std::vector<Action*> Sequence::innerActions() const {
    if (memberRuns) return {members[current]};
    return {};
}

// ---- Spawn ----

Spawn* Spawn::create(const Vector<Action*>& actions) {
    auto* spawn = new Spawn;
    spawn->members = withoutNulls(actions);
    float length = 0;
    // Members of 1 s and 3 s give 3 s, an empty list 0.
    for (Action* member : spawn->members) length = std::max(length, member->getDuration());
    spawn->initWithDuration(length);
    spawn->autorelease();
    return spawn;
}

Action* Spawn::clone() const {
    return create(clones(members));
}

void Spawn::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    states.assign(members.size(), State::waiting);
    finished = 0;
    spareTime = 0;
}

void Spawn::stop() {
    // Goes by `states`, which is empty before the first start. Waiting members are marked over as
    // well, without a stop, as they never began.
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (std::exchange(states[i], State::over) == State::running) members[i]->stop();
    }
    TimedAction::stop();
}

void Spawn::step(float seconds) {
    elapsed += seconds;
    // Each member that ends in this step can lower it: spare times of 0.4 and 0.1 leave 0.1.
    spareTime = seconds;
    for (std::size_t i = 0; i < members.size(); ++i) {
        Action* member = members[i];
        if (states[i] == State::over) continue;
        if (states[i] == State::waiting) {
            if (!begin(member)) continue;
            states[i] = State::running;
        }
        member->step(seconds);
        if (!member->isDone()) continue;
        // The longest has the least time to spare.
        spareTime = std::min(spareTime, member->getSpareTime());
        // Marked before its stop, so that a stop of the whole from in there does not stop it
        // twice.
        states[i] = State::over;
        ++finished;
        member->stop();
    }
}

void Spawn::update(float progress) {
    float time = progress * duration;
    for (std::size_t i = 0; i < members.size(); ++i) {
        Action* member = members[i];
        float length = member->getDuration();
        // With members of 1 s and 2 s, a progress of 0.5 ends the first and gives the second 0.5.
        // Those as long as the whole wait for an exact 1, so an overshooting ease cannot end them
        // early.
        bool passed = progress == 1 || (length < duration && time >= length);
        if (states[i] == State::over || (length == 0 && !passed)) continue;
        if (states[i] == State::waiting) {
            if (!begin(member)) continue;
            states[i] = State::running;
        }
        member->update(passed ? 1 : time / length);
        if (!passed) continue;
        states[i] = State::over;
        ++finished;
        member->stop();
    }
}

std::vector<Action*> Spawn::innerActions() const {
    // All members, waiting and finished ones included, whereas a Sequence names just the running
    // one.
    return {members.begin(), members.end()};
}

// ---- Repeat ----

Repeat* Repeat::create(Action* action, unsigned times) {
    auto* repeat = new Repeat;
    repeat->inner = action;
    // No action means no rounds: isDone holds from the start, and the loops never touch `inner`.
    repeat->times = action ? times : 0;
    repeat->initWithDuration(repeat->times == 0 ? 0 : action->getDuration() * static_cast<float>(times));
    repeat->autorelease();
    return repeat;
}

Action* Repeat::clone() const {
    return create(inner ? inner->clone() : nullptr, times);
}

void Repeat::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    finished = 0;
    innerRuns = false;
    spareTime = 0;
}

void Repeat::stop() {
    if (std::exchange(innerRuns, false)) inner->stop();
    TimedAction::stop();
}

void Repeat::step(float seconds) {
    elapsed += seconds;
    while (finished < times) {
        if (!innerRuns && !(innerRuns = begin(inner))) return;
        inner->step(seconds);
        if (!inner->isDone()) return;
        // With rounds of 0.1 s, a step of 0.25 s ends two and puts 0.05 s into the third.
        seconds = inner->getSpareTime();
        innerRuns = false;
        ++finished;
        inner->stop();
    }
    spareTime = seconds;
}

void Repeat::update(float progress) {
    float rounds = progress * static_cast<float>(times);
    while (finished < times) {
        float share = rounds - static_cast<float>(finished);
        // Four rounds at a progress of 0.625 make 2.5: two are ended here and the third gets 0.5.
        // The last round may go beyond 1 and ends at an exact 1.
        bool passed = progress == 1 || (finished + 1 < times && share >= 1);
        // Rounds without a length have no place in time, so they all run at the end.
        if (!passed && duration == 0) return;
        if (!innerRuns && !(innerRuns = begin(inner))) return;
        inner->update(passed ? 1 : finished > 0 ? std::max(0.0f, share) : share);
        if (!passed) return;
        innerRuns = false;
        ++finished;
        inner->stop();
    }
}

std::vector<Action*> Repeat::innerActions() const {
    if (inner) return {inner.get()};
    return {};
}

// ---- RepeatForever ----

RepeatForever* RepeatForever::create(Action* action) {
    auto* repeat = new RepeatForever;
    repeat->inner = action;
    repeat->initWithDuration(std::numeric_limits<float>::infinity());
    repeat->autorelease();
    return repeat;
}

Action* RepeatForever::clone() const {
    return create(inner ? inner->clone() : nullptr);
}

void RepeatForever::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    innerRuns = false;
    carried = 0;
}

void RepeatForever::stop() {
    if (std::exchange(innerRuns, false)) inner->stop();
    TimedAction::stop();
}

void RepeatForever::step(float seconds) {
    elapsed += seconds;
    if (!inner) return;
    seconds += std::exchange(carried, 0.0f);
    for (bool begun = false;;) {
        if (!innerRuns) {
            // At most one start in each call. A fresh round of 0.1 s given 0.25 s ends, and 0.05 s
            // are carried to the next step.
            if (begun || isHalted()) {
                carried = seconds;
                return;
            }
            // Set before the start, so that a stop from in there reaches the inner action.
            begun = innerRuns = true;
            inner->startWithTarget(target);
        }
        inner->step(seconds);
        if (!inner->isDone()) return;
        seconds = inner->getSpareTime();
        innerRuns = false;
        inner->stop();
        float length = inner->getDuration();
        // Leaving here also keeps a length of 0 out of fmod, which would yield NaN.
        if (length <= 0) return;  // once a frame
        // Whole rounds that were missed are dropped, not caught up as in Repeat: 2.5 s to spare
        // with rounds of 1 s leave 0.5 s.
        if (seconds > 0) seconds = std::fmod(seconds, length);
    }
}

std::vector<Action*> RepeatForever::innerActions() const {
    if (inner) return {inner.get()};
    return {};
}

}  // namespace engine

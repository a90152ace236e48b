#pragma once

namespace Battle {

class TimerListener {
public:
    virtual ~TimerListener() = default;
    virtual void OnTimer(int id) = 0;
};

// Counts down while there is time left, and tells its listener once at the end. Whoever has it updates it.
class Timer {
public:
    Timer(int id, TimerListener* listener) : id(id), listener(listener) {}

    void Start(float seconds) {  // 0 or less: ends inside the call
        SetTime(initial = seconds);
        if (seconds <= 0) listener->OnTimer(id);
    }
    void Stop() { remaining = 0; }
    void Update(float seconds) {
        if (!IsCounting()) return;
        remaining -= seconds;
        if (!IsCounting()) listener->OnTimer(id);
    }
    bool IsCounting() const { return remaining > 0; }
    void SetTime(float seconds) { remaining = seconds; }
    float GetTime() const { return remaining; }
    void ResetTime() { remaining = initial; }

private:
    int id;
    TimerListener* listener;
    float remaining = 0, initial = 0;
};

}  // namespace Battle

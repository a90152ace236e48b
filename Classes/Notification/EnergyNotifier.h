#pragma once

// Tells the player when the energy is full again.
class EnergyNotifier {
public:
    static bool isEnabled();
    static void setEnabled(bool enabled);
    // With every change of the energy.
    static void subscribe();
    static void unsubscribe();
};

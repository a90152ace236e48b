// Which core each kind of panel gets.
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/ChangeBombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/ColorBreakBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/CrackBombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/PaintBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/RemainBurstBlockCore.h"
#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/DurableBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/HarmfulBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/JammerBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/MagnetBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/PoisonBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/TimeBombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/WormBlockCore.h"
#include "Classes/Battle/Puzzle/Fever/FeverBlockCore.h"

// clang-format off
void Block::updateAppearance() {
    // Only the panel's kind is looked at. Each case hands changeBlockCore a class, which passes
    // replaceCore a function that builds such a core for this block. There is no default: a kind
    // that isn't listed keeps its core without a sound, so a new kind needs its case here.
    switch (getBlockType()) {
        case BlockType::Normal: changeBlockCore<NormalBlockCore>(); break;

        case BlockType::Bomb: changeBlockCore<BombBlockCore>(); break;
        case BlockType::ColorBreak:
        // Both kinds share one class, so whatever differs between them must come from the block's
        // type and not from the class.
        case BlockType::RemainColorBreak: changeBlockCore<ColorBreakBlockCore>(); break;
        case BlockType::CrackBomb: changeBlockCore<CrackBombBlockCore>(); break;
        case BlockType::RemainBurst: changeBlockCore<RemainBurstBlockCore>(); break;
        // The class is named differently from the kind: look for Resonance behaviour in
        // ChangeBombBlockCore.
        case BlockType::Resonance: changeBlockCore<ChangeBombBlockCore>(); break;

        case BlockType::ColorJammer: changeBlockCore<ColorJammerBlockCore>(); break;
        case BlockType::Damage: changeBlockCore<DamageBlockCore>(); break;
        case BlockType::Durable: changeBlockCore<DurableBlockCore>(); break;
        case BlockType::FixTimeBomb: changeBlockCore<FixTimeBombBlockCore>(); break;
        case BlockType::Hacking: changeBlockCore<HackingBlockCore>(); break;
        case BlockType::Jammer: changeBlockCore<JammerBlockCore>(); break;
        case BlockType::Magnet: changeBlockCore<MagnetBlockCore>(); break;
        case BlockType::Paint:
        // Paint stands among the obstacles here, but its core is one of the bombs' and also serves
        // the remaining kind.
        case BlockType::RemainPaint: changeBlockCore<PaintBlockCore>(); break;
        case BlockType::Poison: changeBlockCore<PoisonBlockCore>(); break;
        case BlockType::TimeBomb: changeBlockCore<TimeBombBlockCore>(); break;
        case BlockType::Worm: changeBlockCore<WormBlockCore>(); break;

        case BlockType::Fever: changeBlockCore<FeverBlockCore>(); break;

        // For these, replaceCore isn't called at all, so no core is built and none is replaced. A
        // block that has no core yet gets none from this function.
        case BlockType::None:
        case BlockType::Laser:
        case BlockType::Virus: break;  // keeps the core that it has
    }
}
// clang-format on

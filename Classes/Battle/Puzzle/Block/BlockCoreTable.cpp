// Which core each kind of panel gets.
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/ChangeBombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"

// clang-format off
void Block::updateAppearance() {
    switch (getBlockType()) {
        case BlockType::Normal: changeBlockCore<NormalBlockCore>(); break;

        case BlockType::Bomb: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::ColorBreak:
        case BlockType::RemainColorBreak: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::CrackBomb: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::RemainBurst: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Resonance: changeBlockCore<ChangeBombBlockCore>(); break;

        case BlockType::ColorJammer: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Damage: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Durable: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::FixTimeBomb: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Hacking: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Jammer: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Magnet: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Paint:
        case BlockType::RemainPaint: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Poison: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::TimeBomb: changeBlockCore<NormalBlockCore>(); break;
        case BlockType::Worm: changeBlockCore<NormalBlockCore>(); break;

        case BlockType::Fever: changeBlockCore<BlockCoreBase>(); break;

        default: break;  // keeps the core that it has
    }
}
// clang-format on

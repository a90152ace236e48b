// Which core each kind of panel gets.
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/ChangeBombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"

// clang-format off
void Block::updateAppearance() {
    switch (getBlockType()) {
        case BlockType::Normal: changeBlockCore<NormalBlockCore>(); break;

        case BlockType::Bomb: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::ColorBreak:
        case BlockType::RemainColorBreak: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::CrackBomb: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::RemainBurst: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Resonance: changeBlockCore<ChangeBombBlockCore>(); break;

        case BlockType::ColorJammer: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Damage: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Durable: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::FixTimeBomb: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Hacking: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Jammer: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Magnet: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Paint:
        case BlockType::RemainPaint: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Poison: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::TimeBomb: changeBlockCore<BlockCoreBase>(); break;
        case BlockType::Worm: changeBlockCore<BlockCoreBase>(); break;

        case BlockType::Fever: changeBlockCore<BlockCoreBase>(); break;

        default: break;  // keeps the core that it has
    }
}
// clang-format on

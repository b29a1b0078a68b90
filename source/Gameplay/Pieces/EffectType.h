#pragma once
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Names.h"
#include <cstdint>

// The short effects of the board. One without a template is not shown.
enum class EffectType : uint8_t
{
    Laser, BlueTileParticles, RedTileParticles, GreenTileParticles, YellowTileParticles, PurpleTileParticles,
    OrangeTileParticles, TileParticle, PropellerParticle, BombLaunchParticle, GlowOrbBlue, EggParticle,
    DiscoDiscoLaunchParticle, Grass1TileParticles, Grass2TileParticles, Box1TileParticles, Box2TileParticles,
    PropellerEndParticle, PotionBlueParticle, PotionGreenParticle, PotionRedParticle, PotionYellowParticle,
    PotionParentParticle, StartBoosterParticle, DiscoLaunchParticle, CupboardItemParticle, SeabirdTrailParticle,
    SeabirdEndParticle, BushParticle, BlueBox1Particle, BlueBox2Particle, GreenBox1Particle, GreenBox2Particle,
    RedBox1Particle, RedBox2Particle, PurpleBox1Particle, PurpleBox2Particle, YellowBox1Particle, YellowBox2Particle,
    OwlParticle, SafeParticle, SafeDamageParticle, CupboardDestroyParticle, BombBombLaunchParticle, PigParticle,
    VaseParticle, HoneyParticle, CakeDamageParticle, CakeDestroyParticle, IceDestroyParticle, FlowerDestroyParticle,
    CurtainDestroyParticle, CurtainChildDestroyParticle, CornDestroyParticle, StoneDestroyParticle,
    StoneDamageParticle, MergeItemParticle, ShelfDestroyParticle, Lightning, SoilDamageParticle, SoilDestroyParticle,
    RockDamageParticle, RockDestroyParticle,
};
template <>
inline constexpr int EnumLimit<EffectType> = 63;
const NameTable& NamesOf(EffectType);

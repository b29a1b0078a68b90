#pragma once
#include "Engine/Data/EnumTable.h"
#include <cstdint>

namespace Core
{
// clang-format off
// The kinds of pieces; also the ids of goals. 8 and 9 are reserved. Levels and reports store the numbers.
enum class PieceId : uint8_t
{
    None, Blue, Green, Yellow, Red, Purple, Balloon, Bomb, Orange = 10, RocketHorizontal, Propeller, Owl,
    RocketVertical, Grass01, Bird, Disco, Box01, Egg, Vase01, Vase02, Pig, Box02, RocketRocket, BombBomb,
    PropellerPropeller, RocketBomb, DiscoDisco, Grass02, Cupboard, Box03, Coin, PropellerMadeByDisco, DiscoPropeller,
    DiscoBomb, DiscoRocket, PropellerBomb, PropellerRocketVertical, PropellerRocketHorizontal, Empty, BombMadeByDisco,
    Cupboard2, Toaster, PropellerInSky, PropellerBombInSky, PropellerRocketHorizontalInSky,
    PropellerRocketVerticalInSky, Honey, BombInSky, RocketVerticalInSky, RocketHorizontalInSky,
    RocketVerticalMadeByDisco, RocketHorizontalMadeByDisco, MP1, MP2, MP3, MP4, MP5, MP6, MP7, MP8, MP9, MP10, Safe,
    Bush, BlueBox1, BlueBox2, BlueBox3, GreenBox1, GreenBox2, GreenBox3, YellowBox1, YellowBox2, YellowBox3, RedBox1,
    RedBox2, RedBox3, PurpleBox1, PurpleBox2, PurpleBox3, IceParent, Ice, ColorBox, BlockTop, BlockMid, BlockBot,
    PotionParent, PotionRed, PotionGreen, PotionYellow, PotionBlue, Flower1, Flower2, Flower3, Flower4, Flower5,
    Flower6, Flower7, Flower8, Flower9, Flower10, PotionBlueParent, PotionRedParent, PotionGreenParent,
    PotionYellowParent, Cake, SpawnPoint, CurtainBlue, CurtainGreen, CurtainRed, CurtainYellow, CurtainPurple,
    CurtainChild, Flower, FlowerGrass, Candy1, Candy2, Candy3, Candy4, Candy5, Candy6, Candy7, Candy8, Candy9,
    Candy10, GrapeBox, Stone, FakeChild, FakePotionChild, CornParent, CornRed, CornBlue, CornYellow, CornGreen,
    ShelfParent, ShelfChild, MetalTube, MetalTubeChild, Soil, SoilChild, BeeNest, Bee, Dynamite, Rock, Gem, DrillRed,
    DrillBlue, DrillGreen, DrillYellow, LightBulb, Frog, CookieJar, BowTie, Chain1, Chain2, Chain3, Chain4, Cake1,
    Cake2, Cake3, Cake4, Cake5, Cake6, Cake7, Cake8, Cake9, Cake10, DrillVerticalInSky, fakeChildNoDamage, Milk1,
    Milk2, Milk3, Milk4, Milk5, Milk6, Milk7, Milk8, Milk9, Milk10, DroppingCell, PumpkinPot, Pumpkin01, Pumpkin02,
    Wheat1, Wheat2, Wheat3, Wheat4, Wheat5, Wheat6, Wheat7, Wheat8, Wheat9, Wheat10, Cheese1, Cheese2, Cheese3,
    Cheese4, Cheese5, Cheese6, Cheese7, Cheese8, Cheese9, Cheese10,
};

// What a level stores for a slot of a cell. A type stands for the kind of the same name, never of the same number.
enum class GridCellType : uint8_t
{
    None, Normal, Blue, Green, Yellow, Red, Purple, Balloon, Bomb, Null, RocketHorizontal, Propeller, Owl, test,
    test2, RocketVertical, Grass01, Bird, Disco, Box01, Egg, Vase01, Vase02, Pig, Box02, Empty, RocketRocket,
    BombBomb, PropellerPropeller, RocketBomb, DiscoDisco, Grass02, Cupboard, Box03, Coin, PropellerBomb,
    PropellerRocketVertical, PropellerRocketHorizontal, BombMadeByDisco, Cupboard2, Toaster, Honey, MP1, MP2, MP3,
    MP4, MP5, MP6, MP7, MP8, MP9, MP10, Orange, Safe, Bush, BlueBox1, BlueBox2, BlueBox3, GreenBox1, GreenBox2,
    GreenBox3, YellowBox1, YellowBox2, YellowBox3, RedBox1, RedBox2, RedBox3, PurpleBox1, PurpleBox2, PurpleBox3,
    IceParent, Ice, ColorBox, BlockTop, BlockMid, BlockBot, PotionParent, PotionRed, PotionGreen, PotionYellow,
    PotionBlue, Flower1, Flower2, Flower3, Flower4, Flower5, Flower6, Flower7, Flower8, Flower9, Flower10,
    PotionBlueParent, PotionRedParent, PotionGreenParent, PotionYellowParent, Cake, SpawnPoint, CurtainBlue,
    CurtainGreen, CurtainRed, CurtainYellow, CurtainPurple, CurtainChild, Flower, FlowerGrass, Candy1, Candy2, Candy3,
    Candy4, Candy5, Candy6, Candy7, Candy8, Candy9, Candy10, GrapeBox, Stone, CornParent, CornRed, CornBlue,
    CornYellow, CornGreen, ShelfParent, ShelfChild, MetalTube, MetalTubeChild, Soil, SoilChild, BeeNest, Bee, Rock,
    Gem, DrillRed, DrillBlue, DrillGreen, DrillYellow, LightBulb, Frog, CookieJar, BowTie, Chain1, Chain2, Chain3,
    Chain4, Cake1, Cake2, Cake3, Cake4, Cake5, Cake6, Cake7, Cake8, Cake9, Cake10, DrillVerticalInSky, Milk1, Milk2,
    Milk3, Milk4, Milk5, Milk6, Milk7, Milk8, Milk9, Milk10, DroppingCell, PumpkinPot, Pumpkin01, Pumpkin02, Wheat1,
    Wheat2, Wheat3, Wheat4, Wheat5, Wheat6, Wheat7, Wheat8, Wheat9, Wheat10, Cheese1, Cheese2, Cheese3, Cheese4,
    Cheese5, Cheese6, Cheese7, Cheese8, Cheese9, Cheese10,
};

// clang-format on

enum class PieceType : uint8_t { Normal, Booster, Target };

enum class PieceLayer : uint8_t { Background = 1, Middleground, Forground, Sky, ParentBottom, ParentMiddle, ParentTop };

// The kinds of a hit, and the mask of hits that a piece accepts.
enum class DamageType : int {
    Match = 1,
    Booster = 2,
    NearMatch = 4,
    SpecificPieceMatch = 8,
    OnlyDamagerPiece = 16,
    PowerUp = 32,
    BackStab = 64,
    None = 128,
};

enum class BoosterDamageType : int {
    Vertical = 1,
    Horizontal = 2,
    Radial = 4,
    Plus = 8,
    Cross = 16,
    CrossThreeLine = 32,
    TargetOrRandom = 64,
    WholeGrid = 128,
    Disco = 256,
    LaunchChildBoosters = 512,
    LaunchChildOnTarget = 1024,
    ForceDestroy = 2048,
};

enum class PieceMovementType : uint8_t { Normal, BackwardIfNotMoved };
enum class PieceStateChangerType : uint8_t { Activation, Damage };
enum class BoosterType : uint8_t { Rocket, Bomb, Disco, Propeller };
enum class PowerUpType : uint8_t { ExplodeCell, Column, Row, Shuffle };
enum class PieceExistenceType : uint8_t { Real = 1, Fake };
enum class GamePlayType : uint8_t { MatchThree, Merge };

template <class Flags>
    requires std::is_enum_v<Flags>
constexpr bool Has(Flags mask, Flags flags)
{
    return (int(mask) & int(flags)) == int(flags);
}
constexpr DamageType operator|(DamageType a, DamageType b) { return DamageType(int(a) | int(b)); }
constexpr BoosterDamageType operator|(BoosterDamageType a, BoosterDamageType b)
{
    return BoosterDamageType(int(a) | int(b));
}

// Every enumeration here is known by name, for assets and the log.
template <class E>
    requires std::is_enum_v<E>
const NameTable& NamesOf(E)
{
    return EnumTable<E>();
}
const NameTable& NamesOf(DamageType);
const NameTable& NamesOf(BoosterDamageType);

GridCellType ToGridCellType(PieceId id);   // of the same name, else None
PieceId ToPieceId(GridCellType type);      // of the same name, else None
PieceId ToPieceId(std::string_view name);  // a name, letter for letter, or a number; else None
inline bool EqualsTo(PieceId id, GridCellType type) { return ToGridCellType(id) == type; }
}  // namespace Core

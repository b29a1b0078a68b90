#include "Engine/Data/EnumTable.h"
#include "Gameplay/Pieces/Animation/PieceAnimationData.h"
#include "Gameplay/Pieces/Effects/EffectType.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"
#include "Gameplay/Pieces/ItemsCollection.h"

const NameTable& NamesOf(SoundType) { return EnumTable<SoundType>(); }
const NameTable& NamesOf(GameState) { return EnumTable<GameState>(); }
const NameTable& NamesOf(EffectType) { return EnumTable<EffectType>(); }
const NameTable& NamesOf(BorderType) { return EnumTable<BorderType>(); }
const NameTable& NamesOf(PieceAnimCancelBehaviour) { return EnumTable<PieceAnimCancelBehaviour>(); }
const NameTable& NamesOf(PieceAnimPlayFlow) { return EnumTable<PieceAnimPlayFlow>(); }

const NameTable& NamesOf(PieceAnimation)
{
    using enum PieceAnimation;
    static const NameTable names{{"Start", Start}, {"Idle", Idle}, {"Damage", Damage}, {"Destroy", Destroy},
        {"Launch", Launch}, {"Merge", Merge}, {"Fall", Fall}, {"Sit", Sit}, {"Hint", Hint}, {"MoveFailed", MoveFailed},
        {"MatchFailed", MatchFailed}, {"Deactive", Deactive}, {"PreLaunch", PreLaunch}, {"PostLaunch", PostLaunch},
        {"PreDestroy", PreDestroy}, {"Selected", Selected}, {"LaunchBlue", LaunchBlue}, {"LaunchGreen", LaunchGreen},
        {"LaunchYellow", LaunchYellow}, {"LaunchRed", LaunchRed}, {"LaunchPurple", LaunchPurple},
        {"LaunchNormalRandom", LaunchNormalRandom}, {"PostDestroy", PostDestroy}, {"Hit", Hit},
        {"CreatePiece", CreatePiece}, {"DamagableState", DamagableState}};
    return names;
}

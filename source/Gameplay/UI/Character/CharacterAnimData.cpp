#include "Gameplay/UI/Character/CharacterAnimData.h"

const NameTable& NamesOf(CharacterAnimation)
{
    using enum CharacterAnimation;
    static const NameTable names{{"None", None}, {"Idle", Idle}, {"OtherIdle", OtherIdle}, {"Happy", Happy},
        {"Sad", Sad}, {"Nervous", Nervous}, {"SupperHappy", SupperHappy}, {"Start", Start}, {"SadIdle", SadIdle},
        {"Cry", Cry}, {"CryIdle", CryIdle}, {"NervousIdle", NervousIdle}, {"ConsumeMove", ConsumeMove},
        {"ConsumeMoveIdle", ConsumeMoveIdle}, {"LaunchBooster", LaunchBooster},
        {"LaunchBoosterIdle", LaunchBoosterIdle}, {"BombRocket", BombRocket}, {"DiscoDisco", DiscoDisco},
        {"BuyExtraMove", BuyExtraMove}, {"SupperHappyIdle", SupperHappyIdle}, {"SupperHappyToIdle", SupperHappyToIdle},
        {"NervousToIdle", NervousToIdle}, {"Seabird", Seabird}, {"BombBomb", BombBomb}};
    return names;
}

const AnimationReferenceData* CharacterAnimData::GetAnimationReferenceData(CharacterAnimation state) const
{
    const auto row = States.find(state);
    return row == States.end() ? nullptr : &row->second;
}

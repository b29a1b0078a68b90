#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Data/Random.h"
#include "Gameplay/Pieces/ICharacterManager.h"

const NameTable& NamesOf(CharacterAnimation);

// How the character shows one state, and what comes after it.
struct AnimationReferenceData
{
    std::vector<std::string> ReferenceAssets;  // clips of its skeleton; one of them is played
    bool Loop = false;
    Vector2 DurationRange;  // the least and the most seconds until the next state
    CharacterAnimation NextState = CharacterAnimation::None;

    const std::string* GetAnimationReference(Random& random) const
    {
        return ReferenceAssets.empty() ? nullptr : &random.Pick(ReferenceAssets);
    }
    float GetDuration(Random& random) const { return random.Next(DurationRange.X, DurationRange.Y); }
    void Fields(auto& f)
    {
        f("ReferenceAssets", ReferenceAssets)("Loop", Loop)("DurationRange", DurationRange)("NextState", NextState);
    }
};

// All states of a character; an authored asset.
struct CharacterAnimData
{
    OrderedMap<CharacterAnimation, AnimationReferenceData> States;

    const AnimationReferenceData* GetAnimationReferenceData(CharacterAnimation state) const;  // none without a row
    void Fields(auto& f) { f("_animsRefDic", States); }
};

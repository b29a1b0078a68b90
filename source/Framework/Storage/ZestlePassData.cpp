#include "Framework/Storage/ZestlePassData.h"

void ZestlePassStepPrize::Fields(FieldList& f)
{
    f("Prizes", Prizes, Replace)("ShowChest", ShowChest)("ChestId", ChestId);
}
void ZestlePassStep::Fields(FieldList& f) { f("Key", Key)("NormalPrize", NormalPrize)("ZestlePrize", ZestlePrize); }
void ZestlePassDef::Fields(FieldList& f) { f("UnlockLevel", UnlockLevel)("ZestlePassSteps", ZestlePassSteps, Replace); }

void ZestlePassData::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("NormalPassStates", _normalPassStates, Replace)("ZestlePassStates", _zestlePassStates, Replace);
    f("LastZestlePassIndex", LastZestlePassIndex)("LastKey", LastKey)("ClaimedPrizes", ClaimedPrizes);
}

bool ZestlePassData::IsClaimed(const std::vector<bool>& states, int index)
{
    return !states.empty() && (index < 0 || index >= int(states.size()) || states[index]);
}

void ZestlePassData::Claim(std::vector<bool>& states, int index)
{
    if (states.size() < StepCount) states.resize(StepCount);  // prizes claimed so far stay claimed
    if (index >= 0 && index < int(states.size())) states[index] = true;
}

void ZestlePassData::Clear()
{
    _normalPassStates.assign(StepCount, false);
    _zestlePassStates.assign(StepCount, false);
    LastZestlePassIndex = 1;
    LastKey = 0;
}

void ZestlePassData::ClearForAnotherAccount()
{
    StorageObject::ClearForAnotherAccount();
    ClaimedPrizes.Clear();
}

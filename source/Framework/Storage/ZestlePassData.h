#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"

struct ZestlePassStepPrize
{
    std::vector<BankItem> Prizes;
    bool ShowChest = false;
    std::string ChestId;
    void Fields(FieldList& f);
};

struct ZestlePassStep
{
    int32_t Key = 0;  // keys needed
    ZestlePassStepPrize NormalPrize, ZestlePrize;
    void Fields(FieldList& f);
};

class ZestlePassDef : public DefinitionObject
{
public:
    int32_t UnlockLevel = 0;
    std::vector<ZestlePassStep> ZestlePassSteps;

    std::string DefinitionId() const override { return "zestle_pass_def"; }
    void Fields(FieldList& f) override;
};

// What the player has claimed of the current season's pass.
class ZestlePassData : public StorageObject
{
public:
    static constexpr int StepCount = 30;

    int32_t LastZestlePassIndex = 1;                  // the step shown last
    int32_t LastKey = 0;                              // the keys seen last
    SDictionary<std::string, int64_t> ClaimedPrizes;  // ends of teammates' passes, by user, when claimed

    // A step outside the season counts as claimed.
    bool IsNormalPrizeClaimed(int index) const { return IsClaimed(_normalPassStates, index); }
    bool IsZestlePrizeClaimed(int index) const { return IsClaimed(_zestlePassStates, index); }
    void SetNormalPrizeClaimed(int index) { Claim(_normalPassStates, index); }
    void SetZestlePrizeClaimed(int index) { Claim(_zestlePassStates, index); }
    bool IsTeammatePrizeClaimed(const std::string& userId, int64_t endTs) const
    {
        return ClaimedPrizes.Or(userId, 0) >= endTs;
    }
    void SetTeammatePrizeClaimed(const std::string& userId, int64_t endTs)
    {
        ClaimedPrizes.insert_or_assign(userId, endTs);
    }

    std::string StorageId() const override { return "zestle_pass_data"; }
    void Clear() override;  // for the next season; the record is then written to the server
    void ClearForAnotherAccount() override;
    void Fields(FieldList& f) override;

private:
    static bool IsClaimed(const std::vector<bool>& states, int index);
    static void Claim(std::vector<bool>& states, int index);
    std::vector<bool> _normalPassStates, _zestlePassStates;
};

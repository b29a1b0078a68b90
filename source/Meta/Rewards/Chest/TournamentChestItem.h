#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class GameRewardAnimations;
class GameRewardItem;

// The place of one prize above an open chest.
class TournamentChestItem : public Component
{
public:
    bool SetItem(BankItem item);  // false when the prize has no view; the place has then removed itself
    void Show(const SceneObject& from, double delay);  // the prize leaps out of the chest
    Task<> Claim();                                    // it flies to its counter

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _parentObj, _itemParent;
    std::vector<Ref<SceneObject>> _particlesObj;  // its glow, which stays behind
    Service<GameRewardAnimations> _rewardAnimations;
    BankItem _item;
    Ref<GameRewardItem> _rewardItem;
};

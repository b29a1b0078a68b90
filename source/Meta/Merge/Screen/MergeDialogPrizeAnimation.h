#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class AudioPlayer;
class GameRewardAnimations;
class WalletCounter;

// Flies a gem with an amount from the egg panel to the counter, which shows the gems when it has landed.
class MergeDialogPrizeAnimation : public Component
{
public:
    Task<> PlayGemReward(int amount);  // the wallet holds them already

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _parent, _gemStart, _gem;
    Ref<WalletCounter> _counter;
    AssetRef<AudioPlayer> _spawnSFX;
    Service<GameRewardAnimations> _rewards;
};

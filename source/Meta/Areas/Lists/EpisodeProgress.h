#pragma once

#include "Engine/Scene/Scene.h"

class AreaLogic;
class Scrivo;
class Slider;
class UserWallet;

// A bar with the share of an episode's levels that the player has won.
class EpisodeProgress : public Component
{
public:
    void Show(int episode);

    void Init(AreaLogic& areaLogic, UserWallet& wallet);
    void Fields(FieldList& f) override;

private:
    Ref<Slider> _progressSlider;
    Ref<Scrivo> _txtProgress;

    AreaLogic* _areaLogic = nullptr;
    UserWallet* _userWallet = nullptr;
};

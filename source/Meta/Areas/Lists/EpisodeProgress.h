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

    void Fields(FieldList& f) override;

private:
    Ref<Slider> _progressSlider;
    Ref<Scrivo> _txtProgress;

    Service<const AreaLogic> _areaLogic;
    Service<UserWallet> _userWallet;
};

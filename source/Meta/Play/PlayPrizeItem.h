#pragma once
#include "Engine/Scene/Component.h"
#include <string>

// One prize of the next level. Needs a RewardIcon on the same object, which draws it.
class PlayPrizeItem : public Component
{
public:
    void SetItemData(const std::string& icon, int count);
};

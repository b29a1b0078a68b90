#pragma once
#include "Engine/Scene/Component.h"
#include <string>

class AreaLogic;
class AreasCollection;
class Template;

// The row of what the next level pays, with a plus between the prizes.
class PlayPrizeBoard : public Component
{
public:
    void ShowCoins(int coins);
    void ShowCoinsAndEggs(int coins, int level);  // and the merge box, when this level unlocks a prize of the board

    void Fields(FieldList& f) override;

private:
    void AddPrizeItem(const std::string& icon, int count);

    AssetRef<Template> _prizeItem, _prizePlusObj;
    Service<const AreaLogic> _areaLogic;
    Service<const AreasCollection> _areas;
};

#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Services/Service.h"

#include <set>
#include <string>

class Assets;
class StaticVariables;
struct BankItem;

// The pictures of bank items: the variables "<id>_Icon". A service.
class PrizeIcons
{
public:
    PictureRef Of(const std::string& id);      // a wrapped gift for an id without a picture, which is logged once
    PictureRef PileOf(const BankItem& prize);  // the same, but more coins are a bigger pile

private:
    Service<const StaticVariables> _variables;
    Service<Assets> _assets;
    std::set<std::string> _reported;
};

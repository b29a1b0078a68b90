#pragma once
#include "Engine/Interface/Image.h"

class Random;
struct FeederData;

// The two guests in the game's offer. It draws the foods that they will want.
class FeederThumbnail : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override { f.FIELDS(_catFoods, _birdFoods); }

private:
    std::vector<Ref<Image>> _catFoods, _birdFoods;
    Service<FeederData> _feederData;
    Service<Random> _random;
};

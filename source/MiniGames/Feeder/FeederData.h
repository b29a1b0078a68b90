#pragma once
#include "Engine/Data/Random.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Framework/Utility/AddressableLoader.h"

// The foods, and which two are wanted. It lives in the project's scope, so that the first run plays the foods that the
// offer has shown.
struct FeederData
{
    std::vector<PictureRef> Foods;  // the first half, rounded up, are the cat's
    int CatFood = 0, BirdFood = 0;  // indexes of Foods
    AddressableLoader LostThumbCat, LostThumbBird;

    void SetNewFood(Random& random)
    {
        const int count = int(Foods.size()), half = (count + 1) / 2;
        CatFood = random.Next(0, half);
        BirdFood = random.Next(half, count);
    }
    const PictureRef& GetCatFood() const { return Foods.at(size_t(CatFood)); }
    const PictureRef& GetBirdFood() const { return Foods.at(size_t(BirdFood)); }

    void Fields(FieldList& f) { f.FIELDS(Foods, LostThumbCat, LostThumbBird); }
};

struct FeederDifficulty
{
    int DifficultyLevel = 0;  // as in the catalogue's offers
    float FoodSpeed = 300;    // canvas units a second
    float BackgroundTimescale = 1;

    void Fields(FieldList& f) { f.FIELDS(DifficultyLevel, FoodSpeed, BackgroundTimescale); }
};

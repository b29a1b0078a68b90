#include "MiniGames/Feeder/FoodSpawner.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Feeder/FoodElement.h"

void FoodSpawner::Fields(FieldList& f)
{
    f.FIELDS(_skeletonGraphic, _idle, _putFood);
    f("FoodPos", _foodPos)("PutFoodSfx", _putFoodSfx);
}

Task<> FoodSpawner::PutFood(FoodElement& food)
{
    constexpr double HiddenFor = 0.3;  // while the cook reaches under the counter
    _putFoodSfx->Play();
    SceneObject& object = food.Owner();
    object.SetPosition(_foodPos->Position());
    object.SetLocalScale(0);
    Scale(object, 1, 1, {.Curve = OutElastic, .Delay = HiddenFor});

    const Motion putting = _skeletonGraphic->Play(_putFood, false);
    _skeletonGraphic->Queue(_idle, true);
    co_await putting.Done(food.Life());
    food.StartMoving();
}

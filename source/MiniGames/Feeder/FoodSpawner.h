#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"

class AudioPlayer;
class FoodElement;
class Skeleton;

// The cook who puts the foods on the belt.
class FoodSpawner : public Component
{
public:
    Task<> PutFood(FoodElement& food);
    void Fields(FieldList& f) override;

private:
    Ref<Skeleton> _skeletonGraphic;
    Ref<SceneObject> _foodPos;  // between its paws
    std::string _idle, _putFood;
    AssetRef<AudioPlayer> _putFoodSfx;
};

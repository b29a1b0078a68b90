#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Motion.h"
#include "MiniGames/Feeder/FeedingOrder.h"

class AudioPlayer;
class Particles;
class Random;
class Skeleton;
class Slider;

// A guest who wants a certain number of one food.
class HungryCharacter : public Component
{
public:
    HungryCharacterType ID = HungryCharacterType::None;
    int Amount = 0;            // foods still wanted
    int Index = 0;             // of the wanted food
    Ref<SceneObject> FoodPos;  // where swiped foods fly to

    void Want(HungryCharacterType type, int index, int amount, PictureRef food);
    void Feed();
    void EatWrong();
    bool IsHungry() const { return Amount > 0; }
    bool IsMyFood(int index) const { return index == Index; }
    int GetIndex(int foods, Random& random) const;  // of the next food that is made for it

    void Fields(FieldList& f) override;

private:
    void FillBar();

    Ref<Skeleton> _skeleton;
    Ref<Image> _foodImage;
    Ref<Slider> _progressBar;
    Ref<Particles> _hearts;
    PictureRef _tick;
    bool _itsTrash = false;  // any food is made for it
    std::string _idle, _eat, _wrongFood, _finish;
    AssetRef<AudioPlayer> _eatSfx, _wrongFoodSfx, _finishSfx;

    Motion _filling;
};

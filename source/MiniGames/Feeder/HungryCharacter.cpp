#include "MiniGames/Feeder/HungryCharacter.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Tween.h"

void HungryCharacter::Fields(FieldList& f)
{
    f.FIELDS(_skeleton, FoodPos, _hearts, _tick);
    f("FoodImage", _foodImage)("ProgressBar", _progressBar)("ItsTrash", _itsTrash)("Idle", _idle)("Eat", _eat);
    f("WrongFood", _wrongFood)("Finish", _finish)("EatSfx", _eatSfx)("WrongFoodSfx", _wrongFoodSfx);
    f("FinishSfx", _finishSfx);
}

void HungryCharacter::Want(HungryCharacterType type, int index, int amount, PictureRef food)
{
    ID = type;
    Index = index;
    Amount = amount;
    _skeleton->Play(_idle, true);
    _foodImage->Shown = std::move(food);
    _filling.Kill();
    _progressBar->Most = float(amount);
    _progressBar->Set(0);
}

void HungryCharacter::Feed()
{
    if (!IsHungry()) return;
    --Amount;
    FillBar();
    _hearts->Play();
    _eatSfx->Play();
    _skeleton->Play(_eat, false);
    _skeleton->Queue(IsHungry() ? _idle : _finish, IsHungry());
    if (IsHungry()) return;
    if (_finishSfx) _finishSfx->Play();
    _foodImage->Shown = _tick;
    Punch(_foodImage->Owner(), Property::Scale, {0.4f, 0.4f, 0}, 0.5, 6);
}

void HungryCharacter::EatWrong()
{
    _skeleton->Play(_wrongFood, false);
    _wrongFoodSfx->Play();
}

int HungryCharacter::GetIndex(int foods, Random& random) const { return _itsTrash ? random.Next(0, foods) : Index; }

void HungryCharacter::FillBar()
{
    const float eaten = _progressBar->Most - float(Amount);
    _filling.Kill();
    _filling = Animate(*this, _progressBar->Value(), eaten, 1, [this](float value) { _progressBar->Set(value); });
}

#include "MiniGames/Feeder/FeederManager.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/MiniGameMusic.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/Feeder/FoodElement.h"
#include "MiniGames/Feeder/FoodSpawner.h"
#include "MiniGames/Feeder/HungryCharacter.h"
#include "MiniGames/Feeder/SwipeHint.h"
#include "MiniGames/Feeder/SwipeRecognizer.h"

void FeederManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_left, _right, _foodSpawner, _foodParent, _foodPrefab, TRSwipeStart, TRSwipeEnd, TREnd, _swipes,
        _tutorialSwipe, _background, _gameMusic, _logoMotionAnim, _feederDifficulties, _currentDifficulty);
}

// ---- a run begins ----

Task<> FeederManager::Open()
{
    ChooseDifficulty();
    GiveWants();
    co_await Delay(1, Life());
    _swipes->Swiped.Subscribe(Life(), [this](SwipeDirection direction) { OnSwipe(direction); });
    ClearBoard();
}

void FeederManager::Retry()
{
    MiniGameBehaviour::Retry();
    _feederData->SetNewFood(*_random);
    GiveWants();
    ClearBoard();
}

void FeederManager::ChooseDifficulty()
{
    if (const auto& offer = Collection().CurrentData; offer && offer->Game == MiniGameNames::Milkshake)
    {
        auto found = std::ranges::find(_feederDifficulties, offer->Difficulty, &FeederDifficulty::DifficultyLevel);
        if (found != _feederDifficulties.end()) _currentDifficulty = *found;
    }
    _background->SetSpeed(_currentDifficulty.BackgroundTimescale);
}

void FeederManager::GiveWants()
{
    const int birdAmount = _random->Next(4, 6), catAmount = birdAmount - _random->Next(0, 3);
    _left->Want(HungryCharacterType::Left, _feederData->BirdFood, birdAmount, _feederData->GetBirdFood());
    _right->Want(HungryCharacterType::Right, _feederData->CatFood, catAmount, _feederData->GetCatFood());
}

void FeederManager::ClearBoard()
{
    for (SceneObject* food : _foodParent->Children()) food->Destroy();
    _order = {};
    AddFood();
}

// ---- the belt ----

void FeederManager::AddFood()
{
    auto& food = _foodPrefab->Copy(Owner().In(), *_foodParent).Get<FoodElement>();
    const int index = SelectFoodToSpawn();
    food.Set(*this, index, _feederData->Foods.at(size_t(index)), _currentDifficulty.FoodSpeed);
    _foodSpawner->PutFood(food).Forget();
}

int FeederManager::SelectFoodToSpawn()
{
    const auto side = _order.Next(_random->Next(0, FeedingOrder::Draws), _left->IsHungry(), _right->IsHungry());
    return (side == _left->ID ? _left : _right)->GetIndex(int(_feederData->Foods.size()), *_random);
}

void FeederManager::SetInSwipe(FoodElement& food)
{
    _currentFood = food;
    if (!_tutorialPlayed) PlayTutorial().Forget();
}

void FeederManager::SetOutOfSwipe(FoodElement& food)
{
    AddFood();
    if (_currentFood.Get() == &food) _currentFood = {};
}

HungryCharacterType FeederManager::WhoWantsCurrentFood() const
{
    if (!_currentFood) return HungryCharacterType::None;
    return _left->IsMyFood(_currentFood->Index) ? _left->ID : _right->ID;
}

// ---- the hint ----

Task<> FeederManager::PlayTutorial()
{
    co_await Delay(0.6, Life());
    // Who has begun needs no hint, and the question whether to leave would lie over it.
    co_await WaitWhile([this] { return _swipes->IsSwiping() || _frame->IsAsking(); }, Life());
    if (_currentVisit->IsLeaving() || !_currentFood || std::exchange(_tutorialPlayed, true)) co_return;
    _untilSwiped.emplace(*_loop, _currentVisit->Leaving());
    _tutorialSwipe->Show(WhoWantsCurrentFood(), [this] { EndTutorial(); });
}

void FeederManager::EndTutorial() { _untilSwiped.reset(); }

// ---- a swipe ----

void FeederManager::OnSwipe(SwipeDirection direction)
{
    using enum SwipeDirection;
    if (!_currentFood || direction == Up || direction == Down) return;
    const bool toBird = direction == Left || direction == UpLeft || direction == DownLeft;
    _lostThumb = toBird ? _feederData->LostThumbBird : _feederData->LostThumbCat;
    _tutorialPlayed = true;
    Serve(*std::exchange(_currentFood, {}), toBird ? *_left : *_right).Forget();
}

Task<> FeederManager::Serve(FoodElement& food, HungryCharacter& character)
{
    co_await food.SwipeToCharacter(*character.FoodPos);
    food.Vanish();
    if (!character.IsMyFood(food.Index)) co_return co_await Lose(character);

    character.Feed();
    if (_left->IsHungry() || _right->IsHungry()) AddFood();
    else co_await Win();
}

Task<> FeederManager::Lose(HungryCharacter& character)
{
    character.EatWrong();
    co_await Delay(1, Life());
    co_await PlayLost();
}

Task<> FeederManager::Win()
{
    EarnPrize();
    _gameMusic->Stop();
    SceneObject& logo = *_logoMotionAnim.InstantiateAsset(Owner().In(), Owner());
    co_await logo.Get<Timeline>().Play().Done(Life());
    Fade(logo.Get<Group>(), 0, 0.25).OnEnd([&logo] { logo.Destroy(); });  // while the prize comes
    _gameMusic->Play();
    co_await PlayWin();
}

#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Feeder/FeederData.h"
#include "MiniGames/Feeder/FeedingOrder.h"

class FoodElement;
class FoodSpawner;
class HungryCharacter;
class MiniGameFrame;
class MiniGameMusic;
class Skeleton;
class SwipeHint;
class SwipeRecognizer;
enum class SwipeDirection : uint8_t;

// A sorting game: foods ride down a belt, and the player swipes each to the guest who wants it, the bird on the left or
// the cat on the right. Two full guests win it; one wrong food loses it.
class FeederManager : public MiniGameBehaviour
{
public:
    Ref<SceneObject> TRSwipeStart, TRSwipeEnd, TREnd;  // where a food enters the zone, leaves it, and is removed

    void SetInSwipe(FoodElement& food);
    void SetOutOfSwipe(FoodElement& food);
    HungryCharacterType WhoWantsCurrentFood() const;  // None while the zone is empty

    AddressableLoader GetThumbnail() const override { return _lostThumb; }
    void Retry() override;

    void Started() override { Open().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Open();
    void ChooseDifficulty();
    void GiveWants();
    void ClearBoard();
    void AddFood();
    int SelectFoodToSpawn();

    Task<> PlayTutorial();
    void EndTutorial();

    void OnSwipe(SwipeDirection direction);
    Task<> Serve(FoodElement& food, HungryCharacter& character);
    Task<> Lose(HungryCharacter& character);
    Task<> Win();

    Ref<HungryCharacter> _left, _right;
    Ref<FoodSpawner> _foodSpawner;
    Ref<SceneObject> _foodParent;
    AssetRef<Template> _foodPrefab;
    Ref<SwipeRecognizer> _swipes;
    Ref<SwipeHint> _tutorialSwipe;
    Ref<Skeleton> _background;
    Ref<MiniGameMusic> _gameMusic;
    AddressableLoader _logoMotionAnim;
    std::vector<FeederDifficulty> _feederDifficulties;
    FeederDifficulty _currentDifficulty;  // the template's, unless the level's offer names one

    Service<FeederData> _feederData;
    Service<Random> _random;
    Service<FrameLoop> _loop;
    Service<const MiniGameVisit> _currentVisit;
    Service<const MiniGameFrame> _frame;

    FeedingOrder _order;
    Ref<FoodElement> _currentFood;  // in the zone; there is none once a run is decided
    AddressableLoader _lostThumb;
    std::optional<Pause> _untilSwiped;
    bool _tutorialPlayed = false;
};

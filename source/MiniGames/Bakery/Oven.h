#pragma once
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Motion.h"

class AudioPlayer;
class BakeryManager;
class Skeleton;

enum class OvenState : uint8_t { Idle, Cooking, Ready, Burned, Fire };

// Bakes one dough. A bread that is not tapped out in time burns, and then sets the oven on fire for the rest of the
// run.
class Oven : public Component, public IPointerClick
{
public:
    OvenState State() const { return _state; }
    bool AddDough();         // refused unless it is idle
    void OnRetry();          // empty and idle
    void CancelAnimation();  // its timer stands still
    Vector3 Mouth() const { return _mouth->Position(); }
    Image& Timer() const { return *_slider; }

    void PointerClick(PointerEvent& event) override;
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ChangeToCooked();
    void ChangeToBurned();
    void ChangeToBurning();
    void SetState(OvenState state, const std::string& clip);
    void StartTimer(Colour colour, double seconds, void (Oven::*next)());

    Ref<BakeryManager> _manager;
    Ref<Skeleton> _sg;
    Ref<Image> _slider;
    Ref<SceneObject> _mouth;  // where its bread is seen
    std::string _idle, _filled, _cooking, _done, _destroyed, _burning;
    double _cookingTime = 5, _readyTime = 3, _burnedTime = 2;  // seconds
    AssetRef<AudioPlayer> _cookingSound, _doneSound, _burnedSound, _fireSound;

    OvenState _state = OvenState::Idle;
    Motion _timer;
};

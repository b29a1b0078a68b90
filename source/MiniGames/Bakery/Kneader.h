#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"
#include "MiniGames/Bakery/BreadPlace.h"

class AudioPlayer;
class BakeryManager;
class Skeleton;

enum class KneaderState : uint8_t { Ready, Working };

// Makes one dough for each tap, as long as its board is free.
class Kneader : public Component, public IPointerClick
{
public:
    void OnClicked();
    void Stop();  // the dough in the making is lost
    BreadPlace& DoughPlace() const { return *_doughPlace; }

    void PointerClick(PointerEvent&) override { OnClicked(); }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Knead();
    void OnComplete();

    Ref<BakeryManager> _manager;
    Ref<Skeleton> _sg;
    Ref<SceneObject> _bowl;
    Ref<BreadPlace> _doughPlace;
    std::string _idle, _clicked, _workingStart, _workingIdle, _workingEnd;
    AssetRef<AudioPlayer> _sound;

    KneaderState _state = KneaderState::Ready;
    CancelSource _work;
};

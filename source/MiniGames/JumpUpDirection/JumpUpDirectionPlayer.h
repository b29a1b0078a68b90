#pragma once
#include "Engine/Interface/Button.h"
#include "MiniGames/JumpUpDirection/TowerRow.h"

class AudioPlayer;
class Body;
class JumpUpDirectionManager;
class Particles;
class Sprite;
struct Contact;

// The rabbit. Its place is that of its feet. Disabled, it neither hops nor falls.
class JumpUpDirectionPlayer : public Component
{
public:
    int CurrentPlace() const { return _currentPlace; }  // its column
    bool IsMoving() const { return _hop.IsRunning(); }
    Bounds Extent() const;

    void Btn_Left() { Hop(-1); }
    void Btn_Right() { Hop(1); }
    void ResetIt();

    void SetManager(JumpUpDirectionManager& manager);
    void Created() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    void Hop(int side);
    void OnEntered(const Contact& contact);
    void SetDazed(bool isDazed);
    void Stretch(Vector2 by);

    float _yOffset = 1;
    double _duration = 0.25;  // seconds
    Ease _ease = Linear;
    AssetRef<AudioPlayer> _hopSound, _trapSound;
    Ref<Button> _btnLeft, _btnRight;
    Ref<Sprite> _renderer;
    Ref<Particles> _dust, _sparks;

    Ref<JumpUpDirectionManager> _manager;
    Ref<Body> _rigidbody;
    Vector3 _startPos;
    Motion _hop, _stretch;
    int _currentPlace = TowerRow::StartColumn;
    bool _isDazed = false;  // by a trap: it cannot hop until it has landed
};

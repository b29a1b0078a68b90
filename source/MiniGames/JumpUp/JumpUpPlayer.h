#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Interface/Button.h"

class AudioPlayer;
class Body;
class JumpUpManager;
class Particles;
class Sprite;
struct Contact;

// The cat. Its place is that of its feet, and it passes every row from below.
class JumpUpPlayer : public Component
{
public:
    bool Grounded = true;  // it may jump

    void Btn_Jump() { Leap(_jumpForce, 1); }
    void Btn_DoubleJump() { Leap(_doubleJumpForce, 2); }
    void GoToStart();
    void ShowDead() { ShowPose(_deadSprite, {0.3f, -0.3f}); }

    void SetManager(JumpUpManager& manager);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Leap(int force, int rows);
    void OnEntered(const Contact& contact);
    void OnLeft(const Contact& contact);
    void Land();
    void ShowPose(const PictureRef& pose, Vector2 stretch);

    int _jumpForce = 0, _doubleJumpForce = 0;
    PictureRef _restingSprite, _jumpingSprite, _deadSprite;
    AssetRef<AudioPlayer> _jumpSound, _doubleJumpSound, _landSound, _deadSound;
    Ref<Button> _btnJump, _btnDoubleJump;
    Ref<Sprite> _renderer;
    Ref<Particles> _dust;

    Ref<JumpUpManager> _manager;
    Ref<Body> _rigidbody;
    Vector3 _startPos;
    Motion _stretch;
    bool _exited = false;        // it has come out of a trap since it last landed
    bool _exitedGround = false;  // it has come through the bottom of a platform since then
};

#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class Button;
class ObjectPooler;

// Tries out a throw: at a button, one object jumps as the template says. Where it lands it flies into pieces, and the
// next one lies ready.
class FruitKnifeManager : public Component
{
public:
    void MoveIt();  // ignored until the last throw has landed

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void FlyApart();

    Ref<Button> _btnThrow;
    Ref<SceneObject> _thrown;
    Vector3 _end;      // inside its parent
    float _power = 1;  // the height of a jump
    double _seconds = 1;
    int _numJumps = 1;
    bool _snap = false;  // to whole units
    Ref<ObjectPooler> _pieces;
    std::vector<Vector3> _pieceEnds;  // where they land, from there

    Vector3 _start;
    Motion _throw;
};

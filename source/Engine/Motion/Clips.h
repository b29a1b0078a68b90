#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Course.h"
#include "Engine/Motion/TimelineClip.h"

class Template;

// Changes one property of its target along a tween that follows the timeline's position.
class TweenClip : public TimelineClip
{
public:
    Ease Curve = OutQuad;
    int Loops = 1;             // they share its length; below 0: endless
    double FixedDuration = 0;  // seconds of one loop, of endless ones
    LoopKind Loop = LoopKind::Restart;
    Axes Only = Axes::All;
    bool Relative = false, From = false;
    bool Whole = false;             // whole units only
    bool InWorld = false;           // its places and turns are those of the world, not those under the parent
    bool Restores = false;          // puts the value back when the timeline stops
    bool RestoresWhenLeft = false;  // and when the clip is over

    void Fields(FieldList& f) override;

protected:
    explicit TweenClip(Property changed) : _changed(changed) {}
    virtual Motion Make(SceneObject& target, double seconds, MotionOptions options);
    virtual SceneProperty::Parts End() const { return {}; }  // what the usual tween leads to
    Property Changed() const;                                // of the world when it moves there

    Property _changed;

private:
    void Begin() override
    {
        _tween = {};
        _hasBegun = false;
    }
    void Show(SceneObject* target, double place) override;
    void Leave() override
    {
        if (RestoresWhenLeft) PutBack();
    }
    void Stop() override
    {
        if (Restores) PutBack();
    }
    void Remember(SceneObject& target) override { _made = SceneProperty(target, _changed).Get(); }
    void Restore(SceneObject& target) override { SceneProperty(target, _changed).Set(_made); }
    void PutBack();

    Motion _tween;
    SceneProperty::Parts _before{}, _made{};  // when the tween began, and when the object was made
    bool _hasBegun = false;
};

class MoveClip : public TweenClip
{
public:
    MoveClip() : TweenClip(Property::LocalPosition) {}
    Vector3 To;
    Ref<SceneObject> Towards;  // instead: this object's position when the clip begins
    double Speed = 0;          // units a second; 0: the move lasts the whole clip
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
    SceneProperty::Parts End() const override;
};

class ScaleClip : public TweenClip
{
public:
    ScaleClip() : TweenClip(Property::Scale) {}
    Vector3 To{1, 1, 1};
    void Fields(FieldList& f) override;

protected:
    SceneProperty::Parts End() const override { return {To.X, To.Y, To.Z}; }
};

class RotateClip : public TweenClip
{
public:
    RotateClip() : TweenClip(Property::LocalRotation) {}
    float To = 0;           // degrees
    Ref<SceneObject> Like;  // instead: this object's rotation when the clip begins
    bool Turns = false;     // all the way, not the shorter way round
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
    SceneProperty::Parts End() const override;
};

class SlideClip : public TweenClip  // a rectangle, from its anchors
{
public:
    SlideClip() : SlideClip(Property::Slide) {}
    Vector2 To;
    void Fields(FieldList& f) override;

protected:
    explicit SlideClip(Property changed) : TweenClip(changed) {}
    SceneProperty::Parts End() const override { return {To.X, To.Y}; }
};

class TintClip : public TweenClip
{
public:
    TintClip() : TintClip(Property::Tint) {}
    Colour To;
    void Fields(FieldList& f) override;

protected:
    explicit TintClip(Property changed) : TweenClip(changed) {}
    SceneProperty::Parts End() const override { return {To.R, To.G, To.B, To.A}; }
};

class GlowClip : public TintClip
{
public:
    GlowClip() : TintClip(Property::Glow) {}
};

class ShadowTintClip : public TintClip
{
public:
    ShadowTintClip() : TintClip(Property::ShadowTint) {}
};

class ShadowSlideClip : public SlideClip  // to that distance from what casts it
{
public:
    ShadowSlideClip() : SlideClip(Property::ShadowDistance) {}
};

class FadeClip : public TweenClip  // a group, else a renderer
{
public:
    FadeClip() : FadeClip(Property::Fade) {}
    float To = 0;
    void Fields(FieldList& f) override;

protected:
    explicit FadeClip(Property changed) : TweenClip(changed) {}
    SceneProperty::Parts End() const override { return {To}; }
};

class FillClip : public FadeClip
{
public:
    FillClip() : FadeClip(Property::Fill) {}
};

class FollowClip : public TweenClip
{
public:
    FollowClip() : TweenClip(Property::LocalPosition) {}
    std::vector<Vector3> Points;
    std::vector<Ref<SceneObject>> Through;  // instead: these objects' positions when the clip begins
    PathType Path = PathType::CatmullRom;
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
};

class JumpClip : public TweenClip
{
public:
    JumpClip() : TweenClip(Property::LocalPosition) {}
    Vector3 To;
    float Height = 1;
    int Jumps = 1;
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
};

class PunchClip : public TweenClip
{
public:
    PunchClip() : TweenClip(Property::LocalPosition) {}
    Vector3 By;
    Ref<SceneObject> Towards;  // instead: the way to this one
    int Swings = 10;           // a second
    float Elasticity = 1;
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
};

class ShakeClip : public TweenClip
{
public:
    ShakeClip() : TweenClip(Property::LocalRotation) {}
    Vector3 Strength;
    int Swings = 10;        // a second
    float Randomness = 90;  // degrees
    bool FadesOut = true;
    void Fields(FieldList& f) override;

protected:
    Motion Make(SceneObject& target, double seconds, MotionOptions options) override;
};

// ---- what happens at once ----

class ActiveClip : public TimelineClip  // shows or hides its target
{
public:
    bool Active = true;
    bool OnlyMeanwhile = false;  // the other way when the clip is over
    void Fields(FieldList& f) override;

private:
    void Begin() override { _before.reset(); }
    void Show(SceneObject* target, double place) override;
    void Leave() override;
    void Remember(SceneObject& target) override { _made = target.IsActiveSelf(); }
    void Restore(SceneObject& target) override { target.SetActive(_made); }
    std::optional<bool> _before;
    bool _made = true;
};

class PictureClip : public TimelineClip  // shows one picture after another, on an image or a sprite
{
public:
    std::vector<PictureRef> Pictures;
    bool Restores = false;          // puts back what was shown before, when the timeline stops
    bool RestoresWhenLeft = false;  // and when the clip is over
    void Fields(FieldList& f) override;

private:
    void Begin() override { _before.reset(); }
    void Show(SceneObject* target, double place) override;
    void Leave() override
    {
        if (RestoresWhenLeft) PutBack();
    }
    void Stop() override
    {
        if (Restores) PutBack();
    }
    void Remember(SceneObject& target) override;
    void Restore(SceneObject& target) override;
    void PutBack();
    std::optional<PictureRef> _before;
    PictureRef _made;
};

class ActionClip : public TimelineClip  // calls a method of a component, once for each time it is entered
{
public:
    std::string Action;  // its name in the component's list
    Json Value;
    void Fields(FieldList& f) override;

private:
    bool IsEvent() const override { return true; }
    void Show(SceneObject* target, double place) override;
    void Leave() override { _isDone = false; }
    void Remember(SceneObject& target) override;  // finds a wrong name early
    bool _isDone = false;
};

class LayerClip : public TimelineClip  // lifts a renderer, until the timeline stops
{
public:
    std::string Layer = "Sky";
    int Order = 3;
    bool Restores = true;
    void Fields(FieldList& f) override;

private:
    void Begin() override { _lifted = {}; }
    void Show(SceneObject* target, double place) override;
    void Stop() override;
    void Remember(SceneObject& target) override;
    void Restore(SceneObject& target) override;
    Ref<Renderer> _lifted;
    std::string _layer, _madeLayer;
    int _order = 0, _madeOrder = 0;
};

class SkeletonClip : public TimelineClip  // shows a clip of its figure at the timeline's own pace
{
public:
    std::string Clip;
    bool Loops = false;
    void Fields(FieldList& f) override;

private:
    void Show(SceneObject* target, double place) override;
    void Remember(SceneObject& target) override;
    void Restore(SceneObject& target) override;
    std::string _made;
};

class NewObjectClip : public TimelineClip  // copies a template under its target, or beside it
{
public:
    AssetRef<Template> From;
    bool Beside = false;  // the new object is put at the target's place, and outlives it
    void Fields(FieldList& f) override;

private:
    bool IsEvent() const override { return true; }
    void Begin() override { _isDone = false; }
    void Show(SceneObject* target, double place) override;
    bool _isDone = false;
};

// Timelines, all their clips, and skeletons.
void AddMotionComponents(ComponentTypes& types);

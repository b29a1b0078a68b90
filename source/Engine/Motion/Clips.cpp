#include "Engine/Motion/Clips.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Template.h"

void AddMotionComponents(ComponentTypes& types)
{
    types.Add<Timeline>();
    types.Add<MoveClip>();
    types.Add<ScaleClip>();
    types.Add<RotateClip>();
    types.Add<SlideClip>();
    types.Add<TintClip>();
    types.Add<GlowClip>();
    types.Add<ShadowTintClip>();
    types.Add<ShadowSlideClip>();
    types.Add<FadeClip>();
    types.Add<FillClip>();
    types.Add<FollowClip>();
    types.Add<JumpClip>();
    types.Add<PunchClip>();
    types.Add<ShakeClip>();
    types.Add<ActiveClip>();
    types.Add<PictureClip>();
    types.Add<ActionClip>();
    types.Add<LayerClip>();
    types.Add<SkeletonClip>();
    types.Add<NewObjectClip>();
    types.Add<Skeleton>();
}

// ---- tweens ----

void TweenClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Curve, Loops, FixedDuration, Loop, Only, Relative, From, Whole, InWorld, Restores, RestoresWhenLeft);
}

Motion TweenClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    return TweenProperty(target, Changed(), End(), seconds, std::move(options));
}

Property TweenClip::Changed() const
{
    if (InWorld && _changed == Property::LocalPosition) return Property::Position;
    return InWorld && _changed == Property::LocalRotation ? Property::Rotation : _changed;
}

void TweenClip::Show(SceneObject* target, double place)
{
    if (!target) return;
    if (!std::exchange(_hasBegun, true))
    {
        double seconds = Loops < 0 ? FixedDuration : Length / std::max(Loops, 1);
        if (Loops < 0 && FixedDuration <= 0)
        {
            Log::Error("FixedDuration Cant be zero when loop count is infinite");
            seconds = Length;
        }
        _before = SceneProperty(*target, Changed()).Get();
        MotionOptions options{.Curve = Curve, .Loops = Loops, .Loop = Loop, .Only = Only};
        options.Relative = Relative;
        options.From = From;
        options.Whole = Whole;
        options.ByHand = true;
        _tween = Make(*target, seconds, options);
    }
    _tween.SetPlace(place);
}

void TweenClip::PutBack()
{
    if (!std::exchange(_hasBegun, false)) return;
    _tween = {};
    if (SceneObject* target = Bound()) SceneProperty(*target, Changed()).Set(_before);
}

static SceneProperty::Parts Place(const Vector3& to, const Ref<SceneObject>& towards, bool inWorld)
{
    Vector3 place = !towards ? to : inWorld ? towards->Position() : towards->LocalPosition();
    return {place.X, place.Y, place.Z};
}

void MoveClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To, Towards, Speed);
}

Motion MoveClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    options.BySpeed = Speed > 0;
    return TweenClip::Make(target, Speed > 0 ? Speed : seconds, std::move(options));
}

SceneProperty::Parts MoveClip::End() const { return Place(To, Towards, InWorld); }

void ScaleClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To);
}

void RotateClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To, Like, Turns);
}

Motion RotateClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    options.Turns = Turns;
    return TweenClip::Make(target, seconds, std::move(options));
}

SceneProperty::Parts RotateClip::End() const
{
    return {0, 0, !Like ? To : InWorld ? Like->Rotation() : Like->LocalRotation()};
}

void SlideClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To);
}

void TintClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To);
}

void FadeClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To);
}

const NameTable& NamesOf(PathType) { return EnumTable<PathType>(); }

void FollowClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(Points, Through);
    f("PathType", Path);
}

Motion FollowClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    std::vector<Vector3> points = Points;
    if (!Through.empty()) points.clear();
    for (auto& place : Through) points.push_back(InWorld ? place->Position() : place->LocalPosition());
    return FollowPath(target, Changed(), Path, std::move(points), seconds, options);
}

void JumpClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(To, Height, Jumps);
}

Motion JumpClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    return (InWorld ? Jump : LocalJump)(target, To, Height, Jumps, seconds, std::move(options));
}

void PunchClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(By, Towards, Swings, Elasticity);
    f("What", _changed);
}

Motion PunchClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    Vector3 by = Towards ? Towards->Position() - target.Position() : By;
    return Punch(target, Changed(), by, seconds, Swings, Elasticity, std::move(options));
}

void ShakeClip::Fields(FieldList& f)
{
    TweenClip::Fields(f);
    f.FIELDS(Strength, Swings, Randomness, FadesOut);
    f("What", _changed);
}

Motion ShakeClip::Make(SceneObject& target, double seconds, MotionOptions options)
{
    return Shake(target, Changed(), Strength, seconds, Swings, Randomness, FadesOut, std::move(options));
}

// ---- what happens at once ----

void ActiveClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Active, OnlyMeanwhile);
}

void ActiveClip::Show(SceneObject* target, double place)
{
    if (!target) return;
    if (!_before) _before = target->IsActiveSelf();
    target->SetActive(IsBackwards() && place <= 0 ? *_before : Active);
}

void ActiveClip::Leave()
{
    if (SceneObject* target = OnlyMeanwhile ? Bound() : nullptr) target->SetActive(!Active);
}

void PictureClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Pictures, Restores, RestoresWhenLeft);
}

static PictureRef& PictureShownBy(SceneObject& target)
{
    auto* image = target.Find<IShowsPicture>();
    return image ? image->ShownPicture() : target.Get<Sprite>().Shown;
}

void PictureClip::Show(SceneObject* target, double place)
{
    if (!target || Pictures.empty()) return;
    size_t count = Pictures.size(), now = Length > 0 ? size_t(place / Length * double(count)) : count;
    PictureRef& shown = PictureShownBy(*target);
    if (!_before) _before = shown;
    shown = Pictures[std::min(now, count - 1)];
}

void PictureClip::PutBack()
{
    const std::optional<PictureRef> before = std::exchange(_before, {});
    if (SceneObject* target = before ? Bound() : nullptr) PictureShownBy(*target) = *before;
}

void PictureClip::Remember(SceneObject& target) { _made = PictureShownBy(target); }
void PictureClip::Restore(SceneObject& target) { PictureShownBy(target) = _made; }

void ActionClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Action, Value);
}

static ActionList::Action FindAction(SceneObject& target, const std::string& name)
{
    for (Component* component : target.All<Component>())
    {
        ActionList actions(*component, name);
        component->Actions(actions);
        if (actions.Found) return actions.Found;
    }
    throw std::runtime_error(target.Name + " has no action " + name);
}

void ActionClip::Remember(SceneObject& target) { FindAction(target, Action); }

void ActionClip::Show(SceneObject* target, double)
{
    if (!target || std::exchange(_isDone, true)) return;
    FindAction(*target, Action)(Value);
}

void LayerClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Layer, Order, Restores);
}

void LayerClip::Show(SceneObject* target, double)
{
    Renderer* renderer = target && !_lifted ? target->Find<Renderer>() : nullptr;
    if (!renderer) return;
    _lifted = renderer;
    _layer = std::exchange(renderer->Layer, Layer);
    _order = std::exchange(renderer->Order, Order);
}

void LayerClip::Stop()
{
    if (Renderer* renderer = Restores ? _lifted.Get() : nullptr)
    {
        renderer->Layer = _layer;
        renderer->Order = _order;
    }
    _lifted = {};
}

void LayerClip::Remember(SceneObject& target)
{
    if (auto* renderer = target.Find<Renderer>()) _madeLayer = renderer->Layer, _madeOrder = renderer->Order;
}

void LayerClip::Restore(SceneObject& target)
{
    if (auto* renderer = target.Find<Renderer>()) renderer->Layer = _madeLayer, renderer->Order = _madeOrder;
}

void SkeletonClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Clip, Loops);
}

void SkeletonClip::Show(SceneObject* target, double place)
{
    if (!target) return;
    auto& skeleton = target->Get<Skeleton>();
    double length = skeleton.ClipLength(Clip);
    skeleton.ShowPoseAt(Clip, Loops && length > 0 ? std::fmod(place, length) : std::min(place, length));
}

void SkeletonClip::Remember(SceneObject& target) { _made = target.Get<Skeleton>().Current(); }

void SkeletonClip::Restore(SceneObject& target)
{
    auto& skeleton = target.Get<Skeleton>();
    skeleton.Reset();
    skeleton.SetEnabled(true);
    if (!_made.empty()) skeleton.Play(_made, true);
}

void NewObjectClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(From, Beside);
}

void NewObjectClip::Show(SceneObject* target, double)
{
    if (!target || std::exchange(_isDone, true)) return;
    SceneObject& parent = Beside ? Need(target->Parent(), "the parent of " + target->Name) : *target;
    SceneObject& made = Need(From, "the template").Copy(target->In(), parent);
    if (Beside) made.SetPosition(target->Position());
}

#include "Common/Menu/Widgets/Bump.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/FrameLoop.h"

#include <numbers>

static constexpr float BumpSeconds = 0.24f, BumpSwelling = 0.16f;

void Bump::Play(SceneObject& object)
{
    Bump* bump = object.Find<Bump>();
    if (!bump) bump = &object.Add<Bump>();
    // A bump that is already shrinking grows again from its current size.
    if (bump->_time > BumpSeconds / 2) bump->_time = std::max(0.0f, BumpSeconds - bump->_time);
    bump->SetEnabled(true);
}

void Bump::Update()
{
    _time += float(Owner().Loop().Delta());
    if (_time >= BumpSeconds) SetEnabled(false);
    else Show(BumpSwelling * std::sin(_time / BumpSeconds * std::numbers::pi_v<float>));
}

void Bump::OnDisabled()
{
    _time = 0;
    Show(0);
}

void Bump::Show(float swelling)
{
    const float change = swelling - std::exchange(_swelling, swelling);
    Owner().SetLocalScale(Owner().LocalScale() + Vector3{change, change, 0});
}

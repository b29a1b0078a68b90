#include "Gameplay/Visual/Obstacles/Health/CornHealth.h"
#include "Gameplay/Pieces/PieceView.h"

static constexpr const char* KernelSlot = "blal";

void CornHealth::Created()
{
    ChangableOnHealth::Created();
    auto& view = Owner().Get<PieceView>();
    view.Spawned.Subscribe(Life(), [this](const PieceSpawned&) { PlayIdleAnim(); });
    view.BackToPool.Subscribe(Life(), [this](const PieceReturned&) { _health = 0; });
}

void CornHealth::Fields(FieldList& f)
{
    f.FIELDS(_cornsSkeleton, _colors, _attachmentName, _idleAnim, _damageAnim, _destroyedAnim, _damageAnimTime);
}

void CornHealth::Actions(ActionList& a) { a("PopCob", &CornHealth::PopCob); }

// The pool has reset the slots of the figures.
void CornHealth::PlayIdleAnim()
{
    for (size_t i = 0; i < _cornsSkeleton.size(); ++i)
    {
        Skeleton::Slot& kernels = _cornsSkeleton[i]->At(KernelSlot);
        kernels.Attachment = _attachmentName;
        if (i < _colors.size()) kernels.Tint = _colors[i];
        _cornsSkeleton[i]->Play(_idleAnim, false);
    }
}

// A new piece is told its health too, and must not pop for that.
void CornHealth::OnHealthChange(int health)
{
    if (health < std::exchange(_health, health)) PopCob(0);
}

Task<> CornHealth::PlayDestroyAnim(int cob)
{
    if (size_t(cob) >= _cornsSkeleton.size()) co_return;
    _cornsSkeleton[size_t(cob)]->Play(_damageAnim, false);
    co_await Delay(_damageAnimTime, Owner().Use());
    _cornsSkeleton[size_t(cob)]->Play(_destroyedAnim, false);
}

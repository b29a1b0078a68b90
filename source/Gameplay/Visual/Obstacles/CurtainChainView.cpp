#include "Gameplay/Visual/Obstacles/CurtainChainView.h"
#include "Board/Level/LevelData.h"

void CurtainChainView::Created()
{
    _pieceView = Owner().Get<PieceView>();
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { SetChainView().Forget(); });
}

void CurtainChainView::Fields(FieldList& f)
{
    f.FIELDS(_chainSkeleton, _chainTrans, _sign, _color, _chainAnims, _chainDestroyAnims, _xOffsetPerCol, _hitAnimTime);
}

const Core::NewPieceChildData* CurtainChainView::FindCurtainData() const
{
    if (!_levelData) return nullptr;
    const auto link = std::ranges::find_if(_levelData->NewChildData, [this](const Core::NewPieceChildData& one) {
        return one.ParentIndex == _pieceView->Coord() && one.ParentId == _pieceView->Id();
    });
    return link == _levelData->NewChildData.end() ? nullptr : &*link;
}

// A view learns its cell after it has been spawned.
Task<> CurtainChainView::SetChainView()
{
    co_await At(Moment::Late, Owner().Use());
    if (_counters) _counters->AddCounter(*_sign);
    const Core::NewPieceChildData* link = FindCurtainData();
    if (!link || _chainAnims.empty()) co_return;

    const Vector2Int size = link->ChildrenCoord.End - link->ChildrenCoord.Start + Vector2Int{1, 1};
    const float halfCell = _xOffsetPerCol / 2;
    _chainTrans->SetLocalPosition({float(size.X) * halfCell, 0, 0});
    _sign->SetLocalPosition({float(size.X) * halfCell, -float(size.Y) * halfCell, 0});
    _animIndex = std::min(size_t(std::max(size.Y / 2 - 1, 0)), _chainAnims.size() - 1);
    PlayHit(true);
    for (const char* slot : {"color", "color2"}) SetSlotColor(slot);
}

void CurtainChainView::PlayHit(bool force)
{
    const double now = Owner().Loop().Time();
    if (_destroyed || (!force && now - _lastPlayTime < _hitAnimTime)) return;
    _lastPlayTime = now;
    _chainSkeleton->Play(_chainAnims.at(_animIndex), false);
}

void CurtainChainView::PlayDestroy()
{
    constexpr double FallTime = 2.5;  // seconds
    if (std::exchange(_destroyed, true)) return;
    _chainTrans->SetParent(*Owner().Parent(), true);
    _chainSkeleton->Play(_chainDestroyAnims.at(_animIndex), false);
    for (const char* slot : {"fx2", "fx3", "fx4"}) SetSlotColor(slot);
    _chainTrans->Destroy(FallTime);
}

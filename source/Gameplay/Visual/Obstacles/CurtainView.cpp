#include "Gameplay/Visual/Obstacles/CurtainView.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

const NameTable& NamesOf(CurtainPart)
{
    using enum CurtainPart;
    static const NameTable names{{"TopLeftCorner", TopLeftCorner}, {"TopCorner", TopCorner},
        {"TopRightCorner", TopRightCorner}, {"LeftCorner", LeftCorner}, {"DownLeftCorner", DownLeftCorner},
        {"DownCorner", DownCorner}, {"RightCorner", RightCorner}, {"DownRightCorner", DownRightCorner}, {"Fill", Fill}};
    return names;
}

void CurtainView::Created()
{
    _pieceView = Owner().Get<PieceView>();
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { ExecuteViewTask().Forget(); });
    _pieceView->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { DestroyLastPart(); });
}

void CurtainView::Fields(FieldList& f) { f.FIELDS(_parent, _curtainPartDic, _cloths, _hanging, _cellSize); }

// The board links the cells to their curtain after it has made them.
Task<> CurtainView::ExecuteViewTask()
{
    const CancelToken use = Owner().Use();
    co_await At(Moment::Late, use);
    co_await WaitWhile([this] { return !_pieceView->Root; }, use);
    SetCurtainParts();
    Hang();
}

void CurtainView::SetCurtainParts()
{
    _isTopNeighborCurtain = IsNeighborCurtain({0, -1});
    SetCurtainPart(_isTopNeighborCurtain * 1000 + IsNeighborCurtain({0, 1}) * 100 + IsNeighborCurtain({-1, 0}) * 10 +
                   IsNeighborCurtain({1, 0}));
}

// From the upper edge of its column, so that all its cells are drawn up as one cloth.
void CurtainView::Hang()
{
    int above = 0;
    while (IsNeighborCurtain({0, -above - 1})) ++above;
    const Vector3 edge{0, (float(above) + 0.5f) * _cellSize, 0};
    _hanging->SetLocalPosition(edge);
    _parent->SetLocalPosition(-edge);
}

bool CurtainView::IsNeighborCurtain(Vector2Int offset) const
{
    return std::ranges::any_of(_pieceView->Root->VisualChildrens,
        [&](const Ref<PieceView>& cell) { return cell && cell->Coord() == _pieceView->Coord() + offset; });
}

void CurtainView::SetCurtainPart(int hash)
{
    DestroyLastPart();
    const auto found = _curtainPartDic.find(CurtainPart(hash));
    if (found == _curtainPartDic.end()) return Log::Error("Cant Find Part with Hash: {0}", hash);
    _part = found->first;
    SceneObject* cloth = found->second->Copy(Owner().In(), *_parent).Child("Cloth");
    const auto picture = _cloths.find(_pieceView->Root->Id());
    if (cloth && picture != _cloths.end()) cloth->Get<Sprite>().Shown = picture->second;
}

void CurtainView::DestroyLastPart()
{
    _part.reset();
    for (SceneObject* part : _parent->Children()) part->Destroy();
}

#include "Gameplay/Merge/MergeParent.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Interface/Rectangle.h"
#include "Gameplay/Merge/ComposeMergeBoard.h"
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "Gameplay/Merge/Rules/MergeEpisode.h"
#include "Gameplay/Merge/Visual/MergeCloud.h"
#include "Gameplay/Merge/Visual/MergeMagnet.h"
#include <algorithm>

void MergeParent::Fields(FieldList& f) { f.FIELDS(_board, _frame, _floor, _mergeCloud, _margin, _floorRim); }

void MergeParent::Open(MergeContext& context, SceneObject* trailStart)
{
    _scope = Scope::Open(Owner().In(), [&](Scope& board) { Compose(board, context, trailStart); });
    View().Build();
    _scope->Get<MergeMagnet>().IsMagnetAvailable();
}

void MergeParent::Compose(Scope& board, MergeContext& context, SceneObject* trailStart)
{
    const auto& catalogue = board.Get<MergeCatalogue>();
    const auto found = catalogue.Episodes.find(_params.EpisodeId);
    const Area* episode = board.Get<AreasCollection>().Item(_params.EpisodeId);
    if (!episode || found == catalogue.Episodes.end())
        throw std::out_of_range(_params.EpisodeId + " has no merge board");
    const MergeGameplayData& data = board.Add<MergeGameplayData>(found->second);
    board.Add<Area>(*episode);
    board.Add<Core::ItemsData>(*catalogue.Recipes);
    board.Provide(context);
    board.Provide(*_mergeCloud);

    const Vector2 cells = ComposeMergeBoard(board, *_board, trailStart).SizeOf(*data.LevelData);
    _size = cells + Vector2{_margin, _margin} * 2;
    _gridYOffset = data.GridYOffset;
    _frame->Size = _size;
    _floor->Size = cells + Vector2{_floorRim, _floorRim} * 2;
    _floor->Tint = data.Floor;
    Fit();
}

void MergeParent::Fit()
{
    const Vector2 room = Owner().Get<Rectangle>().Size();
    const float scale = std::max(1.0f, std::min(room.X / _size.X, room.Y / _size.Y));
    if (scale == _board->LocalScale().X) return;
    _board->SetLocalScale(scale);
    _board->SetLocalPosition({0, -_gridYOffset * scale, 0});
}

MergeGridView& MergeParent::View() const { return _scope->Get<MergeGridView>(); }

Vector3 MergeParent::PositionOf(Vector2Int cell) const
{
    return View().GetWorldPosition(cell, Core::PieceLayer::Middleground);
}

bool MergeParent::IsOutdated() const { return _scope->Get<MergeEpisode>().IsOutdated(); }

void MergeParent::Dispose()
{
    if (Exists()) Owner().DestroyNow();
}

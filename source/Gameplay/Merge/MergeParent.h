#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Base/Vector2Int.h"

class MergeCloud;
class MergeContext;
class MergeGridView;
class Sprite;

// The board of one episode, as large as fits into its rectangle. It lies on the canvas like any widget, so its places
// are pixels and what comes later in the tree covers it.
class MergeParent : public MonoSpawnable<MergeParent>
{
public:
    struct Params
    {
        std::string EpisodeId;
    };

    const std::string& EpisodeId() const { return _params.EpisodeId; }
    MergeGridView& View() const;
    Vector3 PositionOf(Vector2Int cell) const;  // in pixels
    bool IsOutdated() const;                    // open it anew

    void Dispose() override;  // the board has been saved when this returns

    void Open(MergeContext& context, SceneObject* trailStart);  // builds the saved board
    void LateUpdate() override { Fit(); }
    void Destroyed() override { _scope.reset(); }
    void Fields(FieldList& f) override;

private:
    void Compose(Scope& board, MergeContext& context, SceneObject* trailStart);
    void Fit();

    const Params _params = Given();
    OwnedScope _scope;
    Ref<SceneObject> _board;
    Ref<Sprite> _frame, _floor;
    Ref<MergeCloud> _mergeCloud;
    float _margin = 0.25f;    // what the frame takes around the cells, in cells
    float _floorRim = 0.03f;  // what is seen of the floor around them
    Vector2 _size{1, 1};      // with the frame, in cells
    float _gridYOffset = 0;
};

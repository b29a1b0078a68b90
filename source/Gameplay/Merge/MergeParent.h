#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Base/Vector2Int.h"

class MergeGridView;

// The board of one episode, as large as fits into its rectangle. It lies on the canvas like any widget, so its places
// are pixels and what comes later in the tree covers it.
class MergeParent : public MonoSpawnable<std::string, MergeParent>
{
public:
    const std::string& EpisodeId() const { return _episodeId; }
    MergeGridView& View() const;
    Vector3 PositionOf(Vector2Int cell) const;  // in pixels

    void Dispose() override;  // the board has been saved when this returns

    void Init(std::string episodeId) { _episodeId = std::move(episodeId); }
    void Open(SceneObject* trailStart);  // builds the saved board; new items fly in from the given object
    void LateUpdate() override { Fit(); }
    void Destroyed() override { _scope.reset(); }
    void Fields(FieldList& f) override;

private:
    void Fit();

    std::string _episodeId;
    OwnedScope _scope;
    Ref<SceneObject> _board, _frame;
    float _margin = 0.25f;  // what the frame takes around the cells, in cells
    Vector2 _size{1, 1};    // with the frame, in cells
};

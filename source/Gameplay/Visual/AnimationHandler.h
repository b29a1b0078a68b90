#pragma once
#include "Board/Changes/Changes.h"
#include "Board/Changes/TypeQuery.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Ease.h"
#include "Gameplay/Pieces/Animation/PieceAnimation.h"
#include "Gameplay/Visual/EndGameTrail.h"
#include "Gameplay/Visual/GridView.h"

// Plays changes of one kind on the board, and hands what follows from them to the handlers of theirs. A service of the
// level: it keeps nothing of a single play, unless it says so.
//
// A play marks its change as playing, takes the change's token for every wait, says when something moves
// (SetAnimationChanged) or keeps saying it while it waits for others (WaitForTask), and counts goals as pieces leave.
class AnimationHandler : public Object
{
public:
    using ChangePointer = std::shared_ptr<Core::Change>;
    using Pointers = std::vector<Core::PiecePointer>;

    virtual Core::ChangeType Type() const = 0;
    bool CanHandle(Core::ChangeType type) const { return type == Type(); }
    virtual Task<> Play(GridView& grid, ChangePointer change) = 0;  // at once done when somebody plays it already

    // Once all handlers of the level are there. The first that can handle a kind plays it.
    void Init(std::vector<AnimationHandler*> handlers, Topic<Core::NeedTargetUpdate>& targetUpdate,
        IEndGameTrailFactory* endGameTrail);
    AnimationHandler* GetHandler(Core::ChangeType type) const { return GetHandler(_handlers, type); }
    static AnimationHandler* GetHandler(std::span<AnimationHandler* const> handlers, Core::ChangeType type);

    // All that pass the query and have not begun, side by side. Ends with the last of them.
    Task<> PlayInParallel(
        GridView& grid, std::span<Core::Change* const> changes, std::optional<Core::TypeQuery> query = {}) const;

    // A play often begins tasks beside its own steps. It ends with the last of them, also when it went wrong itself:
    // the tree it belongs to is given up as soon as its plays have ended.
    using Tasks = std::vector<Task<>>;
    Task<> PlayBeside(GridView& grid, Task<> play, std::shared_ptr<Tasks> beside) const;

    // ---- waiting
    static void SetAnimationChanged(GridView& grid, double duration = 0) { grid.SetAnimationChanged(duration); }
    Task<> WaitForTask(GridView& grid, Task<> task, CancelToken token = {}) const;  // however it ends
    Task<> WaitForPieceToBeReady(GridView& grid, Core::PiecePointer piece, CancelToken token) const;
    // Until every piece has come down to its row. One that nobody will create is passed over, unless forceCheck is set.
    // Answers the views that are there, in order.
    Task<std::vector<PieceViewHandle>> WaitForPiecesToBeReady(
        GridView& grid, Pointers pieces, ChangePointer change, bool forceCheck = false) const;
    Task<> WaitForAffectingPiecesToBeReady(
        GridView& grid, ChangePointer change) const;  // what its sub-changes destroy or damage
    // Whether the piece will not come to where the change expects it: it has gone, or the player's next move has taken
    // back its fall.
    static bool NeverComes(const GridView& grid, const Core::Change& change, const Core::PiecePointer& piece);
    static bool WillPieceToBeCreating(
        const GridView& grid, const Core::PiecePointer& piece, std::span<Core::Change* const> ownChanges);

    // ---- goals: what the change still has to show flies from the view to its counter. False when that is nothing.
    bool ApplyGoalChange(Core::Change& change, const PieceViewHandle& piece) const;
    bool ApplyGoalChange(Core::Change& change, Core::PieceId id, const PieceView& from) const;
    bool ApplyGoalChange(Core::Change& change, std::span<const PieceViewHandle> pieces) const;
    bool ApplyCoinGoalChange(Core::Change& change, const PieceView& from) const;

    static void Animate(const PieceViewHandle& piece, PieceAnimation state, CancelToken token = {});  // nobody waits
    // Brings the piece there, unless it becomes another piece or begins to fall. Nothing for an invalid one.
    Task<> Glide(PieceViewHandle piece, Vector3 to, double seconds, Ease curve = {}, CancelToken token = {}) const;

    // ---- flights to the place where the view stands
    Task<> PlayLinearMove(PieceView& piece, Vector3 from) const;
    // Over the board, with a trail; nothing without trails.
    Task<> PlayCurveMove(PieceView& piece, Vector3 from, int orderInSky = 1054) const;
    Task<> PlayCurveMove(SceneObject& object, Vector3 from) const;

    virtual void Fields(FieldList& f) { f.FIELDS(_moveEndSFX); }  // authored in board/animations

protected:
    std::span<AnimationHandler* const> Handlers() const { return _handlers; }
    Topic<Core::NeedTargetUpdate>& TargetUpdate() const { return *_targetUpdatePublisher; }
    static void PlayForget(const AssetRef<AudioPlayer>& sound)
    {
        if (sound) sound->PlayForget();
    }
    Task<> WaitForAnimation(GridView& grid, PieceViewHandle piece, PieceAnimation state, CancelToken token) const;
    AssetRef<AudioPlayer> _moveEndSFX;

private:
    Task<> Fly(SceneObject& object, Vector3 from, CancelToken use) const;

    std::vector<AnimationHandler*> _handlers;
    Topic<Core::NeedTargetUpdate>* _targetUpdatePublisher = nullptr;
    IEndGameTrailFactory* _endGameTrail = nullptr;
};

// A handler of one class of changes.
template <std::derived_from<Core::Change> T> class AnimationHandlerOf : public AnimationHandler
{
public:
    Task<> Play(GridView& grid, ChangePointer change) final
    {
        if (change->Status != Core::PlayStatus::NotPlayed) co_return;
        change->SetPending();
        if (!T::Is(change->Type))
            throw std::logic_error(change->Name() + " was given to the handler of " + NameOf(Type()));
        try
        {
            co_await Play(grid, std::static_pointer_cast<T>(change));
        }
        catch (const Core::ChangeAlreadyPlayedException&)
        {}  // somebody else has shown it meanwhile
    }

protected:
    virtual Task<> Play(GridView& grid, std::shared_ptr<T> change) = 0;
};

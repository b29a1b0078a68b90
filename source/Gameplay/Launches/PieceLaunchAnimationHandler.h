#pragma once
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Pieces/ICharacterManager.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/PieceAnimationHandler.h"

// How a booster goes off: a component of its template. Its view has been taken out of its cell before. In the end it is
// gone, what it leaves behind is there, and no cell is kept closed, whatever happens meanwhile.
class PieceLaunchAnimationHandler : public PieceAnimationHandler<Core::LaunchChange>
{
public:
    using LaunchPointer = std::shared_ptr<Core::LaunchChange>;
    using Tasks = AnimationHandler::Tasks;

    Task<> Play(GridView& grid, LaunchPointer launch) override;
    void Created() override;
    void Destroyed() override { UnfreezeCells(); }

protected:
    // A launch marks itself as playing before its first wait: its booster lies in no cell any more, so nothing may take
    // it back. Tasks beside it are awaited in the end.
    virtual Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) = 0;

    Core::PieceId Id() const { return _view ? _view->Id() : Core::PieceId::None; }
    const Core::PieceTemplate* Rules() const { return _view ? _view->Rules() : nullptr; }
    const AnimationHandler& Handlers() const { return *_launches; }  // plays changes of any kind
    template <class T> T* Find() const { return Owner().In().template Find<T>(); }

    static Vector2Int CentreOf(const Core::LaunchChange& launch);
    Task<> PlayAll(GridView& grid, const Core::LaunchChange& launch, Core::TypeQuery query) const;
    static Core::TypeQuery Hits();   // what the blast itself does
    static Core::TypeQuery Fills();  // what follows: the fill, and what must climb before it
    Task<> PlayFills(GridView& grid, const Core::LaunchChange& launch) const { return PlayAll(grid, launch, Fills()); }
    Task<> WaitForAffectedPieces(GridView& grid, LaunchPointer launch) const;  // until the targets have landed
    Task<> WaitForAnimation(GridView& grid, PieceViewHandle booster, Core::Change& launch, PieceAnimation state) const;
    static Task<> Pause(GridView& grid, double seconds);  // which the board does not take for a stall

    // Closed to the fill. A cell that another animation has closed is left to that one.
    void FreezeCell(CellView* cell);
    void UnfreezeCells();

    void ApplyCoinTarget(
        GridView& grid, Core::LaunchChange& launch, const PieceViewHandle& booster) const;  // after a win
    void DestroyBooster(GridView& grid, const PieceViewHandle& booster, Core::LaunchChange& launch) const;  // once
    Task<> PlayDestroy(GridView& grid, PieceViewHandle booster, LaunchPointer launch) const;  // with its animation

    void React(CharacterAnimation animation) const;  // the character beside the board, if it likes
    void Vibrate(VibrationReason reason) const;
    void SendScreenWave(Vector3 from) const;  // a ripple over the whole picture, from a place of the world
    void PlayNormalPieceSFX(
        const GridView& grid, const Core::LaunchChange& launch, const AssetRef<AudioPlayer>& sound) const;

private:
    Task<> PlayInternal(GridView& grid, LaunchPointer launch) final;
    Task<> PostPlay(GridView& grid, LaunchPointer launch) final;

    const AnimationHandler* _launches = nullptr;
    Ref<PieceView> _view;
    PieceViewHandle _boosterPiece;  // of the latest play
    std::vector<Ref<CellView>> _frozenCells;
};

#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/Animation/PieceAnimationData.h"
#include <map>

class PieceView;

// Plays the animations of one piece and leads it back to rest after each. The latest play decides what is shown; one
// that was overtaken just ends.
class PieceAnimationController : public Component
{
public:
    void SetPieceView(PieceView& view);
    PieceAnimation CurrentState() const { return _currentState; }

    // Ends with the animation, also when it is cancelled or fails: ask the token.
    Task<> Play(PieceAnimation state, CancelToken token = {});
    Task<> PlayHintAnimation(CancelToken token);                    // passes cancellation on
    void PlayAnim(const std::string& state);                        // for authored events
    Task<> WaitForSignal(PieceAnimation state, CancelToken token);  // until nothing holds the animation back
    void ForceCancel();
    void KillCurrent();  // the piece leaves the board: every play ends

    int GetExternalDelay(PieceAnimation state) const;  // milliseconds
    Task<> ExternalWait(PieceAnimation state, CancelToken token);
    PieceAnimationData* Find(PieceAnimation state) const;  // none: the piece shows nothing for it

    void Created() override;
    void Destroyed() override { _life.Cancel(); }
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    Task<> Run(PieceAnimation state, CancelToken token);
    Task<> Show(PieceAnimationData& data, CancelToken token);
    Task<> SetActiveAnimRenderers(bool on, CancelToken token);
    void CancelPrevious();

    PieceAnimation _currentState = PieceAnimation::Idle;
    bool _disableAnimInIdle = false;  // its figures rest while it idles
    bool _showLog = false;            // every play is logged, to find out who wants what of this piece
    bool _launched = false;           // it neither sits nor rests any more
    Ref<PieceView> _pieceView;
    std::map<PieceAnimation, Ref<PieceAnimationData>>
        PieceAnimationDic;  // of its object and all below; the last for a state counts
    Ref<PieceAnimationData> _currentAnimData;
    int _plays = 0;      // counts plays, so that an interrupted one can tell it is stale
    CancelSource _life;  // on the board
    CancelSource _cts;   // of a rest that is still to come
};

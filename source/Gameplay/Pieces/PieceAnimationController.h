#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceAnimationData.h"
#include <map>

class PieceView;

// Plays the animations of one piece and leads it back to rest after each.
class PieceAnimationController : public Component
{
public:
    void SetPieceView(PieceView& view);
    PieceAnimation CurrentState() const { return _currentState; }

    // Ends with the animation, also when it is cancelled or fails: ask the token.
    Task<> Play(PieceAnimation state, CancelToken token = {});
    Task<> PlayHintAnimation(CancelToken token);                // passes cancellation on
    void PlayAnim(const std::string& state);                    // for authored events
    void ForceCancel();
    void KillCurrent();                                         // the piece leaves the board

    int GetExternalDelay(PieceAnimation state) const;           // milliseconds
    Task<> ExternalWait(PieceAnimation state, CancelToken token);
    PieceAnimationData* Find(PieceAnimation state) const;       // none: the piece shows nothing for it

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    PieceAnimation _currentState = PieceAnimation::Idle;
    bool _disableAnimInIdle = false;
    Ref<PieceView> _pieceView;
    std::map<PieceAnimation, Ref<PieceAnimationData>> PieceAnimationDic;        // of its object and all below
};

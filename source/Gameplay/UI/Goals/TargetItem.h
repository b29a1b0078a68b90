#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/VibrationController.h"
#include "Common/Text/Scrivo.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"
#include "Gameplay/UI/Goals/GoalCounter.h"

class HudServices;

// A goal in the panel above the board: its picture, and how many are left, or a tick.
class TargetItem : public GoalCounter
{
public:
    void InitItem(Core::PieceId pieceId, int count, bool animateMove, bool incremental, TargetState state);
    Core::PieceId PieceId() const { return Id(); }
    void Grow() { _growth->Play(); }  // into sight
    Task<> Leave();                   // shrinks, and is no more

    void Fields(FieldList& f) override;

private:
    struct AnimateTarget  // pieces of one kind that fly in their own way
    {
        Core::PieceId PieceId{};
        AssetRef<Template> LeftAnim, RightAnim;
        void Fields(auto& f) { f("PieceId", PieceId)("LeftAnim", LeftAnim)("RightAnim", RightAnim); }
    };
    PictureRef FlyingIcon() const override { return _imgTargetIcon->Shown; }
    std::shared_ptr<const Template> FlightTemplate(bool left) const override;
    void SetTargetCount() override;
    void Arrived() override;
    void Complete();
    void Vibrate(VibrationReason reason) const
    {
        if (_vibration) _vibration->Vibrate(reason);
    }

    Ref<Image> _imgTargetIcon;
    Ref<Scrivo> _txtTargetCount;
    Ref<SceneObject> _tickObj;
    AssetRef<AudioPlayer> _doneTargetSFX;
    std::vector<AnimateTarget> _customTargets;
    Ref<Timeline> _sequencer;  // the bump with which it takes one in
    Ref<Timeline> _growth;
    Service<HudServices> _services;
    OptionalService<IIngameSoundManager> _sounds;
    OptionalService<VibrationController> _vibration;
};

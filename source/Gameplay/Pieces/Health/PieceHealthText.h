#pragma once
#include "Common/Text/Language.h"
#include "Engine/Draw/Text.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"

// Shows the health of its piece as a number, or as so many parts of which one goes with each hit.
class PieceHealthText : public Component
{
public:
    void PlayHit();  // by the parts that are left

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    void UpdateHealth(int health);

    Ref<PieceView> _pieceView;
    Ref<PieceHealth> _pieceHealth;
    std::vector<Ref<PieceAnimationController>> _items;  // the first goes last
    Ref<Text> _txtHealth;
    OptionalService<const Language> _language;  // none: Latin digits
    CancelSource _cts;                          // of what the parts play since the last change
    int _destroyedIndex = 0;                    // this part and all after it are gone
    int _shown = 0;
};

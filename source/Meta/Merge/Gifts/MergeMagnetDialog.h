#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class Countdown;

// Offers the week's free magnet, and closes by itself when the offer ends.
class MergeMagnetDialog : public AnimatedUIAsync<MergeMagnetDialog>
{
public:
    void SetDialogData(int64_t endTs, std::function<void()> claimAction);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ClaimMagnet();

    Ref<Button> _btnClaim;
    Ref<Countdown> _txtTimer;
    std::function<void()> _claimAction;
};

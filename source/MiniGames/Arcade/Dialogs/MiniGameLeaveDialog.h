#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// Asks before a run is given up. It opens in real time, because the game stands still behind it, and it lies above the
// hand of a tutorial.
class MiniGameLeaveDialog : public AnimatedUIAsync<MiniGameLeaveDialog>
{
public:
    enum class Choice : uint8_t { None, Stay, Leave };
    Choice Chosen() const { return _chosen; }  // whoever opened the dialog disposes of it

    void CloseAnimated() override { _chosen = Choice::Stay; }  // the close button
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnStay, _btnLeave;
    Choice _chosen = Choice::None;
};

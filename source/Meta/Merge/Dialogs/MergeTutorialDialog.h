#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class IBankApi;

// Explains the merge board on one page, once.
class MergeTutorialDialog : public AnimatedUIAsync<MergeTutorialDialog>
{
public:
    static constexpr const char* ShownId = "MergeTutorial";  // in the wallet; the lessons on the board raise it too

    void Created() override;
    void Destroyed() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnContinue); }

private:
    Ref<Button> _btnContinue;
    Service<IBankApi> _bank;
};

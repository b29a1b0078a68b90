#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class Group;

// Covers the screen while the player waits for the server. Whoever creates it closes it.
class ConnectingDialog : public AnimatedUIAsync<ConnectingDialog>
{
public:
    void SetInvisibleMode();  // it still keeps touches off, and closes at once
    void FadeInAtOnce();      // where another dialog has kept the screen dark
    Task<> CloseAnimatedAsync() override;
    void Fields(FieldList& f) override;

private:
    Ref<Group> _canvasGroup;
};

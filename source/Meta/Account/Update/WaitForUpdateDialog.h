#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// For a player who has won every level there is.
class WaitForUpdateDialog : public AnimatedUIAsync<WaitForUpdateDialog>
{};

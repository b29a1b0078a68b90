#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// Tells where gems come from and what they buy.
class GemInfoDialog : public AnimatedUIAsync<GemInfoDialog>
{};

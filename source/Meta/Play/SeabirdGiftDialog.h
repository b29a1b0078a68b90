#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// Explains the seabird's gift; all of it is in its template.
class SeabirdGiftDialog : public AnimatedUIAsync<SeabirdGiftDialog>
{};

#pragma once
class AnimatedDialog;

// A change of scenes stops all motions. A dialog that outlives it must not stay half open, taking the touches unseen.
void FinishOpeningWhenStopped(AnimatedDialog& dialog);

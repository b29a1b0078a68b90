#pragma once

class CareerHand;

// Plays the mini-game on the screen, with skill where the tours know how and else by tapping about. Answers whether it
// came to an end; if not, it was left and will be offered again.
bool PlayMiniGame(CareerHand& hand);

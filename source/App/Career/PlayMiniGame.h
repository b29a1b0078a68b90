#pragma once
class CareerHand;

// Plays the mini-game on the screen, with skill where the tours know how and else by tapping about. Answers false when
// the game was left unfinished: it will be offered again.
bool PlayMiniGame(CareerHand& hand);

#pragma once
class Game;

// One frame, and its milliseconds without those of the server inside the game, which works beside a player's frames.
// What is made beside the frames gets the time that they leave it.
double TimedStep(Game& game);

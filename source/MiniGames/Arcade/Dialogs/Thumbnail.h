#pragma once
class SceneObject;
struct MiniGameData;

// Shows the game's picture on the image of the place, or its template inside it.
void ShowThumbnail(const MiniGameData& game, SceneObject& place);

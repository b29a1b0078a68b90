#include "Gameplay/UI/Hud.h"

void AddHudComponents(ComponentTypes&) {}
void AddHudToScene(Scope&) {}
void AddHudToLevel(Scope&, SceneObject&) {}

#pragma once
class ComponentTypes;
class Scope;

// What surrounds the board: goals, moves, power-ups, and the dialogs at the end of a level.

void AddHudComponents(ComponentTypes& types);

// Services that all levels share. They are made before the objects of the scene, which lie in its template.
void AddHudToScene(Scope& scene);

// What lives as long as one level. Its board is there already, and has not begun.
void AddHudToLevel(Scope& level);

#pragma once
class ComponentTypes;
class Scope;

// What lives as long as the game and every scene uses: the records that menu and level hand to each other, the
// change of scenes, the loading overlay.
void AddShellComponents(ComponentTypes& types);
void AddShell(Scope& project);

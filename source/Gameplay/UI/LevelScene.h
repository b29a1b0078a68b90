#pragma once
class ComponentTypes;
class Scope;

// The scene in which levels are played. It stays loaded while the menu is shown; what lives as long as one level is in
// a scope of its own.
void AddLevelSceneComponents(ComponentTypes& types);
void ComposeLevelScene(Scope& scene);

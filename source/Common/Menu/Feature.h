#pragma once
class ComponentTypes;
class SceneObject;
class Scope;

// What a room adds to the game. Each function is optional; App/Features.cpp lists the features in the order in which
// their functions run, so a feature finds the services of those before it.
struct Feature
{
    void (*AddComponents)(ComponentTypes& types) = nullptr;          // the classes that its templates name
    void (*AddToProject)(Scope& project) = nullptr;                  // services that live as long as the program
    void (*AddToMenu)(Scope& menu, SceneObject& dialogs) = nullptr;  // services and dialog factories of the menu scene
};

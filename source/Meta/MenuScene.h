#pragma once

class ComponentTypes;
class Scope;

// The scene of everything around the levels.
void AddMenuComponents(ComponentTypes& types);
void ComposeMenuScene(Scope& scene);

#pragma once
class ComponentTypes;

// The components with which obstacles show their health, their neighbours and their goals.
void AddObstacleComponents(ComponentTypes& types);

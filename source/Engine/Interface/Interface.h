#pragma once
class ComponentTypes;
class Scope;

void AddInterface(Scope& project);  // Layout, Pointer and Keyboard; needs a Screen
void AddInterfaceComponents(ComponentTypes& types);

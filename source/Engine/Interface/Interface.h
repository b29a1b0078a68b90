#pragma once

class ComponentTypes;
class Scope;

void AddInterface(Scope& project);                              // Layout, Pointer and Keyboard; before what draws
void AddInterfaceComponents(ComponentTypes& types);

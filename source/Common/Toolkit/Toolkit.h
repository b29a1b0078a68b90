#pragma once

class ComponentTypes;
class Scope;

// What screens are made of: dialogs, toasts, pagers, boards of items, tabs.
void AddToolkitComponents(ComponentTypes& types);

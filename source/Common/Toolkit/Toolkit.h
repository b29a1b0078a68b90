#pragma once
class ComponentTypes;
class Scope;

// What screens are made of: dialogs, toasts, lists, pagers, boards of items, tabs.
void AddToolkitComponents(ComponentTypes& types);

// Toasts and the texts of times; needs the texts.
void AddToolkit(Scope& project);

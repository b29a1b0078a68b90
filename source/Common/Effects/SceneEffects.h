#pragma once

class ComponentTypes;

// Small components that templates and scenes carry for their looks.
void AddEffectComponents(ComponentTypes& types);

#pragma once
class ComponentTypes;

void AddLaunchComponents(ComponentTypes& types);  // how boosters go off: named by their templates

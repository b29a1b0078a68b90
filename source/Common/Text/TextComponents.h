#pragma once
class ComponentTypes;

void AddTextComponents(ComponentTypes& types);

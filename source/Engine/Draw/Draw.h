#pragma once
#include <filesystem>

class ComponentTypes;
class Scope;

// Pictures, Fonts and Screen; needs Assets and SceneTree. Art and fonts lie in the folder of installed packages.
void AddDrawing(Scope& project, const std::filesystem::path& packages);
void AddDrawingComponents(ComponentTypes& types);

#pragma once
#include <filesystem>

class ComponentTypes;
class Scope;

// Voices, sound assets, the volumes and vibration. Needs Assets, Random, Motions and the stored preferences. The sounds
// that are made when the game is built lie in a folder of their own.
void AddSound(Scope& project, const std::filesystem::path& made, bool isSilent = false);
void AddSoundComponents(ComponentTypes& types);

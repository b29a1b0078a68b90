#pragma once
class ComponentTypes;

// Components that are ready for use and that no screen of the game uses today: only the gallery shows them.
// Whoever takes one into the game moves it to the room that needs it.
void AddGalleryParts(ComponentTypes& types);

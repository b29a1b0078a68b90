#pragma once
class Scope;

// Adds the player's storage objects and the services that read and change them: storage, bank, records, events,
// inventory, prizes, exchanges and notifications. With IsOffline set, the interfaces are those of the offline wrappers,
// which replay through the online clients; else they are those clients themselves. It comes after AddConnection.
void AddPlayer(Scope& project);

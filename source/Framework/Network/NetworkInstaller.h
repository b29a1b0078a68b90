#pragma once
class Scope;

// The whole client of the game server: the connection, the player's data with its services, the social clients.
void InstallNetwork(Scope& project);

// The server clock and the connection, as IOnlineTime, IConnection and IGameServerConnection, and IsOffline.
// Needs NetworkSettings, Web, Device, Files, Clock and PlayerPrefsPro. Nothing is sent before somebody asks.
void AddConnection(Scope& project);

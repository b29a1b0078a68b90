#pragma once

class Scope;

// The server clock and the connection, as IOnlineTime, IConnection and IGameServerConnection, and IsOffline.
// Needs NetworkSettings, Web, Device, Files, Clock and PlayerPrefsPro. Nothing is sent before somebody asks.
void AddConnection(Scope& project);

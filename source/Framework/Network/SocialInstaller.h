#pragma once
class Scope;

// The clients of users, friends, teams, chat, leaderboards and tournaments, each also as its interface. Needs the
// connection, the storage objects with their topics and sync, and the notifications.
void AddSocialClients(Scope& project);

#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Scope.h"
#include <vector>

class OnlineStorageObject;

// Puts every storage object into the project's scope, where it is found as its class and in the list of all
// OnlineStorageObjects, and the topics of StorageTopics.h. The player's data start empty, definitions and clocks with
// what assets/definitions holds under their ids.
class DataInstaller
{
public:
    static DataInstaller& InstallBindings(Scope& project);  // needs Assets

    // Empties the player's data for another account. The objects stay, so whoever holds one keeps a valid reference.
    void RebindUserData();

    // Found no more, neither as its class nor among the others. Whoever holds it keeps a valid reference.
    template <class T> static void UnbindUserData(Scope& project)
    {
        project.Withdraw<T, OnlineStorageObject>(project.Get<T>());
    }

private:
    void InstallUserData(Scope& project);
    template <class T> T& RegisterUserData(Scope& project);

    std::vector<OnlineStorageObject*> _userData;
};

#pragma once
// Opens pages of the app store that the build is made for. Where a store has no such page nothing happens.
class IStoreIntent
{
public:
    virtual ~IStoreIntent() = default;

    virtual void OpenAppPage() = 0;
    virtual void OpenCommentsPage() {}
    virtual void OpenDeveloperPage() {}
    virtual void OpenLoginPage() {}
};

#pragma once
#include <filesystem>

// Keeps other programs from taking the same folder while it lives. The system lifts it however this program ends, and
// it writes nothing, so it also works on a full disk.
class FolderLock
{
public:
    explicit FolderLock(const std::filesystem::path& folder);  // makes the folder; throws when it cannot be opened
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    bool IsHeldElsewhere() const { return _isHeldElsewhere; }

private:
    int _descriptor;
    bool _isHeldElsewhere;
};

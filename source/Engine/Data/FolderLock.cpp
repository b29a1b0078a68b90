#include "Engine/Data/FolderLock.h"
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>

FolderLock::FolderLock(const std::filesystem::path& folder)
{
    std::error_code notMade;
    std::filesystem::create_directories(folder, notMade);
    _descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_descriptor < 0)
        throw std::system_error(
            notMade ? notMade : std::error_code(errno, std::generic_category()), "cannot open " + folder.string());
    // A file system without locks must not keep the player out.
    _isHeldElsewhere = flock(_descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() { close(_descriptor); }

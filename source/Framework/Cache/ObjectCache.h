#pragma once
#include "Engine/Data/Files.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <span>

// The folder of encrypted files, one for each class of storage object.
//
// A file can be read only with the keys in the preferences, which also hold the queued requests. So a save writes the
// new files beside the old ones, saves the preferences, and only then renames. Wherever the program is killed, the next
// start finds all files and queues as they were before the save, or all as they were after it.
class ObjectCache
{
public:
    struct File
    {
        std::string TypeName, Text;
    };

    ObjectCache(Files& files, PlayerPrefsPro& preferences, DevelopmentBuild build);

    static std::string GetHashString(std::string_view text);  // MD5, in upper-case hexadecimal
    Path GetFilePath(const std::string& typeName) const;

    bool HasKeys(const std::string& typeName) const;    // false once the preferences were deleted
    bool WasSaved(const std::string& typeName) const;   // whether it can still be read or not
    std::string ReadFile(const std::string& typeName);  // empty when there is none that can be read
    void SaveFiles(std::span<const File> files);        // and the preferences; throws, and then has changed nothing
    void Delete();

private:
    Path StagedPath(const std::string& typeName) const;
    Path PreviousPath(const std::string& typeName) const;
    void FinishInterruptedSave(const std::string& typeName);
    bool TakeIfKeysFit(const Path& file, const std::string& typeName);  // in place of the object's present file
    void Stage(const File& file);
    void Replace(const std::string& typeName);

    Files& _files;
    PlayerPrefsPro& _preferences;
    Path _directoryPath;
};

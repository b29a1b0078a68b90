#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

using Path = std::filesystem::path;
using Bytes = std::string;

struct FileInfo
{
    Path Place;
    uint64_t Size;
    int64_t Changed;  // Unix seconds
};

// The two folders of the game: what it keeps on the device, and the assets it came with.
class Files
{
public:
    // Flushing can take longer than a frame. A file that is flushed later outlasts a crash of the program all the same,
    // but a power cut may bring back its predecessor.
    enum class Flush { Now, Later };

    Files(Path data, Path packaged);

    const Path& Data() const { return _data; }
    const Path& Packaged() const { return _packaged; }

    std::optional<Bytes> Read(const Path& file) const;     // none when it is not there
    void Delete(const Path& file);                         // a folder with its contents; nothing there is fine
    std::vector<FileInfo> List(const Path& folder) const;  // its files by name
    void Touch(const Path& file);                          // changed now

    // Whole or not at all; makes missing folders.
    void Write(const Path& file, std::string_view bytes, Flush flush = Flush::Now);

    // What a file holds now outlasts the next Write under a second name. Nothing is copied, so a disk without links
    // keeps nothing.
    void KeepAs(const Path& second, const Path& file);

    // For names from outside: a file of this folder and never of another.
    static Path In(const Path& folder, std::string_view name);

private:
    Path _data, _packaged;
};

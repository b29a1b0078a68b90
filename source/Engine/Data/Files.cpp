#include "Engine/Data/Files.h"
#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <fcntl.h>
#include <memory>
#include <stdexcept>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

Files::Files(Path data, Path packaged) : _data(std::move(data)), _packaged(std::move(packaged)) {}

std::optional<Bytes> Files::Read(const Path& file) const
{
    const std::unique_ptr<FILE, int (*)(FILE*)> stream(std::fopen(file.c_str(), "rbe"), std::fclose);
    struct stat about = {};
    if (!stream && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
    if (!stream || fstat(fileno(stream.get()), &about) != 0) throw std::runtime_error("cannot read " + file.string());
    if (!S_ISREG(about.st_mode)) return std::nullopt;
    Bytes bytes(size_t(about.st_size), '\0');
    if (std::fread(bytes.data(), 1, bytes.size(), stream.get()) != bytes.size())
        throw std::runtime_error("cannot read " + file.string());
    return bytes;
}

void Files::Write(const Path& file, std::string_view bytes, Flush flush)
{
    auto fail = [&] { throw std::runtime_error("cannot write " + file.string() + ": " + std::strerror(errno)); };
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    Path fresh = file;
    fresh += ".new";
    int out = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (out < 0) fail();
    bool good = true;
    for (size_t done = 0; good && done < bytes.size();)
    {
        ssize_t wrote = write(out, bytes.data() + done, bytes.size() - done);
        if (wrote >= 0) done += size_t(wrote);
        else good = errno == EINTR;
    }
    good = good && (flush == Flush::Later || fsync(out) == 0);
    int error = errno;
    if (close(out) != 0 && good)
    {
        good = false;
        error = errno;
    }
    if (good && rename(fresh.c_str(), file.c_str()) == 0) return;
    if (good) error = errno;
    unlink(fresh.c_str());
    errno = error;
    fail();
}

void Files::KeepAs(const Path& second, const Path& file)
{
    std::error_code failed;
    if (!fs::exists(file, failed)) return;
    fs::remove(second, failed);
    fs::create_hard_link(file, second, failed);
}

void Files::Delete(const Path& file) { fs::remove_all(file); }

std::vector<FileInfo> Files::List(const Path& folder) const
{
    std::vector<FileInfo> files;
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(folder, missing))
    {
        std::error_code gone;  // since the folder was read
        auto changed = entry.last_write_time(gone);
        if (gone || !entry.is_regular_file(gone)) continue;
        auto time = std::chrono::file_clock::to_sys(changed).time_since_epoch();
        files.push_back(
            {entry.path(), entry.file_size(gone), std::chrono::duration_cast<std::chrono::seconds>(time).count()});
    }
    std::ranges::sort(files, {}, [](const FileInfo& file) { return file.Place; });
    return files;
}

void Files::Touch(const Path& file) { fs::last_write_time(file, fs::file_time_type::clock::now()); }

Path Files::In(const Path& folder, std::string_view name)
{
    bool bad =
        name.empty() || name == "." || name == ".." || name.find_first_of(std::string_view("/\\\0", 3)) != name.npos;
    if (bad) throw std::invalid_argument("this is no file name");
    return folder / name;
}

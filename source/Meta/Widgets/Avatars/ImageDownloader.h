#pragma once
#include "Engine/Data/Files.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class Clock;
class Screen;
class Web;

// Fetches the pictures of linked accounts and keeps them on the device for a month. A service.
class ImageDownloader : public Object
{
public:
    Task<PictureRef> LoadImage(std::string address, std::string userId);  // none when no picture could be had

    Path SavePath() const { return _files->Data() / "profile-picture"; }
    Path GetFilePath(const std::string& name) const { return Files::In(SavePath(), name + ".jpg"); }

private:
    std::optional<Bytes> LoadCachedImage(const Path& file);
    Task<std::optional<Bytes>> DownloadImage(std::string address);
    void SaveImage(const Path& file, const Bytes& bytes);
    void DeleteOldFiles();
    PictureRef Decode(const Bytes& bytes);

    Service<Web> _web;
    Service<Files> _files;
    Service<Clock> _clock;
    Service<Screen> _screen;
};

#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Draw/Pictures/Picture.h"
#include <filesystem>
#include <map>
#include <unordered_map>
#include <vector>

// Finds pictures by address: a service of the project's scope.
class Pictures : public Object
{
public:
    explicit Pictures(std::vector<std::filesystem::path> folders);  // searched in this order

    PictureRef Get(const std::string& address);   // throws when there is none
    PictureRef Find(const std::string& address);  // none when there is none
    PictureRef From(Bitmap bitmap);
    static PictureRef FromPage(PageRef page);  // shows the page as it is when drawn

    void ReleaseUnseen();  // frees what has not been wanted for minutes, and moves the rest together

    Atlas& Packing() { return *_atlas; }
    const std::shared_ptr<Atlas>& Shared() const { return _atlas; }  // for what outlives this service

private:
    // The names of a folder's files. There are thousands, so they lie together in one text.
    struct Listing
    {
        std::string Names;
        std::vector<std::string_view> InOrder;
    };
    static void Read(const std::filesystem::path& folder, Listing& into);
    bool HasFile(const std::filesystem::path& file);

    std::vector<std::filesystem::path> _folders;
    std::map<std::filesystem::path, Listing> _files;  // by folder
    std::shared_ptr<Atlas> _atlas;
    using Known = std::unordered_map<std::string, std::weak_ptr<const Picture>>;
    std::shared_ptr<Known> _known = std::make_shared<Known>();  // shared with the pictures, which leave it when they go
};

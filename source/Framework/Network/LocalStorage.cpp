#include "Framework/Network/LocalStorage.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"

Path LocalStorage::FileOf(const OnlineStorageObject& object) const
{
    return Files::In(_files.Data() / "player", object.GetRPC() + ".json");
}

bool LocalStorage::Load(OnlineStorageObject& object)
{
    Path file = FileOf(object);
    std::optional<Bytes> text = _files.Read(file);
    bool isRead = false;
    try
    {
        if (text) object.Clear(), FromJson(object, *text);
        isRead = text.has_value();
    }
    catch (const std::exception& error)
    {
        Log::Error("{0} cannot be read and is kept aside: {1}", file.filename().string(), error.what());
        _files.Write(file.string() + ".damaged", *text);
        object.Clear();
    }
    object.State = OnlineObjectState::Loaded;
    return isRead;
}

void LocalStorage::Write(OnlineStorageObject& object) { _files.Write(FileOf(object), ToJson(object)); }

Task<Response> LocalStorage::Set(StorageObject& document, bool)
{
    document.SetVersionNo();
    Write(document);
    co_return Response::Success();
}

Task<Response> LocalStorage::Get(OnlineStorageObject& object)
{
    Load(object);
    co_return Response::Success();
}

Task<> LocalStorage::Save(OnlineStorageObject& object)
{
    Write(object);
    co_return;
}

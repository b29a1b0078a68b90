#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Sync/OnlineObjectDTO.h"
#include <algorithm>

// The steps that reading and writing storage objects share.
namespace ServerReads
{

using Answer = ResponseOf<GetOnlineObjectDTO>;

// The failure of an object that names no operation to read it with; else a success.
Response CheckReadable(const OnlineStorageObject& object);

// Fills the object in place, in the way of its kind, from a successful answer. A document is taken only when the
// server's is newer. Throws when a definition does not fit; other misfits are logged.
void Populate(const Answer& answer, OnlineStorageObject& object);

// Keeps an object Loading until the last read that has begun ends, and leaves it Failed unless it is told otherwise:
// nobody must wait for it for ever.
class LoadingState
{
public:
    explicit LoadingState(OnlineStorageObject& object) : _object(object), _read(++object.ReadsBegun)
    {
        object.State = OnlineObjectState::Loading;
    }
    LoadingState(const LoadingState&) = delete;
    ~LoadingState()
    {
        if (!_isLoaded) End(OnlineObjectState::Failed);
    }

    // By the answer to a later read, or by a change.
    bool IsOvertaken() const { return _object.ChangesUnderWay > 0 || _read < _object.LastReadShown; }
    void SetLoaded()
    {
        _isLoaded = true;
        _object.LastReadShown = std::max(_object.LastReadShown, _read);
        End(OnlineObjectState::Loaded);
    }

private:
    void End(OnlineObjectState state)
    {
        if (_read == _object.ReadsBegun) _object.State = state;
    }

    OnlineStorageObject& _object;
    uint64_t _read;
    bool _isLoaded = false;
};

}  // namespace ServerReads

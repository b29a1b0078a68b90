#pragma once
#include "Engine/Base/Cancel.h"

// Lets the newest of several loads win, whichever answers last.
//
//     CancelToken load = _latest.Begin();
//     Rows rows = co_await Fetch();
//     if (!load.IsCancelled()) Show(rows);
class Latest
{
public:
    CancelToken Begin()  // cancelled by the next Begin or Cancel
    {
        Cancel();
        return _source.Token();
    }

    void Cancel()
    {
        _source.Cancel();
        _source.Renew();
    }

private:
    CancelSource _source;
};

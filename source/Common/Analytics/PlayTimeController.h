#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class IBankApi;

// Counts the minutes of play into the wallet, where the profile finds them.
class PlayTimeController : public Object, public IStart
{
private:
    void Start() override { CountMinutes().Forget(); }
    Task<> CountMinutes();

    Service<IBankApi> _bankApi;
};

#pragma once
#include "Framework/Network/Response.h"

// Makes a call, and makes it again while it does not get through, until the server answers or somebody gives up.
using CallRepeater = std::function<Task<Response>(std::function<Task<Response>()> call)>;

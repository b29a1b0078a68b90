#pragma once
#include "Engine/Web/IWebTransport.h"

// The real network. Nothing in it blocks, but for `patience` seconds a frame while an answer is on its way.
std::unique_ptr<IWebTransport> MakeNetworkTransport(double patience);

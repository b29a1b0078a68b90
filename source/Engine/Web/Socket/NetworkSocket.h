#pragma once
#include "Engine/Web/IWebTransport.h"

// A socket over the real network. While it waits for the handshake or for the reply to a frame, each poll may take
// `patience` seconds. It has a folder of its own so that no other file is compiled with its heavy headers.
std::unique_ptr<ISocketPeer> ConnectOverNetwork(
    const WebRequest& request, std::shared_ptr<SocketInbox> inbox, double patience);

#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Device;
class Rectangle;
class TeamChatBoard;

// Lifts the chat above a keyboard that the device shows on its screen.
class KeyboardController : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnShowKeyboard(float pixels);

    Ref<Rectangle> _chatTrans;  // the messages with the input bar
    Ref<TeamChatBoard> _board;
    float _scrollOffset = 0;  // units below the chat, which the keyboard may cover
    Service<Device> _device;
};

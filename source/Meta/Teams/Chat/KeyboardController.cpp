#include "Meta/Teams/Chat/KeyboardController.h"

#include "Engine/Data/Fields.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Web/Device.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"

void KeyboardController::Created()
{
    _device->Keyboard.Subscribe(Life(), [this](const KeyboardChanged& keyboard) { OnShowKeyboard(keyboard.Height); });
}

void KeyboardController::OnShowKeyboard(float pixels)
{
    const float height = pixels / Owner().FindInParents<Canvas>()->Scale();
    _chatTrans->SetOffsetMin({0, std::max(0.0f, height - _scrollOffset)});
    _board->ForceScrollDown();
}

void KeyboardController::Fields(FieldList& f) { f.FIELDS(_chatTrans, _board, _scrollOffset); }

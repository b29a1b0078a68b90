#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <functional>

class BaseBoard;
class Button;
class SceneObject;
class ScrollView;
struct StickerTable;

// The panel from which the player picks a sticker.
class ChatStickerManager : public Component
{
public:
    std::function<void(int number)> StickerPicked;

    void Created() override;
    void OnDisabled() override { HidePanel(); }
    void Fields(FieldList& f) override;

private:
    void OpenPanel();
    void ClosePanel();
    void HidePanel();
    void RefreshStickerPanel();

    Ref<SceneObject> _stickerPanel;
    Ref<ScrollView> _scrollRect;
    Ref<BaseBoard> _cells;  // each a button with an image
    Ref<Button> _btnOpen, _btnClose;

    Service<StickerTable> _stickers;
};

#include "Meta/Teams/Chat/ChatStickerManager.h"

#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/PopUp.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/SceneObject.h"
#include "Meta/Teams/Chat/StickerTable.h"

void ChatStickerManager::Created()
{
    _btnOpen->AddListener([this] { OpenPanel(); }, Life());
    _btnClose->AddListener([this] { ClosePanel(); }, Life());
}

void ChatStickerManager::OpenPanel()
{
    if (_cells->Count() == 0) RefreshStickerPanel();
    OpenPopUp(*_stickerPanel);
    _scrollRect->SetNormalisedPosition({0, 1});
}

void ChatStickerManager::ClosePanel() { ClosePopUp(*_stickerPanel); }

void ChatStickerManager::HidePanel()
{
    if (_stickerPanel) _stickerPanel->SetActive(false);
}

void ChatStickerManager::RefreshStickerPanel()
{
    int number = 0;
    _cells->Show<Button>(_stickers->Stickers, [&](Button& cell, const PictureRef& sticker) {
        cell.Owner().Get<Image>().Shown = sticker;
        cell.AddListener(
            [this, picked = number++] {
                StickerPicked(picked);
                ClosePanel();
            },
            Life());
    });
}

void ChatStickerManager::Fields(FieldList& f) { f.FIELDS(_stickerPanel, _scrollRect, _cells, _btnOpen, _btnClose); }

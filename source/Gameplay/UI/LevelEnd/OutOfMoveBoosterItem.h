#pragma once
#include "Board/Pieces/PieceId.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"

class HudServices;

// Pieces that come with the moves.
class OutOfMoveBoosterItem : public Component
{
public:
    void SetItem(Core::PieceId pieceId, int count);
    void Fields(FieldList& f) override { f.FIELDS(_imgIcon, _txtCount); }

private:
    Ref<Image> _imgIcon;
    Ref<Scrivo> _txtCount;
    Service<HudServices> _services;
};

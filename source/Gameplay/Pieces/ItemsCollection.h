#pragma once
#include "Board/Pieces/Catalogues.h"
#include "Engine/Scene/Template.h"
#include "Gameplay/Pieces/Effects/EffectType.h"

enum class BorderType : uint8_t {
    LeftBorder,
    RightBorder,
    UpBorder,
    DownBorder,
    UpRightCorner,
    UpLeftCorner,
    DownRightCorner,
    DownLeftCorner,
    UpRightReverseCorner,
    UpLeftReverseCorner,
    DownRightReverseCorner,
    DownLeftReverseCorner,
    UpHorizontalBridge,
    DownHorizontalBridge,
    LeftVerticalBridge,
    RightVerticalBridge,
    LeftHint,
    RightHint,
    UpHint,
    DownHint,
    CrossCorner,
    CrossReverseCorner,
};
const NameTable& NamesOf(BorderType);

// The looks of the board: one template for each kind of piece, effect and border, loaded when it is first asked for.
class ItemsCollection : public Core::ItemsCollection
{
public:
    using Found = std::shared_ptr<const Template>;  // null when there is none

    // The pieces and effects that the folder `variant` holds are taken from there.
    explicit ItemsCollection(Assets& assets, std::string variant = {}) : _assets(assets), _variant(std::move(variant))
    {}
    bool Contains(Core::PieceId id) const override;
    Found GetPiece(Core::PieceId id) const;  // pieces/Blue
    Found GetEffect(EffectType type) const;  // effects/Laser
    Found GetBorder(BorderType type) const;  // board/borders/LeftBorder
    Found GetBackground(bool second) const;  // board/cell1, board/cell2
    Found GetMask() const;                   // board/mask

    bool AnimatesMove(Core::PieceId goal) const;  // its pieces fly to their counter, says board/goal-flights

private:
    Found FindVaried(const std::string& folder, const std::string& name) const;

    Assets& _assets;
    std::string _variant;
};

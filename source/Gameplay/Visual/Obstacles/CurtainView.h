#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceView.h"
#include <map>

class Template;

// Where a cell lies in its curtain. The digits are its neighbours: above, below, left, right.
enum class CurtainPart : int {
    TopLeftCorner = 101,
    TopCorner = 111,
    TopRightCorner = 110,
    LeftCorner = 1101,
    DownLeftCorner = 1001,
    DownCorner = 1011,
    RightCorner = 1110,
    DownRightCorner = 1010,
    Fill = 1111,
};
const NameTable& NamesOf(CurtainPart);

// One cell of a curtain: cloth, with rod, hem and braid where the curtain ends. A curtain may have any shape that is
// nowhere thinner than two cells.
class CurtainView : public Component
{
public:
    bool IsTopNeighborCurtain() const { return _isTopNeighborCurtain; }
    std::optional<CurtainPart> Part() const { return _part; }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> ExecuteViewTask();
    void SetCurtainParts();
    void Hang();
    bool IsNeighborCurtain(Vector2Int offset) const;
    void SetCurtainPart(int hash);
    void DestroyLastPart();

    Ref<PieceView> _pieceView;
    Ref<SceneObject> _parent;   // of the part
    Ref<SceneObject> _hanging;  // the parent's own, scaled when the curtain opens
    float _cellSize = 1.1f;
    std::map<CurtainPart, AssetRef<Template>> _curtainPartDic;
    std::map<Core::PieceId, PictureRef> _cloths;  // by the kind of the curtain, for the part's child "Cloth"
    std::optional<CurtainPart> _part;
    bool _isTopNeighborCurtain = false;
};

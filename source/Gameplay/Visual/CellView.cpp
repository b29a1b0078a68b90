#include "Gameplay/Visual/CellView.h"
#include "Board/Grid/GridCells.h"
#include "Engine/Base/Format.h"
#include "Engine/Base/Log.h"

using namespace Core;

// The order in which slots are searched and compared.
static constexpr PieceLayer Slots[]{PieceLayer::Forground, PieceLayer::Middleground, PieceLayer::Background,
    PieceLayer::ParentBottom, PieceLayer::ParentMiddle, PieceLayer::ParentTop};

static bool IsSlot(PieceLayer layer)
{
    return layer >= PieceLayer::Background && layer <= PieceLayer::ParentTop && layer != PieceLayer::Sky;
}

[[noreturn]] static void ThrowBadLayer(PieceLayer layer)
{
    throw std::out_of_range("layer " + std::to_string(int(layer)));
}

static PieceViewHandle HandleOf(PieceView* view) { return view ? PieceViewHandle(*view) : PieceViewHandle(); }

CellView::CellView(const CellView& other)
    : Coord(other.Coord), IsNull(other.IsNull), IsDropper(other.IsDropper), Background(other.Background),
      _slots(other._slots), _sky(other._sky)
{}

// ---- reading ----

PieceView* CellView::GetPieceViewByLayer(PieceLayer layer) const
{
    if (!IsSlot(layer)) ThrowBadLayer(layer);
    return _slots[size_t(layer)].Get();
}

PieceViewHandle CellView::GetPieceByLayer(PieceLayer layer) const
{
    if (layer == PieceLayer::Sky) return _sky.empty() ? PieceViewHandle() : _sky.front();
    return HandleOf(GetPieceViewByLayer(layer));
}

// ---- pieces come and go ----

void CellView::VerifyIfPieceIsFree(const PieceView& view) const
{
    if (view.Coord() == PieceView::NoCell || view.Coord() == Coord) return;
    throw std::logic_error(Format("First remove piece from its owner {0} and then assign it to the new cell {1}",
        view.Coord().ToString(), Coord.ToString()));
}

PieceViewHandle CellView::AssignPieceView(PieceLayer layer, PieceView* view)
{
    Ref<PieceView>& slot = _slots[size_t(layer)];
    PieceView* before = slot.Get();
    if (before == view) return HandleOf(before);
    if (before && view)
        throw std::logic_error(Format("Cannot add piece {0} to layer `{1}` because it is already occupied with {2}",
            view->ToString(), before->Layer(), before->ToString()));
    if (view)
    {
        VerifyIfPieceIsFree(*view);
        view->SetCoord(Coord);
    }
    else before->SetCoord(PieceView::NoCell);
    slot = view;
    return HandleOf(before);
}

void CellView::AddPiece(const PieceViewHandle& piece, std::optional<PieceLayer> layer)
{
    PieceView* view = piece.Get();
    if (!view) throw std::invalid_argument("handle");
    PieceLayer to = layer.value_or(view->Layer());
    if (to == PieceLayer::Sky)
    {
        VerifyIfPieceIsFree(*view);
        view->SetCoord(Coord);
        _sky.push_back(piece);
        return;
    }
    if (!IsSlot(to)) ThrowBadLayer(to);
    if (to == PieceLayer::Middleground && IsMiddleReserved()) throw std::logic_error("MiddleSlot is reserved");
    AssignPieceView(to, view);
}

PieceViewHandle CellView::RemovePiece(PieceLayer layer)
{
    if (IsSlot(layer)) return AssignPieceView(layer, nullptr);
    if (layer != PieceLayer::Sky || _sky.empty()) return {};
    PieceViewHandle piece = _sky.front();
    RemovePiece(piece);
    return piece;
}

bool CellView::RemovePiece(const PieceViewHandle& piece) { return piece && RemovePiece(piece.InstanceId).IsValid(); }

PieceViewHandle CellView::RemovePiece(PieceInstanceId id)
{
    for (PieceLayer layer : Slots)
        if (PieceView* view = _slots[size_t(layer)].Get(); view && view->UniqueId == id)
            return AssignPieceView(layer, nullptr);
    auto found =
        std::find_if(_sky.begin(), _sky.end(), [&](const PieceViewHandle& one) { return one.InstanceId == id; });
    if (found == _sky.end()) return {};
    PieceViewHandle piece = *found;
    _sky.erase(found);
    if (piece) piece->SetCoord(PieceView::NoCell);
    return piece;
}

void CellView::ClearAllPieces()
{
    _slots = {};
    _sky.clear();
}

// ---- reservations ----

CellView::Turn CellView::JoinLine()
{
    _line.push_back(++_lastInLine);
    return {*this, _lastInLine};
}

void CellView::Turn::Leave()
{
    Ref<CellView> left = std::exchange(_cell, {});
    if (CellView* cell = left.Get()) std::erase(cell->_line, _number);
}

bool CellView::Turn::HasCome() const
{
    return _cell && !_cell->IsMiddleReserved() && !_cell->_line.empty() && _cell->_line.front() == _number;
}

CellView::Reservation CellView::Reserve(PieceLayer layer)
{
    uint32_t& holder = ReservationOf(layer);
    if (holder)
        throw std::logic_error(std::string(layer == PieceLayer::Middleground ? "Middle" : "Background") +
                               " slot is already reserved by someone else");
    holder = ++_lastReservation;
    return {*this, layer, holder};
}

CellView::Reservation& CellView::Reservation::operator=(Reservation&& o) noexcept
{
    Release();
    _cell = std::exchange(o._cell, {});
    _layer = o._layer;
    _number = o._number;
    return *this;
}

// What somebody else has reserved since a forced clearing stays reserved.
void CellView::Reservation::Release()
{
    if (!_cell) return;
    Ref<CellView> cell = std::exchange(_cell, {});
    uint32_t& holder = cell->ReservationOf(_layer);
    if (holder == _number) holder = 0;
    else
        Log::Info(_layer == PieceLayer::Middleground ? "Somebody else cleared middle slot reserve of cell {0}."
                                                     : "Somebody else cleared Background slot reserve of cell {0}.",
            cell->Coord.ToString());
}

// ---- comparing with the board model ----

bool CellView::IsShown(const PieceData& piece, const GridCells& grid)
{
    const PieceData* root = grid.GetRootOf(piece);
    return !root || root->Template->ShowChildren;
}

bool CellView::IsPieceCorresponding(
    const PieceView* view, const PieceData* piece, PieceLayer layer, const GridCells& grid, std::string& reason) const
{
    if (!view && !piece) return true;
    if (piece && piece->Id == PieceId::DroppingCell) return true;
    if (piece && !IsShown(*piece, grid))
    {
        reason = "showchildren";
        return view && view->Root;
    }
    if (view && piece) return view->IsCorrespondingTo(*piece, reason);
    reason = Format("piece view nullity {0} {1} \nView:{2} Data:{3}", Coord.ToString(), layer,
        view ? view->ToString() : std::string(), piece ? piece->ToString() : std::string());
    return false;
}

bool CellView::IsCorrespondingTo(const Cell& cell, const GridCells& grid, std::string& reason) const
{
    auto differs = [&](std::string why) {
        reason = std::move(why);
        return false;
    };
    if (IsNull != cell.IsNull()) return differs(Format("cell nullity {0} {1}", cell.IsNull(), IsNull));
    if (Coord != cell.Coord) return differs(Format("cell coord {0} {1}", cell.Coord.ToString(), Coord.ToString()));
    if (_sky.size() != cell.Sky().size()) return differs("sky count not equal");
    for (size_t i = 0; i < _sky.size(); ++i)
        if (!IsPieceCorresponding(_sky[i].Get(), cell.Sky()[i], PieceLayer::Sky, grid, reason)) return false;
    for (PieceLayer layer : Slots)
        if (!IsPieceCorresponding(_slots[size_t(layer)].Get(), cell.GetPiece(layer), layer, grid, reason)) return false;
    return true;
}

std::string CellView::ToString() const
{
    std::string sky;
    for (const PieceViewHandle& piece : _sky) sky += (sky.empty() ? "" : ", ") + piece.ToString();
    std::string text = "([" + sky + "]";
    for (const PieceViewHandle& piece : {Top(), Middle(), Bottom(), ParentTop(), ParentMiddle(), ParentBottom()})
        text += ", " + piece.ToString();
    return text + ")";
}

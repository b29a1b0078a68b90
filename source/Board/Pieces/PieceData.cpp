#include "Board/Grid/Cell.h"
#include <algorithm>
#include <stdexcept>

namespace Core
{
std::string HealthData::ToString() const
{
    return "Health:" + std::to_string(Health) + ", TargetPerDamage:" + (TargetPerDamage ? "True " : "False ");
}

std::string PieceData::ToString() const
{
    return "[" + NameOf(Id) + ", " + Coord.ToString() + ", " + UniqueId.ToString() + ", " + NameOf(Layer) + "]";
}

bool PieceData::HasDamager(int damager) const
{
    return std::find(Damagers().begin(), Damagers().end(), damager) != Damagers().end();
}

void PieceData::AddDamager(int damager)
{
    if (!HasDamager(damager)) Damagers().push_back(damager);
}

void PieceData::RemoveDamager(int damager) { std::erase(Damagers(), damager); }

void PieceData::SetRootPiece(PieceData& root)
{
    RootPiece = root.UniqueId;
    auto& children = root.ChildrenPieces();
    if (std::find(children.begin(), children.end(), UniqueId) != children.end()) return;
    root.AddChild(UniqueId);
    if (!HasHealth || (Damage() && Damage()->DestroyParentOnDestroy)) return;
    root.IncrementHealth(Health);
    root.OriginalHealth += Health;  // propellers compare the two to find what is worn
}

void PieceData::MinesHealth(bool isBackStab)
{
    if (!HealthRules()->NeverDestroys) Health = isBackStab ? 0 : Health - 1;
}

void PieceData::LaunchNow()
{
    if (IsLaunched) throw std::logic_error("Booster is already blasted");
    if (LaunchTimer != -1) throw std::logic_error("Booster is already set to launch");
    LaunchTimer = 0;
}

void PieceData::LaunchAfterDrop(int dropCount)
{
    if (IsLaunched) throw std::logic_error("Booster is already launched");
    if (LaunchTimer != -1) throw std::logic_error("Booster is already set to launch");
    if (dropCount < 1) throw std::invalid_argument("value cannot be below 1 (dropCount)");
    LaunchTimer = dropCount;
}

void PieceData::CancelLaunch()
{
    if (!IsLaunched) throw std::logic_error("Booster is not launched");
    LaunchTimer = -1;
    IsLaunched = false;
}

void PieceData::NextState()
{
    if (++CurrentState == StateChanger()->StateCount) CurrentState = 0;
    ChangeState();
}

void PieceData::ChangeState()
{
    const StateChangerData& changer = *StateChanger();
    if (changer.Type == PieceStateChangerType::Activation) IsDeactivated = CurrentState == 0;
    else Damager = changer.Damagers.at(size_t(CurrentState));
}

void PieceData::MoveDown(Cell& from, Cell& to)
{
    IsMoved = true;
    from.RemovePiece(PieceLayer::Middleground);
    to.AddPiece(*this);
}
}  // namespace Core

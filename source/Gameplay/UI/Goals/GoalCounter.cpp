#include "Gameplay/UI/Goals/GoalCounter.h"
#include "Engine/Draw/Camera.h"

void GoalCounter::Created()
{
    _needTargetUpdate->Subscribe(
        Life(), [this](const Core::NeedTargetUpdate& update) { OnNeedTargetUpdateReceived(update); });
    _needTargetSet->Subscribe(Life(), [this](const Core::NeedTargetSet& set) { OnNeedTargetSetReceived(set); });
    for (const auto& flight : {_leftAnimTargetItem, _rightAnimTargetItem})
        if (flight) _factory->Prepare(flight);
}

void GoalCounter::Fields(FieldList& f)
{
    f.FIELDS(_leftAnimTargetItem, _rightAnimTargetItem, _delayBetweenItems, _particle);
}

void GoalCounter::Begin(Core::PieceId id, int count, bool animateMove, bool incremental, TargetState state)
{
    _pieceId = id;
    _count = _animatedCount = count;
    _animateMove = animateMove;
    _incremental = incremental;
    _state = state;
    SetTargetCount();
}

// ---- what the board tells ----

void GoalCounter::OnNeedTargetUpdateReceived(const Core::NeedTargetUpdate& update)
{
    if (update.TargetId != _pieceId) return;
    std::optional<int> units = UnitsOf(update);
    if (!units) return;
    _count = Next(_count, *units);
    if (_animateMove) Fly(update.ParticlesStartPos, *units).Forget();
    else UpdateTarget(*units);
}

void GoalCounter::OnNeedTargetSetReceived(const Core::NeedTargetSet& set)
{
    if (set.TargetId != _pieceId) return;
    Log::Info("Target Error. Updated target {0} from {1} to {2}", NameOf(_pieceId), _count, set.Count);
    _count = _animatedCount = set.Count;
    SetTargetCount();
    _doneTargetUpdatePub->Publish({_pieceId, _count});
}

void GoalCounter::CountAtOnce(int units)
{
    _count = Next(_count, units);
    UpdateTarget(units);
}

void GoalCounter::UpdateTarget(int count)
{
    // Several moves may be on their way at once: the shown number never passes the true one.
    int moved = Next(_animatedCount, count);
    _animatedCount = _incremental ? std::min(moved, _count) : std::max(moved, _count);
    SetTargetCount();
    Moved();
    _doneTargetUpdatePub->Publish({_pieceId, _count});
}

// ---- flights ----

Vector3 GoalCounter::OnScreen(Vector3 world) const
{
    Camera* camera = _screen->Main();
    return camera ? Vector3(camera->ToScreen(world)) : world;
}

std::vector<GoalCounter::Flight> GoalCounter::TakeFlights(const std::vector<Vector3>& from, int units, bool& horizontal)
{
    bool isLeft = !from.empty() && OnScreen(from.front()).X < EndOfFlights().X;
    std::vector<Flight> flights;
    Vector3 last;
    for (Vector3 place : from)
    {
        horizontal = place.X != last.X;
        last = place;
        AnimateTargetItem& flight = _factory->Create(FlightTemplate(isLeft));
        flight.InitItem(OnScreen(place), EndOfFlights(), FlyingIcon(), _state);
        flights.push_back({flight, flight.Owner().Use()});
        if (int(flights.size()) >= units) break;
    }
    if (flights.size() > 3) horizontal = false;
    return flights;
}

Task<> GoalCounter::Fly(std::vector<Vector3> from, int units)
{
    std::ranges::stable_sort(from, {}, [](Vector3 place) { return (place + Vector3{100, 100, 100}).SquaredLength(); });
    bool horizontal = false;
    std::vector<Flight> flights = TakeFlights(from, units, horizontal);
    if (flights.empty()) co_return;
    _flying += int(flights.size());
    struct CalledBack  // when the counter goes first
    {
        const std::vector<Flight>& Flights;
        ~CalledBack()
        {
            for (const Flight& one : Flights)
                if (!one.Use.IsCancelled()) one.Item->Dispose();
        }
    } calledBack{flights};

    co_await Frames(2, Life());
    for (size_t i = 1; i < flights.size(); ++i) flights[i].Item->SetAnimCurve(*flights[0].Item, horizontal);
    Task<> last;
    for (size_t i = 0; i < flights.size(); ++i)
    {
        co_await NextFrame(Life());
        last = PlayAnimatedTargetItem(flights[i], i == 0);
        co_await DelayIfAny(_delayBetweenItems, Life());
    }
    co_await last;
    if (Exists()) co_await Sparkle();
}

// A flight that its pool has called back counts like one that has arrived.
Task<> GoalCounter::PlayAnimatedTargetItem(Flight flight, bool isFirst)
{
    if (!flight.Use.IsCancelled()) co_await flight.Item->Play();
    if (!flight.Use.IsCancelled()) flight.Item->Dispose();
    if (!Exists()) co_return;
    --_flying;
    Arrived();
    UpdateTarget(1);
    Counted(isFirst);
}

Task<> GoalCounter::Sparkle()
{
    if (!_particle) co_return;
    _particle->Stop();
    co_await NextFrame(Life());
    _particle->Play();
}

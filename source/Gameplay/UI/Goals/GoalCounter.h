#pragma once
#include "Board/Level/LevelTopics.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Screen.h"
#include "Gameplay/UI/Goals/AnimateTargetItem.h"

// Counts the pieces of a goal. Its count changes at once with the board; the number that it shows follows one by one,
// as their pictures arrive.
class GoalCounter : public Component
{
public:
    int Count() const { return _count; }
    int AnimatedCount() const { return _animatedCount; }  // as shown
    bool IsCounting() const { return _flying > 0; }       // some are on their way
    void SetState(TargetState state) { _state = state; }  // of later flights

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    void Begin(Core::PieceId id, int count, bool animateMove, bool incremental, TargetState state);
    void CountAtOnce(int units);  // nothing flies for them
    Core::PieceId Id() const { return _pieceId; }
    bool IsIncremental() const { return _incremental; }

    // None when the update is not for this counter.
    virtual std::optional<int> UnitsOf(const Core::NeedTargetUpdate& update) const { return update.Count(); }
    virtual Vector3 EndOfFlights() const { return Owner().Position(); }  // pixels
    virtual PictureRef FlyingIcon() const = 0;
    virtual std::shared_ptr<const Template> FlightTemplate(bool left) const
    {
        return left ? _leftAnimTargetItem : _rightAnimTargetItem;
    }
    virtual void SetTargetCount() = 0;         // shows the number
    virtual void Arrived() {}                  // a picture has arrived and is about to be counted
    virtual void Moved() {}                    // the shown number has changed
    virtual void Counted(bool /*isFirst*/) {}  // a picture was counted; isFirst: the first of its move
    Vector3 OnScreen(Vector3 world) const;     // in pixels

private:
    void OnNeedTargetUpdateReceived(const Core::NeedTargetUpdate& update);
    void OnNeedTargetSetReceived(const Core::NeedTargetSet& set);
    void UpdateTarget(int count);
    int Next(int from, int by) const { return std::max(0, _incremental ? from + by : from - by); }

    struct Flight
    {
        Ref<AnimateTargetItem> Item;
        CancelToken Use;  // its pool may call it back early
    };
    Task<> Fly(std::vector<Vector3> from, int units);
    std::vector<Flight> TakeFlights(const std::vector<Vector3>& from, int units, bool& horizontal);
    Task<> PlayAnimatedTargetItem(Flight flight, bool isFirst);
    Task<> Sparkle();

    AssetRef<Template> _leftAnimTargetItem, _rightAnimTargetItem;  // by the side they come from
    float _delayBetweenItems = 0.5f;                               // seconds
    Ref<Particles> _particle;

    Service<AnimateTargetFactory> _factory;
    Service<Screen> _screen;
    Service<Topic<Core::DoneTargetUpdate>> _doneTargetUpdatePub;
    Service<Topic<Core::NeedTargetUpdate>> _needTargetUpdate;
    Service<Topic<Core::NeedTargetSet>> _needTargetSet;

    Core::PieceId _pieceId{};
    int _count = 0, _animatedCount = 0, _flying = 0;
    bool _animateMove = false, _incremental = false;
    TargetState _state{};
};

#pragma once
#include "Engine/Motion/Timeline.h"

// A trail that follows a flying piece. Given back by Owner().Dispose().
class EndGameTrail : public Component
{
public:
    Timeline* Sequencer() const { return _sequencer.Get(); }
    void OnPoolSpawned() {}
    void OnPoolDespawned()
    {
        if (!_sequencer) return;
        _sequencer->Stop();
        _sequencer->Restore();  // the next flight begins at its start
    }
    void Fields(FieldList& f) override { f.FIELDS(_sequencer); }

private:
    Ref<Timeline> _sequencer;
};

class IEndGameTrailFactory
{
public:
    virtual ~IEndGameTrailFactory() = default;
    virtual EndGameTrail& Create() = 0;
};

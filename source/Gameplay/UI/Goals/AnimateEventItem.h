#pragma once
#include "Common/Text/Language.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Draw/Text.h"
#include "Engine/Motion/Timeline.h"
#include "Gameplay/UI/WorldPool.h"
#include "Gameplay/Visual/IAnimateEventItem.h"

struct CurrentLevel;

// "+1" with the picture of a piece that the running event has counted, where the piece was.
class AnimateEventItem : public Component, public IAnimateEventItem
{
public:
    Task<> Play(Vector3 startPos, PictureRef icon, int count) override;
    void Dispose() override { Owner().Dispose(); }

    void OnPoolSpawned() { ReturnLater().Forget(); }
    void OnPoolDespawned();
    void Fields(FieldList& f) override;

private:
    Task<> ReturnLater();

    Ref<Timeline> _sequencer;
    Ref<Sprite> _imgTargetImage;
    Ref<Text> _txtCount;
    float _disposeTime = 2;  // game seconds
    Service<const CurrentLevel> _currentLevel;
    Service<Language> _language;
};

class AnimateEventItemFactory : public Object, public IAnimateEventItemFactory
{
public:
    AnimateEventItemFactory(Scope& scene, std::shared_ptr<const Template> from)
        : _pool(scene, std::move(from), "EventIcons")
    {}
    IAnimateEventItem& Create() override { return _pool.Take(); }

private:
    WorldPool<AnimateEventItem> _pool;
};

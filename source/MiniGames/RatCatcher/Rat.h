#pragma once
#include "Engine/Interface/Button.h"

class AudioPlayer;
class Image;
class Particles;
class RatCatcherManager;

// A hole in the cheese, and the rat that may look out of it.
class Rat : public Component
{
public:
    void SetManager(RatCatcherManager& manager);
    void Set();   // it looks out, and can be tapped
    void Lost();  // it was not tapped in time

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnTapped();
    void Wiggle(double seconds);

    Ref<Image> _image;
    Ref<SceneObject> _shine;
    Ref<Particles> _stars;
    AssetRef<AudioPlayer> _catchSound;

    Ref<RatCatcherManager> _manager;
    Ref<Button> _button;
    Motion _tint, _wiggle;
};
